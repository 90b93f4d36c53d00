import { noteDone } from '../../protocol/contest/kept';
import { operations, type AnswerOf, type ReplyOf, type RequestOf } from '../../protocol/operations';
import { Outbox, pupilKey, tileKey } from '../../protocol/outbox';
import type { Question } from '../../protocol/records';
import { partOf, type RoundRecord } from '../../protocol/rounds';
import { dropBegunPaper } from '../../protocol/storage';
import { formatTimestamp } from './format';
import { $_http, call, granted, type Form } from './http';
import { $_configs, STUDENT_APP } from './records';

/** How a result becomes a practice record of the student app. */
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
    // What the pupil's stars and best records are counted from.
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

/** Where a result goes, and what the service there wants to know. */
function parcel(record: RoundRecord): [path: string, record: RoundRecord] {
  const practice = uploads.practice !== 'none' && $_configs.app === STUDENT_APP;
  const { path } = practice ? operations.addUserPractice : operations.addGameResult;
  // Another page may be the one that gets it through.
  const form = practice ? toPractice(record, uploads.practice) : record;
  const tile = sessionStorage.getItem(tileKey) ?? undefined;
  const { stars, isPart } = record;
  return [path, { gameName: $_configs.name, ...form, stars, isPart, tile }];
}

const withSource = <T extends { dataFrom?: string }>(request: T): T => ({ dataFrom: $_configs.name, ...request });

/** The server's operations for games. Each resolves with the whole reply unless it says otherwise, and rejects when refused. */
export const SApi = {
  online_tts: (request: RequestOf<'onlineTts'>, host = $_configs.domain.tts) => call('onlineTts', request, host),

  questions: async (qparams: Form): Promise<Question[]> =>
    (await call('levelQuestions', { reqFrom: $_configs.name, ...qparams })).questions,
  gen_options: (request: RequestOf<'genOptions'>) => call('genOptions', request),

  add_game_access: (visit: RequestOf<'addGameAccess'>) => call('addGameAccess', visit),

  /**
   * The result is kept until the server has it; rejects when it has to wait. `stars` are those that the round's end
   * shows; without them they follow from the answers.
   */
  async add_game_result(record: RoundRecord): Promise<AnswerOf<'addGameResult'>> {
    outbox.begin();
    return granted(await outbox.send(...parcel(record)));
  },
  /** What was looked at or tried beside a round, which goes on: that one stays kept. */
  add_aside_result: async (record: RoundRecord) => granted(await outbox.send(...parcel(record))),
  /**
   * How a round stands after an answer: its result, if the pupil leaves it or the phone ends the app. `isOver`: the last
   * answer was given, and is only looked at.
   */
  keep_begun_result: (record: RoundRecord, isOver = false): void =>
    outbox.begin(...parcel(isOver ? record : partOf(record))),
  /** The pupil leaves a round. What was answered in it counts. */
  leave_begun_round: (): void =>
    void outbox.leave().catch((error: unknown) => console.warn('[SApi leave_begun_round]', error)),
  list_game_results: async (gameName = $_configs.name) => (await call('listGameResults', { gameName })).gameResults,
  recently_game_result: async (gameName = $_configs.name) =>
    (await call('recentlyGameResult', { gameName })).recentlyResult,

  get_shared_val: (request: RequestOf<'getSharedVal'>) => call('getSharedVal', withSource(request)),
  set_shared_val: (request: RequestOf<'setSharedVal'>) => call('setSharedVal', withSource(request)),

  /** Levels and formulas to practise, by the catalogue's id ("formula_1"). */
  catalog: async (from: string) => (await call('catalog', { from })).catalogs,
  abacus_versions: async (from: string) => (await call('abacusVersions', { from })).abacusVersions,
  /** What the pupil got wrong and hasn't got right since. */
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
