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
  PaperRecord,
  PaperSummary,
  PracticeDay,
  Question,
  TestRecord,
  TestSummary,
  UserDetails,
  UserHomework,
} from './records';
import type { RoundRecord, StoredResult } from './rounds';

/** Codes of `err`. Any other number than these is a refusal too. */
export const errOk = 0;
/** The request can't be met; the reason stands in `msg`. */
export const errRefused = 1;
/** The login is no longer valid: logged out, or logged in on another device. */
export const errIsLogout = -1;
/** Something went wrong on the server, such as a full disk: the same request may succeed later. */
export const errFailed = 2;

/** What the server answers when it doesn't do what it was asked. */
export interface Refused {
  err: typeof errRefused | typeof errIsLogout | typeof errFailed;
  /** Chinese text for the pupil, a key of the language table. */
  msg: string;
}

/** `request` and `reply` exist for the types only. */
export interface Operation<Request, Reply> {
  path: string;
  /** What callers send; the server takes both. Requests are form-encoded, one level deep. */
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
 * Every operation of the server. Each request may also carry `token`, `deviceUuid`, `gameName` and `timestamp`;
 * the login also counts as header `token` and as cookie `_tv_token`. Results that may have waited on the phone carry
 * `sentAt`, the phone's time now: with their own `timestamp` it tells how long ago they were done.
 */
export const operations = {
  // --- Session -----------------------------------------------------------------------------------------------------
  /** `account` is an account name or a phone number. Ends the pupil's login on other devices. */
  login: post<{ account: string; password: string; deviceUuid?: string }, { token: string }>('/morvik/student/login'),
  logout: post<object>('/morvik/student/logout'),
  /** Other devices are logged out; this one stays logged in. */
  changePassword: post<{ oldPassword: string; newPassword: string }>('/morvik/student/changePassword'),
  /** The phone number that the pupil may log in with. */
  changeMobile: post<{ mobile: string; password: string }>('/morvik/student/changeMobile'),
  userInfo: post<{ deviceUuid?: string; from?: string }, { ssoAuth: UserDetails }>('/morvik/student/userInfo'),
  /** Feature switches ("T", "F") and the switched-off function keys, joined by commas, with the text to show. */
  checkOpen: post<{ appVer: string }, { show: Flag; show2: Flag; show3: Flag; disableFn: string; disableNote: string }>(
    '/morvik/student/checkOpen',
  ),
  /** The columns open to the pupil: keys of `columns`. */
  accessConfig: get<object, { accessConfig: AccessConfig }>('/morvik/student/accessConfig'),
  /** Column keys that the school has switched off, joined by commas in each entry. */
  banUserPermissionListAll: post<{ tvSchoolId: number; userId: number }, { payload: { permissionJson: string }[] }>(
    '/morvik/student/banUserPermissionListAll',
  ),
  school: get<object, { school: { id: number; name: string; logoUrl: string } }>('/morvik/student/school'),

  // --- Shared values, visits, messages to the school ---------------------------------------------------------------
  /** `val` is empty when nothing is stored. Values belong to the pupil and the key, whatever `dataFrom` says. */
  getSharedVal: get<{ key: string; dataFrom?: string }, { val: JsonText }>('/commons/get_shared_val'),
  setSharedVal: post<{ key: string; val: JsonText; dataFrom?: string }>('/commons/set_shared_val'),
  /** The shell's events. Works without a login: the app starts and is left without one. */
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
  /** `ids` joined by commas. */
  readNotices: post<{ ids: string }>('/morvik/student/readNotices'),

  // --- Homework, level tests, papers -------------------------------------------------------------------------------
  /** One question per template, in order. `qparams` of a homework part says what open templates are made of. */
  makePaper: post<{ templates: JsonText; qparams?: JsonText }, { questions: Question[] }>('/morvik/student/makePaper'),
  /**
   * What isn't done yet comes first, then the newest. `open`: all that isn't done, and `due` of these by today. `isArchive`
   * 1: the history. `latestFirst` 1: homework with results comes first, the latest result at the top.
   */
  getUserHw: post<
    { userId?: number; isArchive?: 0 | 1; latestFirst?: 1 } & Page,
    { payload: { total: number; open: number; due: number; records: UserHomework[] } }
  >('/morvik/student/getUserHw'),
  /** One homework with the latest result of each part done. */
  getHomework: get<{ hwId: number }, { homework: UserHomework; results: HomeworkPartResult[] }>(
    '/morvik/student/getHomework',
  ),
  /** `hwIds` joined by commas. */
  updateUserHwArchive: post<{ hwIds: string; isArchive: 0 | 1 }>('/morvik/student/updateUserHwArchive'),
  /**
   * Stores a finished paper. Sent twice with the same `timestamp` (ms, end of the paper) it is stored once and
   * answered alike. Right and wrong answers are counted from `resultJson`, the list of a `Reply` per question. Tests,
   * homework and levels count as they were given out: with all their questions, and by the server's own templates.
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
      mode?: string;
      timestamp: number;
    },
    { paper: PaperSummary }
  >('/morvik/student/savePaper'),
  getPaper: get<{ id: number }, { paper: PaperRecord }>('/morvik/student/getPaper'),
  /** Newest first; without a kind all of them. */
  listPapers: get<{ kind?: PaperKind } & Page, List<PaperSummary>>('/morvik/student/listPapers'),
  /** Credit points for an adaptive test. Sent twice with the same `timestamp` they are booked once. */
  addCredit: post<{
    credit: number;
    sourceFrom: string;
    type: string | number;
    uUserId: number;
    note: string;
    timestamp?: number;
  }>('/morvik/student/addCredit'),
  /** The score of the latest adaptive test of each type; 0 before the first. */
  aiTestScores: get<object, { scoreWatch: number; scoreListen: number; scoreLight: number }>(
    '/morvik/student/aiTestScores',
  ),
  /** How the latest days of practice went, and what was practised on them. */
  practiceAnalysis: get<object, { points: LosePoint[]; days: PracticeDay[] }>('/morvik/student/practiceAnalysis'),
  levelTests: get<object, { payload: LevelTestRecord[] }>('/morvik/student/levelTests'),
  /** Tests that teachers gave the class, newest first. */
  tests: get<object, { payload: TestSummary[] }>('/morvik/student/tests'),
  getTest: get<{ testId: number }, { test: TestRecord }>('/morvik/student/getTest'),
  /** Sharing a finished homework counts as checking in, once for each homework. */
  checkIn: post<{ hwId: number }, { shareTime: string }>('/morvik/student/checkIn'),
  /** Times checked in, days in a row until now, time of the last one. */
  checkIns: get<object, { shareTimeCount: number; shareKeepDay: number; shareKeepLastTime: string }>(
    '/morvik/student/checkIns',
  ),
  /** The first hundred by times checked in, and the pupil. */
  checkInRanks: get<
    { period: 'week' | 'month' | 'year' | 'all' },
    { payload: { ranking: number; userId: number; realname: string; avatarUrl: string; count: number }[] }
  >('/morvik/student/checkInRanks'),

  // --- Questions and speech ----------------------------------------------------------------------------------------
  levelQuestions: post<Open, { questions: Question[] }>('/tvabacus/level_questions'),
  /** `list`: JSON text of one {a, o: 4} per question; one text of four choices comes back for each. */
  genOptions: post<{ list: JsonText; option?: number; reqFrom?: string; isSame?: Flag }, { options: string[] }>(
    '/tvabacus/gen_options',
  ),
  /**
   * `text_put`: items joined by ",", questions by "|". `data`: one address per item, joined by "|". `ver` comes with the
   * terms of questions. Numbers are read in `lang`, the pupil's language by default, as the listening settings say.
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
  /** `from`: "level_cnzs2020", "level_expert2020", "level_rank2020", "formula_1" or "prone_1"; also in question requests. */
  catalog: get<{ from: string }, { catalogs: CatalogEntry[] }>('/pelora/catalog'),
  /** The catalogues whose id begins so: "level", "formula". */
  abacusVersions: get<{ from: string }, { abacusVersions: { id: string }[] }>('/pelora/abacus_versions'),
  /** All that the pupil got wrong and hasn't got right since, newest first; `type` as questions carry it in `t`. */
  mistakes: get<{ type?: string }, List<Mistake>>('/morvik/student/mistakes'),

  // --- Contests ----------------------------------------------------------------------------------------------------
  /** The live page's rooms. `grouopCount` is 1 where everybody plays alone, else one more than there are teams. */
  getStudentSimplePkRoomList: post<{ userId?: number }, { payload: (PkRoom & { grouopCount: number; v: string })[] }>(
    '/jjpt/getStudentSimplePkRoomList',
  ),
  /** The class page's rooms. */
  getPKList: get<object, { payload: { roomId: number; name: string; template: string; online: number }[] }>(
    '/jjpt/getPKList',
  ),
  /** What a class room plays, under the room's number; its questions come by the socket. */
  start: get<{ roomId: number }, { room: Omit<RoundPlan, 'roundId' | 'questions'> & { id: number } }>('/jjpt/start'),
  /** The last round in this room that the pupil took part in: its finish list, and the pupil's own answers. */
  pkRoundRank: get<
    { roomId: number },
    {
      payload: (RankFinishRow & { name: string; avatar: string; group: number })[];
      /** What the round asked first, and how much in all. */
      kind: string;
      slots: number;
      answers: StoredAnswer[];
    }
  >('/jjpt/pkRoundRank'),
  /** Answers that the line has lost. `result`: JSON text of the `ContestReply` list; known slots are skipped. */
  saveAnswerByHttp: post<{ pkRoundId: number | string; userId: number | string; result: JsonText }>(
    '/jjpt/saveAnswerByHttp',
  ),
  /** What went wrong on a phone. */
  clientLogAdd: post<Open>('/jjpt/clientLogAdd'),
  /** Contest points and what they were exchanged for; `total`: all points ever earned. */
  getUserAccounts: get<
    object,
    { accountList: (Record<`accountBalance${1 | 2 | 3 | 4}`, number> & { total: number })[] }
  >('/jjpt/getUserAccounts'),
  /** The pupil's stock of props, as `itemBalance` and the prop's number. */
  getUserPropNum: get<object, { itemList: PropStock[] }>('/jjpt/getUserPropNum'),
  /** Throws a prop at somebody in the room's round. `relatePkRoomJson`: JSON text {propId, playerId}. */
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
  /** What was thrown at the pupil in the room's round. */
  getRoomPropData: get<{ pkRoomId: number | string }, { recordList: { id: number; relatePkRoomJson: JsonText }[] }>(
    '/jjpt/getRoomPropData',
  ),
  /** Newest first. `types`: 10 rounds, 30 exchanges. */
  getAccountRecords: get<
    { types?: number } & Page,
    { page: { totalPages: number; number: number }; recordList: AccountRecord[] }
  >('/jjpt/getAccountRecords'),
  /** Exchanges into account 2, 3 or 4 from the one below, `replaceRatio` for one; sent twice with one `timestamp` it happens once. */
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
  /** `ext1`: JSON text of the pupil's best `StoredResult` of this mode and level; comes when the record names one. */
  addGameResult: post<RoundRecord, { ext1?: JsonText }>('/pelora/add_game_result'),
  /** The student app's form of a result. */
  addUserPractice: post<RoundRecord, { ext1?: JsonText }>('/morvik/student/userPractice/add'),
  /** The best result of each mode and level. */
  listGameResults: get<{ gameName: string }, { gameResults: StoredResult[] }>('/pelora/list_game_results'),
  recentlyGameResult: get<{ gameName: string }, { recentlyResult?: StoredResult }>('/pelora/recently_game_result'),
  /** The first hundred by best score (`kind` 1) or by rounds played (2). `myGameRank` is missing when the pupil hasn't played. */
  gameRankList: get<
    { gameName: string; kind?: 1 | 2; period?: 'today' | 'week' | 'total' },
    { myGameRank?: GameRank; gameRankList: GameRank[] }
  >('/pelora/game_rank_list'),
  /** The pupil's stars: all together, papers included, and the most that a round won through each tile (0 to 3). */
  gameStars: get<object, { total: number; games: Record<string, number> }>('/pelora/game_stars'),
} as const;

export type OperationName = keyof typeof operations;
export type RequestOf<Name extends OperationName> = NonNullable<(typeof operations)[Name]['request']>;
export type FieldsOf<Name extends OperationName> = NonNullable<(typeof operations)[Name]['reply']>;
/** What a request brings that was met. */
export type AnswerOf<Name extends OperationName> = { err: typeof errOk; msg: string } & FieldsOf<Name>;
export type ReplyOf<Name extends OperationName> = AnswerOf<Name> | Refused;
