import type { Flag, JsonText } from './records';

/**
 * What a page sends of a game's round, and the server keeps. Pages make it by `makeRecord` (`game/kit/results.ts`). A
 * type, not an interface: the outbox takes records of any kind.
 */
export type RoundRecord = {
  gameName?: string;
  gameVersion?: string;
  /** The settings that it was played with. */
  gameParams?: JsonText;
  /** Where its questions came from: "custom", "formula", "level_..." */
  qfrom?: string;
  type?: string | number;
  mode?: string;
  levelId?: number;
  /** Whole milliseconds. */
  usetime: number;
  qright?: number;
  qwrong?: number;
  qtotal?: number;
  score?: number;
  /** Those that the round's end has shown, 0 to 3; without them they follow from the answers. */
  stars?: number;
  /** What the question service was asked, or what the game was dealt from. */
  qparamsJson?: JsonText;
  /** A list of a `Question` each with `u` and `r`, or the game's board. */
  questionsJson?: JsonText;
  isSuccess: Flag;
  /** The round's end, by the wall clock: it keeps the record single. */
  timestamp: number;
  dataFrom?: string;
  /** The tile that the pupil tapped, by its address: it gets the stars. */
  tile?: string;
  /** See `isPart`. */
  isPart?: Flag;
} & PracticeNames;

/**
 * The rule for a round that wasn't played to its end: left by the pupil, or cut off with its page. Its answers count, and
 * it brings no stars, no level and no best time. So do mistakes of a test that are done again.
 */
export const isPart = (round: Partial<RoundRecord>): boolean => round.isPart === 'T';

export const partOf = (round: RoundRecord): RoundRecord => ({ ...round, isSuccess: 'F', isPart: 'T' });

/** The practice service has names of its own, and some games send both. `factsOf` reads either. */
type PracticeNames = {
  fun?: string;
  subFun?: string | number;
  qcount?: number;
  paramJson?: JsonText;
  questionJson?: JsonText;
  resultJson?: JsonText;
  templateJson?: JsonText;
  time?: string;
  points?: number | '';
};

/** A round's record as the server gives it back. */
export type StoredResult = RoundRecord & {
  id: number;
  userId: number;
  gameName: string;
  clientTime: string;
  createdate: string;
};

/** What was asked in a round, whichever names its record has. */
export const factsOf = ({ resultJson, questionsJson, paramJson, qparamsJson, type, subFun }: Partial<RoundRecord>) => ({
  questions: resultJson || questionsJson,
  request: paramJson || qparamsJson,
  type: String(type ?? subFun ?? ''),
});
