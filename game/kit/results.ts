import { clock } from '../../engine/clock';
import { operations } from '../../protocol/operations';
import { isPart, type RoundRecord, type StoredResult } from '../../protocol/rounds';
import { $_cache, $_configs, $_params, type Params } from './records';
import { outbox, SApi } from './SApi';

/** The part of a round's record that pages store. Some store only the time. */
export type GameResult = Partial<RoundRecord> & Pick<RoundRecord, 'isSuccess' | 'usetime'>;

/**
 * Whether a result replaces the best one. A won round beats a lost one; otherwise the faster one wins. A tie changes
 * nothing.
 */
export function isBetterResult(result: GameResult, best?: GameResult): boolean {
  if (!best) return true;
  if (best.isSuccess !== result.isSuccess) return result.isSuccess === 'T';
  return best.usetime > result.usetime;
}

/**
 * Returns the stars for the time used: three below a third of the limit, two below half of it, otherwise one. Rounds
 * with hearts use `Round.stars` instead. The server stores the stars that the end of the round has shown.
 */
export function getStar(usetime: number, limit: number = $_params.finishLimit ?? NaN): 1 | 2 | 3 {
  return usetime >= limit / 2 ? 1 : usetime >= limit / 3 ? 2 : 3;
}

export const levelKey = ({ mode, levelId }: { mode?: string; levelId?: number } = $_params): string =>
  `${mode}_${levelId}`;

export const bestResult = (key = levelKey()): GameResult | undefined => $_cache[key] as GameResult | undefined;

/** Returns the stars of a result. Older records store them as `score`. */
export function starsIn({ isSuccess, stars, score }: GameResult): number {
  return Math.min(3, Math.max(0, Number(stars ?? (isSuccess === 'T' ? score : 0)) || 0));
}

/**
 * Stores a result if it is the best of its level, and returns the level's best. Its number of stars never decreases.
 */
export function keepBest(result: GameResult, key = levelKey()): GameResult {
  const best = bestResult(key);
  const kept = isBetterResult(result, best) ? result : best!;
  const stars = Math.max(starsIn(result), best ? starsIn(best) : 0);
  $_cache[key] = starsIn(kept) === stars ? kept : { ...kept, stars };
  return $_cache[key] as GameResult;
}

/** Returns the best time of a level, if it was won. */
export const timeIn = (best?: GameResult): number | undefined => (best?.isSuccess === 'T' ? best.usetime : undefined);

/** Fields of a stored record that are large or never read again. */
const LISTS = ['qparamsJson', 'questionsJson'] as const;
const ORIGIN = ['id', 'clientTime', 'createdate'] as const;
export const drops = { lists: LISTS, all: [...LISTS, ...ORIGIN] } as const;

const without = (record: GameResult, dropped: readonly string[]) =>
  Object.fromEntries(Object.entries(record).filter(([key]) => !dropped.includes(key)));

const storageKey = (userId: string | number, gameName: string, key: string) => `${userId}_${gameName}:${key}`;

function store(key: string, record: unknown, userId = $_configs.userId, gameName = $_configs.name): void {
  if (userId === undefined) return;
  try {
    localStorage.setItem(storageKey(userId, gameName, key), JSON.stringify(record));
  } catch (error) {
    console.warn('[results store]', error);
  }
}

/** A result with the pupil and the game it belongs to. */
type Owned = GameResult & { userId: string | number; gameName: string };

/** Stores the server's record of a level in the page and on the phone, even if it isn't the better one. */
export function keepStored(record: Owned, dropped: readonly string[] = drops.all, recently = false): void {
  const kept = without(record, dropped);
  for (const key of [levelKey(record), ...(recently ? ['recently'] : [])]) {
    $_cache[key] = kept;
    store(key, kept, record.userId, record.gameName);
  }
}

/** Stores the level's record that the server returns for a result. */
export function keepReply(reply: { ext1?: string }, dropped?: readonly string[], recently?: boolean): void {
  if (!reply.ext1) return;
  try {
    const record: unknown = JSON.parse(reply.ext1);
    if (record && typeof record === 'object') keepStored(record as StoredResult, dropped, recently);
    keepWaiting();
  } catch (error) {
    console.warn('[results keepReply]', error);
  }
}

/** Time of the latest round with a reply, for each level. */
const answered = new Map<string, number>();

/**
 * Sends the result of a round. Without a connection it waits on the phone. The reply contains the level's best result.
 */
export function sendRound(record: RoundRecord, dropped?: readonly string[], recently?: boolean): void {
  const level = levelKey(record);
  SApi.add_game_result(record).then(
    (reply) => {
      // Ignores a late reply if a newer round of this level already has one.
      if (record.timestamp < (answered.get(level) ?? 0)) return;
      answered.set(level, record.timestamp);
      keepReply(reply, dropped, recently);
    },
    (error: unknown) => console.warn('[results sendRound]', error),
  );
}

/** Returns the fields that say where and when a result was made. */
export const resultOrigin = () => ({
  gameName: $_configs.name,
  gameVersion: $_configs.version,
  timestamp: Math.round(clock.wall()),
  dataFrom: $_configs.app,
});

type Text = 'gameParams' | 'qparamsJson' | 'questionsJson' | 'isSuccess';

/** Everything that a game knows of a round, finished or not. */
export interface RoundFacts extends Omit<RoundRecord, Text | keyof ReturnType<typeof resultOrigin>> {
  isSuccess: boolean;
  /** The round's settings. */
  params: object;
  /** The round's questions or grid, and the request that they were made from. */
  questions?: unknown;
  qparams?: unknown;
}

/** Returns the record of a round for `SApi.add_game_result`. */
export function makeRecord({ params, isSuccess, questions, qparams, ...facts }: RoundFacts): RoundRecord {
  const { gameName, gameVersion, timestamp, dataFrom } = resultOrigin();
  return {
    gameName,
    gameVersion,
    gameParams: JSON.stringify(params),
    ...facts,
    usetime: Math.round(facts.usetime),
    qparamsJson: JSON.stringify(qparams),
    questionsJson: JSON.stringify(questions),
    isSuccess: isSuccess ? 'T' : 'F',
    timestamp,
    dataFrom,
  };
}

/** The facts of a level's round. Mode, level and type come from the settings. */
export type LevelRound = Omit<RoundFacts, 'params' | 'mode' | 'levelId' | 'type'>;

export interface LevelKeeping {
  /** The round's settings. They identify its level and are stored with it. */
  params?: Params;
  /** Fields of the server's record that aren't stored, and whether to store it as the game's last round too. */
  dropped?: readonly string[];
  recently?: boolean;
}

const levelRecord = (round: LevelRound, params: Params): RoundRecord => {
  const { mode, levelId, type } = params;
  return makeRecord({ ...round, params, mode, levelId, type });
};

/** Stores the state of an unfinished round, in case the phone closes the app. */
export const keepBegunLevel = (round: LevelRound, params: Params): void =>
  SApi.keep_begun_result(levelRecord(round, params));

/** Ends a round: sends its result, and returns the level's best, including this round. */
export function finishLevel(
  round: LevelRound,
  { params = $_params, dropped, recently }: LevelKeeping = {},
): GameResult {
  const record = levelRecord(round, params);
  sendRound(record, dropped, recently);
  return keepBest(record, levelKey(record));
}

/** Returns this game's finished rounds whose results haven't reached the server yet. */
export const waitingResults = (): RoundRecord[] =>
  (outbox.waiting(operations.addGameResult.path) as RoundRecord[]).filter(
    (round) => round.gameName === $_configs.name && !isPart(round),
  );

/** Counts these rounds and `more` like the ones that the server already has. */
export function keepWaiting(more: readonly RoundRecord[] = []): void {
  for (const result of [...more, ...waitingResults()]) keepBest(result, levelKey(result));
}

/**
 * Like `keepBest`, but also stores the best result on the phone. For games without levels, because the server returns
 * no best result for them.
 */
export function keepBestHere(result: GameResult, key = levelKey(result)): GameResult {
  const best = keepBest(result, key);
  store(key, without(best, [...LISTS, 'gameParams', 'resultJson', 'paramJson', 'templateJson']));
  return best;
}

/** Whether a won round can have had this many questions. Wrong answers may have been repeated questions. */
const mayHave = (questions: number, { qright, qwrong = 0 }: GameResult) =>
  qright === undefined || (qright <= questions && questions <= qright + qwrong);

/**
 * Returns the best time in milliseconds. Called when it is shown, because the server's reply may have brought a better
 * one.
 */
export type BestTime = () => number | undefined;

/**
 * Stores the time of a won round on the phone. Returns a function for the best time with the same number of questions.
 */
export function keepTime({ isSuccess, usetime, ...result }: GameResult, questions: number): BestTime {
  const level = levelKey(result);
  const key = `${level}_${questions}`;
  const time = { isSuccess, usetime };
  if (isSuccess === 'T' && isBetterResult(time, bestResult(key))) store(key, ($_cache[key] = time));
  return () => {
    // The server and earlier versions store one time per level, for rounds of any length.
    const times = [key, level].flatMap((one) => {
      const best = bestResult(one);
      return (best && mayHave(questions, best) && timeIn(best)) || [];
    });
    return times.length ? Math.min(...times) : undefined;
  };
}

/** Loads this pupil's earlier results of this game from the phone, including those that haven't been sent yet. */
export function loadStored(userId: string | number): void {
  const start = storageKey(userId, $_configs.name, '');
  for (const key of Object.keys(localStorage)) {
    if (!key.startsWith(start)) continue;
    try {
      $_cache[key.slice(start.length)] = JSON.parse(localStorage.getItem(key) ?? '');
    } catch {
      // Unreadable records are ignored.
    }
  }
  keepWaiting();
}

/** Stores the server's list of this game's results. Older results with these `modes` are dropped. */
export function keepList(
  records: readonly StoredResult[],
  modes: readonly string[],
  dropped: readonly string[] = drops.lists,
): void {
  for (const key of Object.keys($_cache)) {
    if (modes.some((mode) => key.startsWith(`${mode}_`) && /^\d+$/.test(key.slice(mode.length + 1))))
      delete $_cache[key];
  }
  for (const record of records) keepStored(record, dropped);
}

/** Stores the record of this game's last round. Without a record, the old one is dropped. */
export function keepRecently(record: StoredResult | undefined): void {
  if (!record) {
    delete $_cache.recently;
    return;
  }
  $_cache.recently = without(record, drops.lists);
  store('recently', $_cache.recently, record.userId, record.gameName);
}

/** Stores results on the phone that a page keeps under its own keys ("result_...", "recently_..."). */
export function toLocalStorage(key?: string): void {
  const keys = key === undefined ? Object.keys($_cache).filter((one) => /^(result|recently)_/.test(one)) : [key];
  for (const one of keys) {
    const record = $_cache[one] as Record<string, unknown> | undefined;
    if (!record) continue;
    for (const field of ['id', 'gameParams', ...LISTS]) delete record[field];
    store(one, record);
  }
}
