import type { Question, Reply } from './records';

/** What the shell and a page in its frame send each other. A reply carries the request's id and an empty method. */
export interface BridgeMessage {
  method: string;
  param?: unknown;
  id: string;
}

/** Opens another game page with parameters, which that page asks for with `getParam`. */
export interface ChangeGameRequest {
  from: string;
  to: string;
  param?: unknown;
}

/** How the shell's back button looks while a page is open; sent as JSON text. */
export interface BackButtonStyle {
  color?: '#000000' | '#ffffff';
  display?: 'none' | 'block';
}

/** A toast that a page asks for; sent as JSON text. */
export interface ToastRequest {
  type: 'error' | 'success' | 'warning';
  message: string;
  /** Milliseconds. */
  duration?: number;
  showClose?: boolean;
}

/** The server told a page that the login is no longer valid. */
export interface LoginRequest {
  /** The page's own address, to come back to. */
  iframeRedirect: string;
  from: 'findIframe';
}

/** How far a paper is: its replies so far, and the milliseconds used. */
export interface Begun {
  replies: (Reply | null)[];
  usetime: number;
  /** When that was, by the date: a test's time goes on while the app is closed. */
  time?: number;
  /** What a table holds that isn't filled yet. */
  cells?: TypedCells;
}

/** The texts of a table's cells by name, and the cell that is being filled. */
export interface TypedCells {
  texts: Readonly<Record<string, string>>;
  active?: string;
}

/** A paper's settings beside its questions. Template i plays question i. */
export interface ChapterSetting {
  templates: object[];
  qparams?: object;
  name?: string;
  /** Milliseconds for the whole paper; none or 0 = no limit. */
  timeLimit?: number;
  /** The paper was interrupted and goes on from here. */
  begun?: Begun;
  /** Only a test that follows the pupil has these: its kind, its rule and the pupil's score so far. */
  mode?: string;
  rule?: string;
  score?: number;
}

export interface AiTestScore {
  score: number;
  /** The shell books 100 times this as credit. */
  vScore: number;
}

/**
 * Requests of the shell: the page answers each with what its method returns here. Names with "set" hand data over,
 * which the page finds in session storage under the name's key (`storageKeys`).
 */
export interface PageMethods {
  /** The phone's back key. False lets the shell close the page. */
  back(): boolean;
  pause(): void;
  resume(): void;
  /** After `loaded` and the hand-over of the paper: the question player starts. */
  init(param: { chapterName?: string }): void;
  setPeloraQuestions(questions: Question[]): void;
  setPeloraChapterSetting(setting: ChapterSetting): void;
  /** These five carry JSON text. */
  setQuestions(questions: string): void;
  setTemplates(templates: string): void;
  setReplies(replies: string): void;
  setTeacherExamQuestions(questions: string): void;
  setTeacherExamTemplates(templates: string): void;
  doAgain(): void;
}

/** How a pupil stands to the class in a contest. */
export interface ContestCompany {
  /** Nothing is played yet, or any more. */
  waits: boolean;
  /** The class begins together, or the pupil has said to be ready. */
  isAwaited: boolean;
}

/** Requests of a page. The shell answers every one, also those it doesn't know: pages may wait. */
export interface ShellMethods {
  /** The page can be seen and used. */
  loaded(): void;
  getUUID(): string | undefined;
  getToken(): string | undefined;
  /** The `param` of the `ChangeGameRequest` that opened this page. */
  getParam(): unknown;
  /** JSON text for `setLangArr`: a list of [key, entry] pairs, with Chinese and the page's own language. */
  getLanguageResource(): string;
  /** The name of the method to call on the phone's event. */
  pauseAddEventListener(method: 'pause'): void;
  resumeAddEventListener(method: 'resume'): void;
  backAddEventListener(method: 'back'): void;
  /** Opens a page of the registry above this one. */
  changeGame(to: string | ChangeGameRequest): void;
  /** Closes this page at once. */
  back(): void;
  /** Opens this page anew: it can't show anything any more. */
  reopen(): void;
  /** JSON text of a `BackButtonStyle`. */
  setBtnBackStyle(style: string): void;
  /** A round has started: the rest timer waits for its end. */
  antiAddictionStop(): void;
  antiAddictionStart(): void;
  /** Waiting for a start isn't play, and who is awaited there isn't sent to rest. */
  contestCompany(company: ContestCompany): void;
  openFlash(name: 'finger' | 'think'): void;
  closeFlash(name: string): void;
  login(request: LoginRequest): void;
  alert(text: string): void;
  /** JSON text of a `ToastRequest`. */
  message(toast: string): void;
  /** The replies so far after every answer, and all of them at the end. */
  setPeloraReplies(replies: (Reply | null)[]): void;
  setPeloraQuestions(questions: Question[]): void;
  /** What is typed into the table on the screen. */
  keepCells(cells: TypedCells): void;
  /** Milliseconds of the paper so far: the page that plays it has its only clock. Comes behind replies and cells. */
  keepTime(usetime: number): void;
  setReplies(replies: Reply[]): void;
  setQuestions(questions: Question[]): void;
  /** The paper is over; its replies, time and questions have been handed back. True: it ended while nobody was there. */
  goFinish(isLate?: boolean): void;
  previewFinish(): void;
  setAiTestReplies(replies: Reply[]): void;
  setAiTestQuestions(questions: Question[]): void;
  setAiTestScoreMsg(score: AiTestScore): void;
  pkRoundStatusChange(status: 'RUNNING' | 'FINISHED'): void;
  gameResult(record: object): void;
}

/** Session storage keys (JSON text) that the "set" methods write on the receiving side. */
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
