import type { SlotKind } from './kinds';

/** Yes or no, as stored and sent. */
export type Flag = 'T' | 'F';

export type { LangCode } from './languages';

/** JSON text. Nested records are sent and stored as text. */
export type JsonText = string;

/**
 * A question. `q` contains the terms with their signs, separated by commas ("44,33,-77", "12,*3", "84,/4"). The page
 * adds the pupil's answer `u` and the mark `r`.
 */
export interface Question {
  id: string;
  /**
   * The operation, for example "plus", "multiply" or "pow2", if the question has one. Lists need it to write the
   * question.
   */
  t: string;
  q: string;
  a: string;
  /** Choices, separated by commas. If a choice can contain commas, this is the JSON text of a list. */
  o?: string;
  /** The terms as a list. The page that plays the question adds it and removes it before returning the paper. */
  qa?: string[];
  /** The choices as a list. The page replaces it with `o` before returning the paper. */
  oa?: string[];
  /** Operation table: its headers, separated by commas; `a` contains its cells row by row. Number grid: its size. */
  col?: string;
  row?: string;
  u?: string;
  r?: Flag;
}

/**
 * An answer as typed, its mark, and the milliseconds used. If the question was repeated, `h` contains all attempts,
 * including the latest.
 */
export interface Reply {
  u: string;
  r: Flag;
  m: number;
  h?: Reply[];
}

/** One slot of a paper: the kind of question, its timing and its content. */
export interface QuestionTemplate {
  group: SlotKind;
  /** With "option", the pupil chooses from the question's options, if the kind supports that. */
  type?: 'fill' | 'option';
  /** Milliseconds for which an item is visible. -1 or missing: until it is answered. */
  time?: number;
  /** Empty screen before each item after the first, in milliseconds. */
  interval?: number;
  /** Reading speed from 1 (slow) to 4. */
  speed?: number;
  /** 1: each number of a question that is read aloud is also shown. */
  showNumber?: number;
  /** Allowed numbers of digits. In beginners' tables, the digits of every term. */
  op1?: number[];
  /** Allowed numbers of terms, together with `op1`. In products and quotients, the digits of the second number. */
  op2?: number[];
  /**
   * `placeK` [n] means n terms of K digits. Two values allow either number of terms. `place0` counts terms such as 3.5,
   * and `place00` those such as 12.5.
   */
  [place: `place${number}`]: number[] | undefined;
  /** The operation, or a list of formulas if `queFrom` is "formula". */
  queType?: string;
  queFrom?: 'custom' | 'formula';
  maxBitFirst?: Flag;
  isSame?: boolean;
  answerMode?: string | number;
  showAgainTime?: number;
  /** Only on the first slot: time limit of the whole paper in minutes. */
  timeLimit?: number;
  beadSize?: 'large' | 'medium' | 'small';
  beadNumber?: number;
  /**
   * With "formula", the pupil chooses rhymes instead of calculations. With "divisible", the question is whether a
   * number is divisible, not the quotient.
   */
  modeType?: string | number;
  /** Milliseconds after which the question disappears, and then those for writing the answer. -1: no limit. */
  readTimes?: number;
  writeTimes?: number;
  disturb?: number;
  /** How far a flashed number glides, from 1 (short) to 4. With 5 it rolls up. Missing: it doesn't move. */
  disturbMode?: number;
  /** Games only: whether the question is written on one line instead of in a column. */
  isHorizontal?: boolean;
  /** Games only: the game's id and its name. */
  id?: string;
  name?: string;
  /** Only when mistakes are repeated: earlier slots belong to another table. */
  isFirst?: boolean;
  /** Only on a part's first slot: "F" means that the part can't be repeated. */
  isRedo?: Flag;
}

/** The pupil's account as the server returns it. */
export interface UserDetails {
  userId: number;
  /** Account name. */
  name: string;
  realname: string;
  schoolId: number;
  schoolName: string;
  mobile: string;
  identity: 'student' | 'teacher';
  sex: 'boy' | 'girl' | '';
  /** For example "2016-03-05", or empty. */
  birthday: string;
  /** URL of a picture on this server, or empty. */
  avatarUrl: string;
  verify: Flag;
}

/** Status 2 means that the section isn't open yet. Any other status means open. */
export interface ColumnAccess {
  id: string;
  status: 1 | 2;
}

export interface AccessConfig {
  findApps: ColumnAccess[];
}

/** A part of a homework: different templates, each with its number of questions. */
export interface HomeworkPart {
  id: number;
  name: string;
  /** JSON text of a `QuestionTemplate` list. */
  templates: JsonText;
  /** JSON text of a list. Its first entry contains the kind of table (`type`) and whether the part is adaptive. */
  qparams: JsonText;
  /** Number of questions for each template, in the same order. */
  qcounts: number[];
}

/** A homework as assigned to the pupil. */
export interface UserHomework {
  /** Same number as `hwId`. */
  id: number;
  hwId: number;
  name: string;
  teacherName: string;
  /** The teacher's note to the class. */
  remark: string;
  /** For example "2024-12-20 18:00:00". */
  createdate: string;
  /** Last day for doing it, for example "2024-12-20". */
  deadline: string;
  /** JSON text of the `HomeworkPart` list. */
  hwJsons: JsonText;
  /** Number of questions in all parts, and number of right answers in the pupil's latest results. */
  qcount: number;
  qright: number;
  /** Number of parts with a result. */
  doneCount: number;
  results: Pick<HomeworkPartResult, 'hwContentId' | 'qright'>[];
  finishStatus: 0 | 1;
  isArchive: 0 | 1;
  /** When the pupil checked in by sharing it. Empty if that hasn't happened. */
  shareTime: string;
}

/** The pupil's latest result for one part of a homework. */
export interface HomeworkPartResult {
  id: number;
  /** End of the paper. The phone uses it to identify the result before the server has stored it. */
  timestamp: string;
  hwContentId: number;
  /** JSON text of the `Reply` list, and of the questions that it answers. */
  resultJson: JsonText;
  questionsJson: JsonText;
  qright: number;
  qwrong: number;
  /** Milliseconds used. */
  usetime: number;
  createdate: string;
}

/** Source of a paper: a part of a homework, a level table, a chapter of a catalogue, a test or the adaptive test. */
export type PaperKind = 'homework' | 'level' | 'chapter' | 'test' | 'aiTest';

/** "redo": only the wrong questions were asked again. "part": the pupil left early. "": an ordinary paper. */
export type PaperMode = '' | 'redo' | 'part';

export interface PaperSummary {
  id: number;
  kind: PaperKind;
  /** Id of the homework, number of the level table, id of the catalogue, and so on. */
  refId: string;
  /** Part of the homework, or 0 for other papers. */
  partId: number;
  name: string;
  /** JSON text of the paper's first slot, if it has one. For a paper that is played in a game, it names the game. */
  template: JsonText | null;
  qright: number;
  qwrong: number;
  /** Percentage of right answers, rounded down, so that nearly passed doesn't count as passed. */
  rate: number;
  usetime: number;
  mode: PaperMode;
  createdate: string;
}

/** A paper, or a round of a practice page. `refId` is then the address of its tile. */
export interface PracticeSummary extends Omit<PaperSummary, 'kind'> {
  kind: PaperKind | 'round';
  /** Stars that a round has earned. For papers they follow from `rate`. */
  stars?: number;
  /** Whether the app was closed before the pupil could see the result, and it hasn't been opened since. */
  isUnRead?: boolean;
}

export interface PaperRecord extends PaperSummary {
  templatesJson: JsonText;
  questionsJson: JsonText;
  resultJson: JsonText;
  /** Other data that the question player stores with the paper, as JSON text. Empty if there is none. */
  otherJson: JsonText;
}

/** The pupil's result in one of the thirty level tests. Levels that were never tried have none. */
export interface LevelTestRecord {
  /** Number of the level, 1 to 30. */
  level: number;
  /** Best result so far, in percent. */
  rate: number;
  times: number;
  /** When it was first passed, or empty. */
  passTime: string;
}

/** A test with the same questions for the whole class. */
export interface TestSummary {
  id: number;
  name: string;
  teacherName: string;
  createdate: string;
  qcount: number;
  /** The pupil's best result so far in percent, and the number of attempts. */
  rate: number;
  times: number;
}

export interface TestRecord {
  id: number;
  name: string;
  teacherName: string;
  templatesJson: JsonText;
  questionsJson: JsonText;
}

/** Something to practise: a level with its types of questions, or an entry of another catalogue. */
export interface CatalogEntry {
  /** The catalogue's id, "-" and the level's number. In formula catalogues, the rhymes that it practises. */
  id: string;
  /** Name that the pupil sees, as a key of the language table. */
  name?: string;
  /** Type of the questions in an error-prone entry. */
  type?: string;
  /** Types of questions in a level. A request for questions contains the part of `type` after its last "-". */
  types?: { type: string; name: string; example: string }[];
}

/** A question that the pupil answered wrongly and hasn't answered correctly since. */
export interface Mistake {
  t: string;
  q: string;
  a: string;
}

/** A change in the pupil's contest accounts. */
export interface AccountRecord {
  id: number;
  revAccountId: number;
  expAccountId: number;
  amount: number;
  tradeType: number;
  createdate: string;
}

/** `times` is the number of rounds played. */
export interface GameRank {
  ranking: number;
  realname: string;
  score: number;
  times: number;
}

/** Number of right and wrong answers on one day. */
export interface PracticeDay {
  /** For example "2024-12-20". */
  date: string;
  qright: number;
  qwrong: number;
}

/** Number of days that the practice analysis stores one by one. Only days with practice count. */
export const PRACTICE_DAYS = 10;

/** Percentage of right answers that passes a test. */
export const PASS_RATE = 60;

export interface Notice {
  id: number;
  title: string;
  content: string;
  createdate: string;
  isRead: 0 | 1;
}
