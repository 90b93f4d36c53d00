import type { SlotKind } from './kinds';

/** Yes and no as they are stored and sent. */
export type Flag = 'T' | 'F';

export type { LangCode } from './languages';

/** JSON in a field: nested records travel as text. */
export type JsonText = string;

/**
 * One question: `q` holds the terms with their signs, joined by commas ("44,33,-77", "12,*3", "84,/4").
 * The page adds the pupil's answer `u` and the mark `r`.
 */
export interface Question {
  id: string;
  /** Its operation, such as "plus", "multiply" or "pow2", where it has one: lists write the question by it. */
  t: string;
  q: string;
  a: string;
  /** Choices: joined by commas, or JSON text of a list where a choice may hold commas itself. */
  o?: string;
  /** The terms as a list; made by the page that plays the question and dropped when it hands the paper back. */
  qa?: string[];
  /** The choices as a list; `o` takes their place when the paper is handed back. */
  oa?: string[];
  /** An operation table: its headers, joined by commas; `a` holds its cells row by row. A number grid: its size. */
  col?: string;
  row?: string;
  u?: string;
  r?: Flag;
}

/** An answer: as typed, its mark, the milliseconds used; a redo adds all attempts, the newest included. */
export interface Reply {
  u: string;
  r: Flag;
  m: number;
  h?: Reply[];
}

/** One slot of a paper: which template plays it, how it is timed and what its question is made of. */
export interface QuestionTemplate {
  group: SlotKind;
  /** "option": one of the question's options is chosen, where the kind can show them. */
  type?: 'fill' | 'option';
  /** Milliseconds that an item shows; -1 or none: it stays until it is answered. */
  time?: number;
  /** Milliseconds of darkness before each item after the first. */
  interval?: number;
  /** Reading rate, 1 (slow) to 4. */
  speed?: number;
  /** Digit counts allowed for a number; in the beginner tables the digits of every term. */
  op1?: number[];
  /** Term counts allowed, beside `op1`. */
  op2?: number[];
  /** `placeK` [n]: n terms of K digits; two values allow either count. */
  [place: `place${number}`]: number[] | undefined;
  /** The operation, or a formula list beside `queFrom` "formula". */
  queType?: string;
  queFrom?: 'custom' | 'formula';
  maxBitFirst?: Flag;
  isSame?: boolean;
  answerMode?: string | number;
  showAgainTime?: number;
  /** On the first slot: minutes for the whole paper. */
  timeLimit?: number;
  beadSize?: 'large' | 'medium' | 'small';
  beadNumber?: number;
  /** "formula": rhymes are chosen, not calculations; "divisible": whether a number can be divided, not the quotient. */
  modeType?: string | number;
  readTimes?: number;
  writeTimes?: number;
  disturb?: number;
  /** How far a flashed number glides, 1 (short) to 4; none: it stands. */
  disturbMode?: number;
  /** Game slots: the question stands on one line, not in a column. */
  isHorizontal?: boolean;
  /** Game slots: the game and its name. */
  id?: string;
  name?: string;
  /** When mistakes are done again: what stands before it belongs to another table. */
  isFirst?: boolean;
  /** On a part's first slot: "F" forbids doing the part again. */
  isRedo?: Flag;
}

/** The pupil's account as the server gives it. */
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
  /** "2016-03-05", or empty. */
  birthday: string;
  /** A picture on this server, or empty. */
  avatarUrl: string;
  verify: Flag;
}

/** Status 2: the column is not open yet. Any other status is open. */
export interface ColumnAccess {
  id: string;
  status: 1 | 2;
}

export interface AccessConfig {
  findApps: ColumnAccess[];
}

/** One part of a homework: distinct templates, each with its number of questions. */
export interface HomeworkPart {
  id: number;
  name: string;
  /** JSON text of a `QuestionTemplate` list. */
  templates: JsonText;
  /** JSON text of a list; its first entry tells the table kind (`type`) and whether the part adapts. */
  qparams: JsonText;
  /** Number of questions of each template, in template order. */
  qcounts: number[];
}

/** A homework as it is assigned to the pupil. */
export interface UserHomework {
  /** The same number as `hwId`. */
  id: number;
  hwId: number;
  name: string;
  teacherName: string;
  /** The teacher's words to the class. */
  remark: string;
  /** "2024-12-20 18:00:00". */
  createdate: string;
  /** "2024-12-20": the day until which it should be done. */
  deadline: string;
  /** JSON text of the `HomeworkPart` list. */
  hwJsons: JsonText;
  /** Questions of all parts, and how many the pupil's latest results have right. */
  qcount: number;
  qright: number;
  /** Parts that have a result. */
  doneCount: number;
  results: Pick<HomeworkPartResult, 'hwContentId' | 'qright'>[];
  finishStatus: 0 | 1;
  isArchive: 0 | 1;
  /** When the pupil checked in with it; empty before. */
  shareTime: string;
}

/** The pupil's latest result of one homework part. */
export interface HomeworkPartResult {
  id: number;
  /** Its moment, by which the phone knew it before the server had it. */
  timestamp: string;
  hwContentId: number;
  /** JSON text of the `Reply` list, and of the questions it answers. */
  resultJson: JsonText;
  questionsJson: JsonText;
  qright: number;
  qwrong: number;
  /** Milliseconds. */
  usetime: number;
  createdate: string;
}

/** What a paper belongs to: a homework part, a level table, a chapter of a catalogue, a test, the adaptive test. */
export type PaperKind = 'homework' | 'level' | 'chapter' | 'test' | 'aiTest';

export interface PaperSummary {
  id: number;
  kind: PaperKind;
  /** Homework id, number of the level table, catalogue id... */
  refId: string;
  /** Homework part; 0 elsewhere. */
  partId: number;
  name: string;
  /** Its first slot as JSON text, if it has any: of a paper that is played in a game it names the game. */
  template: JsonText | null;
  qright: number;
  qwrong: number;
  /** Right answers in percent, 0 to 100, rounded down: nearly passed isn't passed. */
  rate: number;
  usetime: number;
  /** "redo" when only the wrong questions were asked again. */
  mode: string;
  createdate: string;
}

export interface PaperRecord extends PaperSummary {
  templatesJson: JsonText;
  questionsJson: JsonText;
  resultJson: JsonText;
  /** Whatever else the runner keeps with it, as JSON text; empty when nothing. */
  otherJson: JsonText;
}

/** The pupil's standing in one of the thirty level tests; only levels that were tried have one. */
export interface LevelTestRecord {
  /** 1 to 30. */
  level: number;
  /** Best rate so far, in percent. */
  rate: number;
  times: number;
  /** When it was passed first; empty when it wasn't yet. */
  passTime: string;
}

/** A test with the same questions for the whole class. */
export interface TestSummary {
  id: number;
  name: string;
  teacherName: string;
  createdate: string;
  qcount: number;
  /** The pupil's best rate so far in percent, and how often it was taken. */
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

/** Something to practise: a level with what it offers, or one entry of the others. */
export interface CatalogEntry {
  /** The catalogue's id, "-" and the level's number; in formula catalogues the rhymes that it practises. */
  id: string;
  /** What the pupil reads, a key of the language table. */
  name?: string;
  /** Question type of an error-prone entry. */
  type?: string;
  /** A level's question types: the part of `type` after its last "-" is what a question request names. */
  types?: { type: string; name: string; example: string }[];
}

/** A question that the pupil has answered wrongly and not rightly since. */
export interface Mistake {
  t: string;
  q: string;
  a: string;
}

/** A change of the pupil's contest accounts. */
export interface AccountRecord {
  id: number;
  revAccountId: number;
  expAccountId: number;
  amount: number;
  tradeType: number;
  createdate: string;
}

/** `times`: rounds played. */
export interface GameRank {
  ranking: number;
  realname: string;
  score: number;
  times: number;
}

/** Right and wrong answers of one day. */
export interface PracticeDay {
  /** "2024-12-20". */
  date: string;
  qright: number;
  qwrong: number;
}

/** The analysis is about so many days on which the pupil has practised. */
export const PRACTICE_DAYS = 10;

/** Right answers, in percent, from which a test counts as passed. */
export const PASS_RATE = 60;

export interface Notice {
  id: number;
  title: string;
  content: string;
  createdate: string;
  isRead: 0 | 1;
}
