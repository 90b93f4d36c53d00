import type { Question, Reply } from './records';

declare global {
  interface Window {
    /** Set by the shell. Pages call it directly instead of sending a message. A page without a shell may set its own. */
    GameApi?: { alert(text: unknown): void };
  }
}

/** A message between the shell and a page in its frame. A reply has the id of its request and an empty `method`. */
export interface BridgeMessage {
  method: string;
  param?: unknown;
  id: string;
}

/** Opens another game page. That page gets `param` from `getParam`. */
export interface ChangeGameRequest {
  from: string;
  to: string;
  param?: unknown;
}

/** Style of the shell's back button while a page is open. Sent as JSON text. */
export interface BackButtonStyle {
  color?: '#000000' | '#ffffff';
  display?: 'none' | 'block';
}

/** A short message that the shell shows for a page. Sent as JSON text. */
export interface ToastRequest {
  type: 'error' | 'success' | 'warning';
  message: string;
  /** Duration in milliseconds. */
  duration?: number;
  showClose?: boolean;
}

/** Sent by a page when the server has told it that the login is no longer valid. */
export interface LoginRequest {
  /** The page's own URL, to return to after the login. */
  iframeRedirect: string;
  from: 'findIframe';
}

/** State of an unfinished paper: the replies so far and the milliseconds used. */
export interface Begun {
  replies: (Reply | null)[];
  usetime: number;
  /** Time of this state, as a date in milliseconds. The time of a test continues while the app is closed. */
  time?: number;
  /** Content of a table that isn't complete yet. */
  cells?: TypedCells;
}

/** Texts of a table's cells by name, and the cell that is being filled. */
export interface TypedCells {
  texts: Readonly<Record<string, string>>;
  active?: string;
}

/** The questions of a paper that come before and after those of the page. */
export interface OtherParts {
  /** For each earlier question, whether it was answered correctly. */
  before: boolean[];
  /** Number of questions that follow. */
  after: number;
}

/** Settings of a paper. The template at each index belongs to the question at the same index. */
export interface ChapterSetting {
  templates: object[];
  qparams?: object;
  name?: string;
  /** Time limit of the whole paper in milliseconds. Missing or 0 means no limit. */
  timeLimit?: number;
  /** State to continue from, if the paper was interrupted. */
  begun?: Begun;
  /** Progress in the rest of the paper, if other pages play parts of it. */
  others?: OtherParts;
  /** Adaptive tests only: the kind of test, its rule and the pupil's score so far. */
  mode?: string;
  rule?: string;
  score?: number;
}

export interface AiTestScore {
  score: number;
  /** The shell books 100 times this value as credit. */
  vScore: number;
}

/**
 * Requests from the shell to a page. The page replies with the method's result. Methods whose names begin with "set"
 * pass data, which the page finds in session storage (`storageKeys`).
 */
export interface PageMethods {
  /** The phone's back key. With `false`, the shell closes the page. */
  back(): boolean;
  pause(): void;
  resume(): void;
  /** Starts the question player, after `loaded` and after its paper was passed. */
  init(param: { chapterName?: string }): void;
  setPeloraQuestions(questions: Question[]): void;
  setPeloraChapterSetting(setting: ChapterSetting): void;
  /** The next five methods pass JSON text. */
  setQuestions(questions: string): void;
  setTemplates(templates: string): void;
  setReplies(replies: string): void;
  setTeacherExamQuestions(questions: string): void;
  setTeacherExamTemplates(templates: string): void;
  doAgain(): void;
}

/** The pupil's state in a contest. */
export interface ContestCompany {
  /** Whether no round is running. */
  waits: boolean;
  /**
   * Whether others are waiting for this pupil: the class starts together, or the pupil has said that they are ready.
   */
  isAwaited: boolean;
}

/**
 * Requests from a page to the shell. The shell replies to every one, even to unknown ones, because the page may be
 * waiting.
 */
export interface ShellMethods {
  /** The page is visible and usable. */
  loaded(): void;
  getUUID(): string | undefined;
  getToken(): string | undefined;
  /** Returns the `param` of the `ChangeGameRequest` that opened this page. */
  getParam(): unknown;
  /**
   * Returns JSON text for `setLangArr`: a list of [key, entry] pairs with the texts in the page's language. The keys are
   * the Chinese texts.
   */
  getLanguageResource(): string;
  /** Registers the page's method that is called on this event of the phone. */
  pauseAddEventListener(method: 'pause'): void;
  resumeAddEventListener(method: 'resume'): void;
  backAddEventListener(method: 'back'): void;
  /** Opens another page above this one. */
  changeGame(to: string | ChangeGameRequest): void;
  /** Closes this page immediately. */
  back(): void;
  /** Opens this page again, because it can no longer draw anything. */
  reopen(): void;
  /** `style` is the JSON text of a `BackButtonStyle`. */
  setBtnBackStyle(style: string): void;
  /** A round has started, so the next break must wait for its end. */
  antiAddictionStop(): void;
  antiAddictionStart(): void;
  /** Waiting for a start doesn't count as playing time. A pupil whom others are waiting for isn't sent on a break. */
  contestCompany(company: ContestCompany): void;
  openFlash(name: 'finger' | 'think'): void;
  closeFlash(name: string): void;
  login(request: LoginRequest): void;
  alert(text: string): void;
  /** `toast` is the JSON text of a `ToastRequest`. */
  message(toast: string): void;
  /** Passes the replies so far after every answer, and all of them at the end. */
  setPeloraReplies(replies: (Reply | null)[]): void;
  setPeloraQuestions(questions: Question[]): void;
  /** Passes the texts that are typed into the current table. */
  keepCells(cells: TypedCells): void;
  /**
   * Passes the milliseconds used so far. Only the page that plays the paper measures them. Sent after replies and
   * cells.
   */
  keepTime(usetime: number): void;
  setReplies(replies: Reply[]): void;
  setQuestions(questions: Question[]): void;
  /**
   * The paper is finished, and its replies, time and questions were passed to the shell. `isLate` means that the time
   * ran out while the pupil was away.
   */
  goFinish(isLate?: boolean): void;
  previewFinish(): void;
  setAiTestReplies(replies: Reply[]): void;
  setAiTestQuestions(questions: Question[]): void;
  setAiTestScoreMsg(score: AiTestScore): void;
  pkRoundStatusChange(status: 'RUNNING' | 'FINISHED'): void;
  gameResult(record: object): void;
}

/** Session storage keys in which the "set" methods store their data as JSON text. */
export const storageKeys = {
  setPeloraQuestions: 'peloraQuestions',
  setPeloraReplies: 'peloraReplies',
  setPeloraChapterSetting: 'peloraChapterSetting',
  setQuestions: 'questions',
  setTemplates: 'templates',
  setReplies: 'replies',
  setTeacherExamQuestions: 'teacherExamQuestions',
  setTeacherExamTemplates: 'teacherExamTemplates',
  setAiTestReplies: 'aiTestReplies',
  setAiTestScoreMsg: 'aiTestScoreMsg',
} as const;
