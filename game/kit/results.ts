import { clock } from '../../engine/clock';
import { operations } from '../../protocol/operations';
import { isPart, type RoundRecord, type StoredResult } from '../../protocol/rounds';
import { $_cache, $_configs, $_params, type Params } from './records';
import { outbox, SApi } from './SApi';

/** What pages keep of a round: less than the server, and sometimes nothing but its time. */
export type GameResult = Partial<RoundRecord> & Pick<RoundRecord, 'isSuccess' | 'usetime'>;

/** A won round beats a lost one; with the same outcome the faster one wins, and a tie changes nothing. */
export function isBetterResult(result: GameResult, best?: GameResult): boolean {
  if (!best) return true;
  if (best.isSuccess !== result.isSuccess) return result.isSuccess === 'T';
  return best.usetime > result.usetime;
}

/**
 * What the time allows: three stars below a third of the limit, two below half of it, else one. Rounds with hearts go by
 * those (`Round.stars`); the server keeps what the round's end has shown.
 */
export function getStar(usetime: number, limit: number = $_params.finishLimit ?? NaN): 1 | 2 | 3 {
  return usetime >= limit / 2 ? 1 : usetime >= limit / 3 ? 2 : 3;
}

export const levelKey = ({ mode, levelId }: { mode?: string; levelId?: number } = $_params): string =>
  `${mode}_${levelId}`;

export const bestResult = (key = levelKey()): GameResult | undefined => $_cache[key] as GameResult | undefined;

/** Stars never get fewer: earlier records have theirs as their score. */
export function starsIn({ isSuccess, stars, score }: GameResult): number {
  return Math.min(3, Math.max(0, Number(stars ?? (isSuccess === 'T' ? score : 0)) || 0));
}

/** Keeps a round's result if it is the best of its level; gives back the level's best. */
export function keepBest(result: GameResult, key = levelKey()): GameResult {
  const best = bestResult(key);
  const kept = isBetterResult(result, best) ? result : best!;
  const stars = Math.max(starsIn(result), best ? starsIn(best) : 0);
  $_cache[key] = starsIn(kept) === stars ? kept : { ...kept, stars };
  return $_cache[key] as GameResult;
}

/** The best time of a level that was won. */
export const timeIn = (best?: GameResult): number | undefined => (best?.isSuccess === 'T' ? best.usetime : undefined);

/** Parts of a stored record that are large or that nobody reads again. */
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

/** Whose it is, and of which game. */
type Owned = GameResult & { userId: string | number; gameName: string };

/** Keeps the server's record of a level in the page and on the phone, whether or not it is the better one. */
export function keepStored(record: Owned, dropped: readonly string[] = drops.all, recently = false): void {
  const kept = without(record, dropped);
  for (const key of [levelKey(record), ...(recently ? ['recently'] : [])]) {
    $_cache[key] = kept;
    store(key, kept, record.userId, record.gameName);
  }
}

/** Takes the stored record out of the server's answer to a result. */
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

/** When the round ended whose reply was taken last, by its level. */
const answered = new Map<string, number>();

/** Sends a round's result, which waits on the phone if it has to; the reply brings the level's best. */
export function sendRound(record: RoundRecord, dropped?: readonly string[], recently?: boolean): void {
  const level = levelKey(record);
  SApi.add_game_result(record).then(
    (reply) => {
      // On a stalled line: the level may have been won since.
      if (record.timestamp < (answered.get(level) ?? 0)) return;
      answered.set(level, record.timestamp);
      keepReply(reply, dropped, recently);
    },
    (error: unknown) => console.warn('[results sendRound]', error),
  );
}

/** The fields that tell where and when a result was made. */
export const resultOrigin = () => ({
  gameName: $_configs.name,
  gameVersion: $_configs.version,
  timestamp: Math.round(clock.wall()),
  dataFrom: $_configs.app,
});

type Text = 'gameParams' | 'qparamsJson' | 'questionsJson' | 'isSuccess';

/** What a game knows of a round, over or not. */
export interface RoundFacts extends Omit<RoundRecord, Text | keyof ReturnType<typeof resultOrigin>> {
  isSuccess: boolean;
  /** The settings that it was played with. */
  params: object;
  /** The round's grid or questions, and what they were made from. */
  questions?: unknown;
  qparams?: unknown;
}

/** The record of a round, for `SApi.add_game_result`. */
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

/** A round of a level: that is told by the settings. */
export type LevelRound = Omit<RoundFacts, 'params' | 'mode' | 'levelId' | 'type'>;

export interface LevelKeeping {
  /** The round's settings: they name its level and are stored with it. */
  params?: Params;
  /** Fields of the server's record that aren't kept, and whether it is also the game's last round. */
  dropped?: readonly string[];
  recently?: boolean;
}

const levelRecord = (round: LevelRound, params: Params): RoundRecord => {
  const { mode, levelId, type } = params;
  return makeRecord({ ...round, params, mode, levelId, type });
};

/** How a round stands, for the case that the phone ends the app before it is over. */
export const keepBegunLevel = (round: LevelRound, params: Params): void =>
  SApi.keep_begun_result(levelRecord(round, params));

/** Ends a round of the level in `params`: sends the result, and gives back the level's best, this round included. */
export function finishLevel(
  round: LevelRound,
  { params = $_params, dropped, recently }: LevelKeeping = {},
): GameResult {
  const record = levelRecord(round, params);
  sendRound(record, dropped, recently);
  return keepBest(record, levelKey(record));
}

/** This game's whole rounds whose results are still on their way to the server. */
export const waitingResults = (): RoundRecord[] =>
  (outbox.waiting(operations.addGameResult.path) as RoundRecord[]).filter(
    (round) => round.gameName === $_configs.name && !isPart(round),
  );

/** They count like those that it has; so do `more`. */
export function keepWaiting(more: readonly RoundRecord[] = []): void {
  for (const result of [...more, ...waitingResults()]) keepBest(result, levelKey(result));
}

/** As `keepBest`, and for the next visit, too: of games without levels the server tells no best result. */
export function keepBestHere(result: GameResult, key = levelKey(result)): GameResult {
  const best = keepBest(result, key);
  store(key, without(best, [...LISTS, 'gameParams', 'resultJson', 'paramJson', 'templateJson']));
  return best;
}

/** Of a won round, which has answered all its questions, or has answered some again. */
const mayHave = (questions: number, { qright, qwrong = 0 }: GameResult) =>
  qright === undefined || (qright <= questions && questions <= qright + qwrong);

/** Asked when it is shown: the server's answer may have brought a better one. */
export type BestTime = () => number | undefined;

/** Keeps a won round's time on the phone, and gives the best one of as many questions. */
export function keepTime({ isSuccess, usetime, ...result }: GameResult, questions: number): BestTime {
  const level = levelKey(result);
  const key = `${level}_${questions}`;
  const time = { isSuccess, usetime };
  if (isSuccess === 'T' && isBetterResult(time, bestResult(key))) store(key, ($_cache[key] = time));
  return () => {
    // The server, and earlier versions, keep one for rounds of any length.
    const times = [key, level].flatMap((one) => {
      const best = bestResult(one);
      return (best && mayHave(questions, best) && timeIn(best)) || [];
    });
    return times.length ? Math.min(...times) : undefined;
  };
}

/** Fills the cache with what earlier runs of this game left on the phone for this pupil, sent or not. */
export function loadStored(userId: string | number): void {
  const start = storageKey(userId, $_configs.name, '');
  for (const key of Object.keys(localStorage)) {
    if (!key.startsWith(start)) continue;
    try {
      $_cache[key.slice(start.length)] = JSON.parse(localStorage.getItem(key) ?? '');
    } catch {
      // Unreadable: as if there were none.
    }
  }
  keepWaiting();
}

/** Takes over the server's list of this game's records. `modes` are those of the screen that asked. */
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

/** The last round's record of this game; without one, none is remembered any more. */
export function keepRecently(record: StoredResult | undefined): void {
  if (!record) {
    delete $_cache.recently;
    return;
  }
  $_cache.recently = without(record, drops.lists);
  store('recently', $_cache.recently, record.userId, record.gameName);
}

/** Writes results that a page keeps under keys of its own ("result_...", "recently_...") to the phone. */
export function toLocalStorage(key?: string): void {
  const keys = key === undefined ? Object.keys($_cache).filter((one) => /^(result|recently)_/.test(one)) : [key];
  for (const one of keys) {
    const record = $_cache[one] as Record<string, unknown> | undefined;
    if (!record) continue;
    for (const field of ['id', 'gameParams', ...LISTS]) delete record[field];
    store(one, record);
  }
}
