import { noteDone } from '../../protocol/contest/kept';
import { operations, type AnswerOf, type ReplyOf, type RequestOf } from '../../protocol/operations';
import { Outbox, pupilKey, tileKey } from '../../protocol/outbox';
import type { Question } from '../../protocol/records';
import { partOf, type RoundRecord } from '../../protocol/rounds';
import { dropBegunPaper } from '../../protocol/storage';
import { formatTimestamp } from './format';
import { $_http, call, granted, type Form } from './http';
import { $_configs, STUDENT_APP } from './records';

/** Format in which results are sent to the student app's practice service. 'none' sends them as game results. */
export type PracticeForm = 'none' | 'plain' | 'colour' | 'lollipop';

export const uploads: { practice: PracticeForm } = { practice: 'none' };

export const outbox = new Outbox<ReplyOf<'addGameResult'>>({
  storage: {
    getItem: (key) => localStorage.getItem(key),
    setItem: (key, value) => localStorage.setItem(key, value),
  },
  makeRoom: dropBegunPaper,
  pupil: () => sessionStorage.getItem(pupilKey),
  send: (path, record) => $_http.post($_configs.domain.api + path, record),
  onDone: noteDone,
});

function toPractice(record: RoundRecord, form: PracticeForm): RoundRecord {
  if (form === 'plain') return record;
  const lollipop = form === 'lollipop';
  const { timestamp, type, usetime, qright, qwrong, qtotal, mode, qparamsJson, questionsJson, gameParams } = record;
  const { isSuccess, score, levelId } = record;
  return {
    timestamp,
    // The server calculates the pupil's stars and best results from these fields.
    isSuccess,
    score,
    levelId,
    time: formatTimestamp(timestamp),
    fun: lollipop ? (JSON.parse(String(gameParams || '{}')) as { from?: string }).from : record.fun,
    subFun: type,
    usetime,
    qright,
    qwrong,
    qcount: qtotal,
    mode,
    paramJson: qparamsJson,
    questionJson: lollipop ? '' : questionsJson,
    resultJson: questionsJson,
    templateJson: gameParams,
    points: '',
  };
}

/** Returns the request path for a result, and the result with the fields that this service expects. */
function parcel(record: RoundRecord): [path: string, record: RoundRecord] {
  const practice = uploads.practice !== 'none' && $_configs.app === STUDENT_APP;
  const { path } = practice ? operations.addUserPractice : operations.addGameResult;
  // Stores the page's own name and tile with the result, because another page may send it later.
  const form = practice ? toPractice(record, uploads.practice) : record;
  const tile = sessionStorage.getItem(tileKey) ?? undefined;
  const { stars, isPart } = record;
  return [path, { gameName: $_configs.name, ...form, stars, isPart, tile }];
}

const withSource = <T extends { dataFrom?: string }>(request: T): T => ({ dataFrom: $_configs.name, ...request });

/**
 * The server's operations for games. Unless stated otherwise, each resolves with the whole reply and rejects when the
 * server refuses.
 */
export const SApi = {
  online_tts: (request: RequestOf<'onlineTts'>, host = $_configs.domain.tts) => call('onlineTts', request, host),

  questions: async (qparams: Form): Promise<Question[]> =>
    (await call('levelQuestions', { reqFrom: $_configs.name, ...qparams })).questions,
  gen_options: (request: RequestOf<'genOptions'>) => call('genOptions', request),

  add_game_access: (visit: RequestOf<'addGameAccess'>) => call('addGameAccess', visit),

  /**
   * Sends a result. It is stored on the phone until the server has it; the promise rejects if it has to wait. `stars`
   * are the ones shown at the end of the round. Without them, the server calculates them from the answers.
   */
  async add_game_result(record: RoundRecord): Promise<AnswerOf<'addGameResult'>> {
    outbox.begin();
    return granted(await outbox.send(...parcel(record)));
  },
  /** Sends the result of something done beside a round, which continues. The stored state of that round is kept. */
  add_aside_result: async (record: RoundRecord) => granted(await outbox.send(...parcel(record))),
  /**
   * Stores the state of a round after each answer. This becomes the result if the pupil leaves the round or the phone
   * closes the app. `isOver` means that the last answer was given and only its display is still running.
   */
  keep_begun_result: (record: RoundRecord, isOver = false): void =>
    outbox.begin(...parcel(isOver ? record : partOf(record))),
  /** Called when the pupil leaves a round. The answers given so far count. */
  leave_begun_round: (): void =>
    void outbox.leave().catch((error: unknown) => console.warn('[SApi leave_begun_round]', error)),
  list_game_results: async (gameName = $_configs.name) => (await call('listGameResults', { gameName })).gameResults,
  recently_game_result: async (gameName = $_configs.name) =>
    (await call('recentlyGameResult', { gameName })).recentlyResult,

  get_shared_val: (request: RequestOf<'getSharedVal'>) => call('getSharedVal', withSource(request)),
  set_shared_val: (request: RequestOf<'setSharedVal'>) => call('setSharedVal', withSource(request)),

  /** Levels and formulas for practice, by their id in the catalogue, for example "formula_1". */
  catalog: async (from: string) => (await call('catalog', { from })).catalogs,
  abacus_versions: async (from: string) => (await call('abacusVersions', { from })).abacusVersions,
  /** Questions that the pupil answered wrongly and hasn't answered correctly since. */
  mistakes: (request: RequestOf<'mistakes'> = {}) => call('mistakes', request),
  game_rank_list: (request: Partial<RequestOf<'gameRankList'>> = {}) =>
    call('gameRankList', { gameName: $_configs.name, ...request }),

  /** Class contest: props that pupils send each other. */
  getUserPropNum: () => call('getUserPropNum', {}),
  sendProp: (request: RequestOf<'sendProp'>) => call('sendProp', request),
  getRoomPropData: (request: RequestOf<'getRoomPropData'>) => call('getRoomPropData', request),

  /** Live contest. */
  clientLogAdd: (report: Form) => call('clientLogAdd', report as RequestOf<'clientLogAdd'>),
  saveAnswerByHttp: (request: RequestOf<'saveAnswerByHttp'>) => call('saveAnswerByHttp', request),
};
