import type { PkRoom, RankFinishRow, RoundPlan, StoredAnswer } from './contest/events';
import type { PropStock } from './contest/props';
import type { LosePoint } from './points';
import type {
  AccessConfig,
  AccountRecord,
  CatalogEntry,
  Flag,
  GameRank,
  HomeworkPartResult,
  JsonText,
  LevelTestRecord,
  Mistake,
  Notice,
  PaperKind,
  PaperMode,
  PaperRecord,
  PaperSummary,
  PracticeDay,
  PracticeSummary,
  Question,
  TestRecord,
  TestSummary,
  UserDetails,
  UserHomework,
} from './records';
import type { RoundRecord, StoredResult } from './rounds';

/** Codes of `err`. Any other number also means that the server has refused. */
export const errOk = 0;
/** The request can't be fulfilled. `msg` contains the reason. */
export const errRefused = 1;
/** The login is no longer valid, because the pupil has logged out or has logged in on another device. */
export const errIsLogout = -1;
/** An error on the server, for example a full disk. The same request may succeed later. */
export const errFailed = 2;

/** Reply of the server if it refuses a request. */
export interface Refused {
  err: typeof errRefused | typeof errIsLogout | typeof errFailed;
  /** Chinese text for the pupil, which is a key of the language table. */
  msg: string;
}

/** An operation of the server. `request` and `reply` only define types and never have a value. */
export interface Operation<Request, Reply> {
  path: string;
  /** Method that callers use; the server accepts both. Requests are form-encoded, without nested objects. */
  method: 'GET' | 'POST';
  request?: Request;
  reply?: Reply;
}

const get = <Request, Reply = object>(path: string): Operation<Request, Reply> => ({ path, method: 'GET' });
const post = <Request, Reply = object>(path: string): Operation<Request, Reply> => ({ path, method: 'POST' });

type Page = { pageNum?: number; pageSize?: number };
type List<Entry> = { payload: { total: number; records: Entry[] } };
type Open = Record<string, string | number | undefined>;

/**
 * All operations of the server. Each request may also contain `token`, `deviceUuid`, `gameName` and `timestamp`. The
 * login can also be sent in the header `token` or the cookie `_tv_token`. Results that may have waited on the phone
 * contain `sentAt`, the phone's current time. Together with `timestamp` it tells how long ago they were made.
 */
export const operations = {
  // --- Session -----------------------------------------------------------------------------------------------------
  /** `account` is an account name or a phone number. Logs the pupil out on other devices. */
  login: post<{ account: string; password: string; deviceUuid?: string }, { token: string }>('/morvik/student/login'),
  logout: post<object>('/morvik/student/logout'),
  /** Logs the pupil out on other devices, but not on this one. */
  changePassword: post<{ oldPassword: string; newPassword: string }>('/morvik/student/changePassword'),
  /** Sets the phone number with which the pupil can also log in. */
  changeMobile: post<{ mobile: string; password: string }>('/morvik/student/changeMobile'),
  userInfo: post<{ deviceUuid?: string; from?: string }, { ssoAuth: UserDetails }>('/morvik/student/userInfo'),
  /**
   * Returns feature switches ("T" or "F"), the keys of disabled functions separated by commas, and the text to show for
   * these.
   */
  checkOpen: post<{ appVer: string }, { show: Flag; show2: Flag; show3: Flag; disableFn: string; disableNote: string }>(
    '/morvik/student/checkOpen',
  ),
  /** Returns the sections that are open to the pupil, by their keys in `columns`. */
  accessConfig: get<object, { accessConfig: AccessConfig }>('/morvik/student/accessConfig'),
  /** Returns the sections that the school has switched off. Each entry contains keys separated by commas. */
  banUserPermissionListAll: post<{ tvSchoolId: number; userId: number }, { payload: { permissionJson: string }[] }>(
    '/morvik/student/banUserPermissionListAll',
  ),
  school: get<object, { school: { id: number; name: string; logoUrl: string } }>('/morvik/student/school'),

  // --- Shared values, visits, messages to the school ---------------------------------------------------------------
  /** `val` is empty if nothing is stored. Values belong to a pupil and a key, regardless of `dataFrom`. */
  getSharedVal: get<{ key: string; dataFrom?: string }, { val: JsonText }>('/commons/get_shared_val'),
  setSharedVal: post<{ key: string; val: JsonText; dataFrom?: string }>('/commons/set_shared_val'),
  /** Records events of the shell. Works without a login, because the app is also opened and closed without one. */
  recordAccess: post<{
    gameName: string;
    gameVersion: string;
    gameParams: JsonText;
    timestamp: number;
    deviceInfo?: string;
    deviceUuid?: string;
  }>('/morvik/student/recordAccess'),
  addComplaint: post<{ title: string; content: string; mobile: string; realname: string }>(
    '/morvik/student/addComplaint',
  ),
  notices: get<object, { payload: Notice[] }>('/morvik/student/notices'),
  /** `ids` are separated by commas. */
  readNotices: post<{ ids: string }>('/morvik/student/readNotices'),

  // --- Homework, level tests, papers -------------------------------------------------------------------------------
  /**
   * Returns one question per template, in order. In homework, `qparams` defines the questions of templates without
   * their own settings.
   */
  makePaper: post<{ templates: JsonText; qparams?: JsonText }, { questions: Question[] }>('/morvik/student/makePaper'),
  /**
   * Unfinished homework first, then the newest. `open` is the number of unfinished ones, and `due` the number of those
   * due by today. `isArchive` 1 returns the archive. With `latestFirst` 1, homework with results comes first, sorted by
   * the latest result.
   */
  getUserHw: post<
    { userId?: number; isArchive?: 0 | 1; latestFirst?: 1 } & Page,
    { payload: { total: number; open: number; due: number; records: UserHomework[] } }
  >('/morvik/student/getUserHw'),
  /** Returns one homework, with the latest result of each part that has one. */
  getHomework: get<{ hwId: number }, { homework: UserHomework; results: HomeworkPartResult[] }>(
    '/morvik/student/getHomework',
  ),
  /** `hwIds` are separated by commas. */
  updateUserHwArchive: post<{ hwIds: string; isArchive: 0 | 1 }>('/morvik/student/updateUserHwArchive'),
  /**
   * Stores a finished paper. If it is sent twice with the same `timestamp` (end of the paper, in milliseconds), it is
   * stored once and both requests get the same reply. Right and wrong answers are counted from `resultJson`, a list
   * with one `Reply` per question. Tests, homework and levels are marked by the server's own templates and with all
   * their questions.
   */
  savePaper: post<
    {
      kind: PaperKind;
      refId: string | number;
      partId?: number;
      name?: string;
      templatesJson?: JsonText;
      questionsJson: JsonText;
      resultJson: JsonText;
      otherJson?: JsonText;
      usetime: number;
      mode?: PaperMode;
      timestamp: number;
    },
    { paper: PaperSummary }
  >('/morvik/student/savePaper'),
  getPaper: get<{ id: number }, { paper: PaperRecord }>('/morvik/student/getPaper'),
  /**
   * Returns papers and rounds of the practice pages, newest first. `total` counts at most one entry after this page,
   * which tells whether more follow.
   */
  getUserPracticeList: get<Page, List<PracticeSummary>>('/morvik/student/userPractice/list'),
  /** Returns a round of that list, with its questions and answers in the form of a paper. */
  getUserPractice: get<{ id: number }, { paper: PracticeSummary & Omit<PaperRecord, 'kind'> }>(
    '/morvik/student/userPractice/get',
  ),
  /** Notes that the pupil has seen the result of a round. */
  updateUnRead: post<{ id: number }>('/morvik/student/userPractice/updateUnRead'),
  /** Newest first. Without `kind`, all papers are returned. */
  listPapers: get<{ kind?: PaperKind } & Page, List<PaperSummary>>('/morvik/student/listPapers'),
  /**
   * Books credit points for an adaptive test. If they are sent twice with the same `timestamp`, they are booked once.
   */
  addCredit: post<{
    credit: number;
    sourceFrom: string;
    type: string | number;
    uUserId: number;
    note: string;
    timestamp?: number;
  }>('/morvik/student/addCredit'),
  /** Returns the score of the latest adaptive test of each type, or 0 if there is none. */
  aiTestScores: get<object, { scoreWatch: number; scoreListen: number; scoreLight: number }>(
    '/morvik/student/aiTestScores',
  ),
  /**
   * Returns how all practice went, by what was practised. `recent` only counts the last `PRACTICE_DAYS` days of each
   * point, and `days` has the last days of practice.
   */
  practiceAnalysis: get<
    object,
    { points: LosePoint[]; recent: LosePoint[]; total: Omit<PracticeDay, 'date'>; days: PracticeDay[] }
  >('/morvik/student/practiceAnalysis'),
  levelTests: get<object, { payload: LevelTestRecord[] }>('/morvik/student/levelTests'),
  /** Returns the tests that teachers have given to the class, newest first. */
  tests: get<object, { payload: TestSummary[] }>('/morvik/student/tests'),
  getTest: get<{ testId: number }, { test: TestRecord }>('/morvik/student/getTest'),
  /** Sharing a finished homework counts as checking in, once per homework. */
  checkIn: post<{ hwId: number }, { shareTime: string }>('/morvik/student/checkIn'),
  /** Returns the number of check-ins, the current number of days in a row, and the time of the last check-in. */
  checkIns: get<object, { shareTimeCount: number; shareKeepDay: number; shareKeepLastTime: string }>(
    '/morvik/student/checkIns',
  ),
  /** Returns the first hundred by number of check-ins, and the pupil. */
  checkInRanks: get<
    { period: 'week' | 'month' | 'year' | 'all' },
    { payload: { ranking: number; userId: number; realname: string; avatarUrl: string; count: number }[] }
  >('/morvik/student/checkInRanks'),

  // --- Questions and speech ----------------------------------------------------------------------------------------
  levelQuestions: post<Open, { questions: Question[] }>('/tvabacus/level_questions'),
  /** `list` is the JSON text of a list with {a, o: 4} for each question. Returns a text with four choices for each. */
  genOptions: post<{ list: JsonText; option?: number; reqFrom?: string; isSame?: Flag }, { options: string[] }>(
    '/tvabacus/gen_options',
  ),
  /**
   * In `text_put`, words are separated by "," and questions by "|". `data` contains one URL per word, separated by "|".
   * `ver` is sent with the terms of questions. Numbers are read in `lang`, by default the pupil's language. The listening
   * settings define how, except for numbers within a text.
   */
  onlineTts: post<
    {
      text_put: string;
      spd?: 'slow' | 'medium' | 'fast' | 'x-fast';
      ver?: string;
      lang?: string;
    },
    { data: string }
  >('/tvabacus/online_tts'),

  // --- Practice ----------------------------------------------------------------------------------------------------
  /**
   * `from` is "level_cnzs2020", "level_expert2020", "level_rank2020", "formula_1" or "prone_1". Requests for questions
   * use the same values.
   */
  catalog: get<{ from: string }, { catalogs: CatalogEntry[] }>('/pelora/catalog'),
  /** Returns the catalogues whose id begins with `from`: "level" or "formula". */
  abacusVersions: get<{ from: string }, { abacusVersions: { id: string }[] }>('/pelora/abacus_versions'),
  /**
   * Returns questions that the pupil answered wrongly and hasn't answered correctly since, newest first. `type` is the
   * `t` of the questions.
   */
  mistakes: get<{ type?: string }, List<Mistake>>('/morvik/student/mistakes'),

  // --- Contests ----------------------------------------------------------------------------------------------------
  /**
   * Returns the rooms of the live page. `grouopCount` is 1 if everybody plays alone, otherwise the number of teams plus
   * one.
   */
  getStudentSimplePkRoomList: post<{ userId?: number }, { payload: (PkRoom & { grouopCount: number; v: string })[] }>(
    '/jjpt/getStudentSimplePkRoomList',
  ),
  /** Returns the rooms of the class page. */
  getPKList: get<object, { payload: { roomId: number; name: string; template: string; online: number }[] }>(
    '/jjpt/getPKList',
  ),
  /**
   * Returns the settings of a class room's round; `id` is the room's number. The questions arrive through the socket.
   */
  start: get<{ roomId: number }, { room: Omit<RoundPlan, 'roundId' | 'questions'> & { id: number } }>('/jjpt/start'),
  /**
   * Returns the last round in this room in which the pupil took part, with its final ranking and the pupil's own
   * answers.
   */
  pkRoundRank: get<
    { roomId: number },
    {
      payload: (RankFinishRow & { name: string; avatar: string; group: number })[];
      /** Kind of the first question, and the total number of slots. */
      kind: string;
      slots: number;
      answers: StoredAnswer[];
    }
  >('/jjpt/pkRoundRank'),
  /**
   * Stores contest answers that the socket failed to deliver. `result` is the JSON text of a `ContestReply` list. Slots
   * that the server already knows are skipped.
   */
  saveAnswerByHttp: post<{ pkRoundId: number | string; userId: number | string; result: JsonText }>(
    '/jjpt/saveAnswerByHttp',
  ),
  /** Reports an error on a phone. */
  clientLogAdd: post<Open>('/jjpt/clientLogAdd'),
  /** Returns contest points and what they were exchanged for. `total` is the sum of all points ever earned. */
  getUserAccounts: get<
    object,
    { accountList: (Record<`accountBalance${1 | 2 | 3 | 4}`, number> & { total: number })[] }
  >('/jjpt/getUserAccounts'),
  /** Returns the pupil's stock of props. Each field is `itemBalance` and the prop's number. */
  getUserPropNum: get<object, { itemList: PropStock[] }>('/jjpt/getUserPropNum'),
  /** Throws a prop at a player in the room's round. `relatePkRoomJson` is the JSON text of {propId, playerId}. */
  sendProp: post<
    {
      relatePkRoomId: number | string;
      expItemId: number;
      amount: number;
      tradeType: number;
      relatePkRoomJson: JsonText;
    },
    { record: { expItemId: number; expItemBalance?: number | null } }
  >('/jjpt/sendProp'),
  /** Returns the props that were thrown at the pupil in the room's round. */
  getRoomPropData: get<{ pkRoomId: number | string }, { recordList: { id: number; relatePkRoomJson: JsonText }[] }>(
    '/jjpt/getRoomPropData',
  ),
  /** Newest first. `types` is 10 for rounds and 30 for exchanges. */
  getAccountRecords: get<
    { types?: number } & Page,
    { page: { totalPages: number; number: number }; recordList: AccountRecord[] }
  >('/jjpt/getAccountRecords'),
  /**
   * Buys units of account 2, 3 or 4 with units of the account below, at the price in `replaceRatio`. If it is sent
   * twice with the same `timestamp`, it is booked once.
   */
  addAccountRecord: post<{
    revAccountId: number;
    expAccountId: number;
    amount: number;
    tradeType: number;
    timestamp?: number;
  }>('/jjpt/addAccountRecord'),

  // --- Games -------------------------------------------------------------------------------------------------------
  /** `data` is the pupil's user id. */
  addGameAccess: post<
    { gameName: string; gameVersion: string; gameParams: JsonText; loadTime: number; timestamp: number },
    { data: number }
  >('/pelora/add_game_access'),
  /**
   * `ext1` is the JSON text of the pupil's best `StoredResult` for this mode and level. It is missing if the record
   * names no level.
   */
  addGameResult: post<RoundRecord, { ext1?: JsonText }>('/pelora/add_game_result'),
  /** Stores a result in the format of the student app. */
  addUserPractice: post<RoundRecord, { ext1?: JsonText }>('/morvik/student/userPractice/add'),
  /** Returns the best result of each mode and level. */
  listGameResults: get<{ gameName: string }, { gameResults: StoredResult[] }>('/pelora/list_game_results'),
  recentlyGameResult: get<{ gameName: string }, { recentlyResult?: StoredResult }>('/pelora/recently_game_result'),
  /**
   * Returns the first hundred by best score (`kind` 1) or by number of rounds (`kind` 2). `myGameRank` is missing if
   * the pupil hasn't played.
   */
  gameRankList: get<
    { gameName: string; kind?: 1 | 2; period?: 'today' | 'week' | 'total' },
    { myGameRank?: GameRank; gameRankList: GameRank[] }
  >('/pelora/game_rank_list'),
  /**
   * Returns the pupil's stars: the total including papers, and the best round of each tile (0 to 3). `times` has all
   * tiles that were played to the end, with the milliseconds of the fastest won round.
   */
  gameStars: get<object, { total: number; games: Record<string, number>; times: Record<string, number | null> }>(
    '/pelora/game_stars',
  ),
} as const;

export type OperationName = keyof typeof operations;
export type RequestOf<Name extends OperationName> = NonNullable<(typeof operations)[Name]['request']>;
export type FieldsOf<Name extends OperationName> = NonNullable<(typeof operations)[Name]['reply']>;
/** Reply to a successful request. */
export type AnswerOf<Name extends OperationName> = { err: typeof errOk; msg: string } & FieldsOf<Name>;
export type ReplyOf<Name extends OperationName> = AnswerOf<Name> | Refused;
