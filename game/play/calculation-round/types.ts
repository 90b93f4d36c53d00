import type { Node, Picture, View } from '../../../engine';
import type { TypedCells } from '../../../protocol/messages';
import type { Question } from '../../../protocol/records';
import type { RoundRecord } from '../../../protocol/rounds';
import type { Judgement } from '../../question';
import type { Summary } from '../report/sheet';
import type { BegunTables } from './begun';
import type { QuestionBoard } from './board';
import type { GameParams } from './params';
import type { QuestionRequest } from './request';

/** A question of a round. Of questions that are answered together only the first has `u`, `r` and `tb`. */
export interface RoundQuestion extends Question {
  /** It can be shown: its first sound has come. */
  prepare?: boolean;
  /** Sounds of a spoken question, in order. */
  urls?: string[];
  /** Answered as a table: `u` is JSON text of its answer cells. */
  tb?: 'table';
}

/** The record of a round, with all that its result screen shows. */
export type ResultParams = RoundRecord & Required<Pick<RoundRecord, 'mode' | 'qright' | 'qwrong' | 'qtotal' | 'score'>>;

/** A round that is over, as the result screen gets it. That screen takes itself off the stage before it goes on. */
export interface FinishedRound {
  record: ResultParams;
  questions: readonly RoundQuestion[];
  /** The settings that it was played with. */
  params: Readonly<GameParams>;
  /** A new round with the page's present settings, or the same one where the questions are the screen's own. */
  replay(): void;
  /** Plays exactly these questions; their old answers are forgotten on copies. */
  redo(questions: readonly RoundQuestion[]): void;
  /** Back to the screen that started the round. */
  leave(): void;
  /** Questions that were answered together. */
  group: number;
  summary?: PageProfile['summary'];
}

/** What the answer is typed or picked with. It lies over the player. */
export interface AnswerDevice {
  readonly node: Node;
  /** Room that it takes at the right of the player; layouts of questions that stay keep clear of it. */
  readonly room: number;
  /** The same for one that lies below them. */
  readonly low?: number;
  /** It has the whole screen and asks for the answer by itself. */
  readonly asks?: boolean;
  /** It shows by itself whether the answer was right: the round goes on at once. */
  readonly marks?: boolean;
  /** The pupil may answer. */
  show(question: RoundQuestion): void;
  hide(): void;
  /** Forgets what was typed and takes answers again. */
  reset(): void;
  /** Goes on with an answer that was typed before; for devices that can fill several places. */
  edit?(typed: string): void;
  /** Says above itself what is asked for now. */
  note?(text: string): void;
  /**
   * Something between the answer and the next question (a bonus question). `next` goes on, a wrong bonus costs a heart;
   * `lose` ends the round.
   */
  afterCheck?(right: boolean, next: (right?: boolean) => void, lose: () => void): void;
  /** The phone was put away, or is back: its clocks stand still meanwhile. */
  pause?(isPaused: boolean): void;
  /** The round is over or left: nothing may tick any more. */
  stop?(): void;
}

/** What an answer device may know of its round. */
export interface DeviceHost {
  readonly params: Readonly<GameParams>;
  /** Nothing until they have come. */
  readonly questions?: readonly RoundQuestion[];
  /** What follows an answer was tapped: `next` comes when that has been shown, but a round's last one decides it now. */
  settle(isRight: boolean): void;
}

/** How a page's rounds differ. */
export interface PageProfile {
  /** Name of the game in the results. */
  name?: string;
  /** Default: the keypad. `answer` takes what the pupil chose. */
  device?: (answer: (typed: string) => void, round: DeviceHost) => AnswerDevice;
  /** Behind the questions; default: the quiet night. */
  ground?: Picture;
  /** Starts without 3, 2, 1. */
  noCountdown?: boolean;
  /** What the server keeps of a round; default: the whole record. */
  keep?: (record: ResultParams) => RoundRecord;
  /** Its answers count, but it brings no stars. */
  isPart?: boolean;
  /** What the question service is asked, where it isn't the usual. */
  request?: (params: Readonly<GameParams>) => QuestionRequest;
  /** Ways to present questions that only this page has, by their names in the settings' `mode`. */
  modes?: Readonly<Record<string, ModeKind>>;
  /** Seconds for a test: it is marked silently, and the next question follows at once. */
  limitUsetime?: number;
  /** What the result sheet says in place of the usual. */
  summary?: (round: FinishedRound) => Summary;
  /** Shown in place of the result sheet. */
  showResult?: (round: FinishedRound) => void;
}

export interface RoundOptions {
  /** The round plays with a copy of these settings. */
  params: GameParams;
  /** The screen that starts the round. It leaves the stage, and comes back as it was when the pupil leaves. */
  home?: View;
  /** The screen's own questions in place of new ones; whoever plays again gets them again. */
  questions?: readonly RoundQuestion[];
  /** Plays exactly these, this once: what went wrong before. */
  redo?: readonly RoundQuestion[];
  /** The screen goes on with tables in the middle of which the app is closed. */
  keepsTables?: boolean;
  /** These are them. */
  begun?: BegunTables;
  /** What new questions are asked by, where the settings don't say it. */
  request?: QuestionRequest;
  profile?: PageProfile;
}

/** What a mode may ask of the round, or of any other screen, that it presents questions for. */
export interface ModeHost {
  readonly params: Readonly<GameParams>;
  readonly board: QuestionBoard;
  /**
   * The question was presented: the pupil may answer. `prompt` tells so where the question has gone. With `again` they
   * may have it presented once more.
   */
  ask(prompt?: string, again?: () => void): void;
  /** Something is still on its way; without a text it has come. */
  wait(text?: string): void;
  /** The pupil goes on with an answer that was typed before. */
  edit(typed: string): void;
  /** Says above the keypad what is asked for now. */
  note?(text: string): void;
}

/** One way to present questions. It is made once a round; what it adds to the board ends with the board. */
export interface Mode {
  /** What it shows leaves room for the progress. */
  readonly isSmall?: boolean;
  /** The question itself shows what was right and wrong in it, so it stays in view for a while. */
  readonly marksItself?: boolean;
  /** Gets what the questions need; resolves when the first can be shown, and throws what the pupil should be told. */
  prepare?(questions: readonly RoundQuestion[]): Promise<void>;
  /** Presents questions that are answered together, and ends with `ask()`. Numbers count from 1. */
  present(questions: readonly RoundQuestion[], number: number): void;
  /** Something is being typed; where the question has places for answers it stands there at once. */
  type?(typed: string): void;
  /** What its places for answers hold; they can be filled again. */
  readonly cells?: TypedCells;
  fill?(cells: TypedCells): void;
  /**
   * Judges what was typed; nothing when the question isn't complete yet. A list has a judgement for each of the questions
   * that are answered together. Default: by the question's answer.
   */
  check?(typed: string): Judgement | readonly Judgement[] | undefined;
  /** The question goes. */
  clear?(): void;
  /** The round is over or left. */
  stop?(): void;
}

export interface ModeKind {
  Mode: new (host: ModeHost) => Mode;
  /** Outside a race there is no countdown: nothing is missed by looking away. */
  startsAtOnce?: boolean;
  /** Whether the question's number is shown before it: by default only outside a race. */
  showsNumber?: boolean;
  /** Questions that are answered together. */
  group?: number;
  /** Something stands above the keypad. */
  hasNote?: boolean;
}
