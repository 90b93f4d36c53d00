import type { Flag, JsonText } from './records';

/**
 * The record of a game's round, as pages send it and the server stores it. Pages create it with `makeRecord`
 * (`game/kit/results.ts`). It is a type and not an interface, because the outbox takes any kind of record.
 */
export type RoundRecord = {
  gameName?: string;
  gameVersion?: string;
  /** The round's settings. */
  gameParams?: JsonText;
  /** Source of the questions: "custom", "formula", "level_...". */
  qfrom?: string;
  type?: string | number;
  mode?: string;
  levelId?: number;
  /** Time used in whole milliseconds. */
  usetime: number;
  qright?: number;
  qwrong?: number;
  qtotal?: number;
  score?: number;
  /** Stars shown at the end of the round, 0 to 3. Without them, the server calculates them from the answers. */
  stars?: number;
  /** The request for the questions, or the data from which the game was created. */
  qparamsJson?: JsonText;
  /** A list of `Question` records with `u` and `r`, or the game's board. */
  questionsJson?: JsonText;
  isSuccess: Flag;
  /** End of the round as a date in milliseconds. It keeps the server from storing the record twice. */
  timestamp: number;
  dataFrom?: string;
  /** Address of the tile that the pupil tapped. The stars are counted for it. */
  tile?: string;
  /** See `isPart`. */
  isPart?: Flag;
  /** Whether the app was closed before the pupil could see the result. */
  unRead?: Flag;
} & PracticeNames;

/**
 * Whether the round wasn't played to its end, because the pupil left it or its page was closed. Its answers count, but
 * it earns no stars, no level and no best time. The same applies when mistakes of a test are repeated.
 */
export const isPart = (round: Partial<RoundRecord>): boolean => round.isPart === 'T';

export const partOf = (round: RoundRecord): RoundRecord => ({ ...round, isSuccess: 'F', isPart: 'T' });

/** The practice service uses its own field names, and some games send both. `factsOf` reads either. */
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

/** A round's record as the server returns it. */
export type StoredResult = RoundRecord & {
  id: number;
  userId: number;
  gameName: string;
  clientTime: string;
  createdate: string;
};

/** Returns the questions of a round, the request for them and their type, whichever field names the record uses. */
export const factsOf = ({ resultJson, questionsJson, paramJson, qparamsJson, type, subFun }: Partial<RoundRecord>) => ({
  questions: resultJson || questionsJson,
  request: paramJson || qparamsJson,
  type: String(type ?? subFun ?? ''),
});
