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

/** A question of a round. If several questions share one mark, only the first of them has `u`, `r` and `tb`. */
export interface RoundQuestion extends Question {
  /** True once its first sound is loaded, so that it can be presented. */
  prepare?: boolean;
  /** Audio clips of a spoken question, in order. */
  urls?: string[];
  /** Set if the question was answered as a table. `u` is then JSON text with its answer cells. */
  tb?: 'table';
}

/** Record of a round, with everything that its result screen shows. */
export type ResultParams = RoundRecord & Required<Pick<RoundRecord, 'mode' | 'qright' | 'qwrong' | 'qtotal' | 'score'>>;

/**
 * A finished round, as the result screen gets it. The result screen removes itself before it calls one of the methods.
 */
export interface FinishedRound {
  record: ResultParams;
  questions: readonly RoundQuestion[];
  /** Settings with which the round was played. */
  params: Readonly<GameParams>;
  /** Starts a new round with the page's current settings. If the page has its own questions, they are asked again. */
  replay(): void;
  /** Plays exactly these questions, as copies without the old answers. */
  redo(questions: readonly RoundQuestion[]): void;
  /** Returns to the screen that started the round. */
  leave(): void;
  /** Number of questions that are answered together. */
  group: number;
  summary?: PageProfile['summary'];
}

/** Input for the answer, such as the keypad. It is shown in front of the player. */
export interface AnswerDevice {
  readonly node: Node;
  /** Width in pixels that the device covers at the right. Questions that stay visible keep clear of it. */
  readonly room: number;
  /** Height in pixels that the device covers at the bottom. */
  readonly low?: number;
  /** True if the device covers the whole screen and asks for the answer itself. */
  readonly asks?: boolean;
  /** The text typed so far, which counts when the time is up. */
  readonly typed?: string;
  /** The right answer to the current question, if it is typed and no other question is answered with it. */
  readonly solution?: string;
  /** True if the device itself shows whether the answer was right, so that the round continues immediately. */
  readonly marks?: boolean;
  /** Shows the device, so that the pupil can answer. */
  show(question: RoundQuestion): void;
  hide(): void;
  /** Clears the typed text and accepts answers again. */
  reset(): void;
  /** Continues with an answer that was typed before. For devices that can fill several fields. */
  edit?(typed: string): void;
  /** Shows a note above the device about what is asked for now. */
  note?(text: string): void;
  /**
   * Shows something between the answer and the next question, such as a bonus question. `next()` continues,
   * `next(false)` also costs a heart, and `lose()` ends the round.
   */
  afterCheck?(right: boolean, next: (right?: boolean) => void, lose: () => void): void;
  /** Stops the device's clocks while the phone is put away. */
  pause?(isPaused: boolean): void;
  /** Stops all timers, because the round is over or was left. */
  stop?(): void;
}

/** The parts of a round that an answer device can use. */
export interface DeviceHost {
  readonly params: Readonly<GameParams>;
  /** `undefined` until they are loaded. */
  readonly questions?: readonly RoundQuestion[];
  /**
   * Reports the answer to a bonus question immediately, before its result has been shown and `next` is called. After
   * the last question this decides the round.
   */
  settle(isRight: boolean): void;
}

/** Differences between a page's rounds and the usual ones. */
export interface PageProfile {
  /** Name of the game in the results. */
  name?: string;
  /** Creates the answer device. Default: the keypad. `answer` takes the pupil's choice. */
  device?: (answer: (typed: string) => void, round: DeviceHost) => AnswerDevice;
  /** Background behind the questions. Default: the quiet night. */
  ground?: Picture;
  /** Starts without the countdown 3, 2, 1. */
  noCountdown?: boolean;
  /** Returns whether a completed round is won. Default: always, except that a test must be passed. */
  isWon?: (result: { qright: number; qwrong: number }, params: Readonly<GameParams>) => boolean;
  /** Returns the record that the server stores. Default: the whole record. */
  keep?: (record: ResultParams) => RoundRecord;
  /** True if the round's answers count, but it brings no stars. */
  isPart?: boolean;
  /** Returns the request to the question service. Default: `buildRequest`. */
  request?: (params: Readonly<GameParams>) => QuestionRequest;
  /** Modes that only this page has, by their names in the settings' `mode`. */
  modes?: Readonly<Record<string, ModeKind>>;
  /**
   * Time limit in seconds. It makes the round a test, which is marked silently and shows the next question immediately.
   */
  limitUsetime?: number;
  /** Differences of the next round with new questions. Default: the same ones. */
  next?: PageProfile;
  /** Returns the contents of the result sheet. Default: `summaryOf`. */
  summary?: (round: FinishedRound) => Summary;
  /** Shows the result in place of the result sheet. */
  showResult?: (round: FinishedRound) => void;
}

export interface RoundOptions {
  /** Settings of the round, which plays with a copy. */
  params: GameParams;
  /** Screen that starts the round. It is removed from the stage, and comes back unchanged when the pupil leaves. */
  home?: View;
  /** The screen's own questions, used instead of new ones. They are asked again when the pupil plays again. */
  questions?: readonly RoundQuestion[];
  /** Questions answered wrong before, which only this round repeats. */
  redo?: readonly RoundQuestion[];
  /** Whether unfinished tables are stored, so that the screen can continue them after the app was closed. */
  keepsTables?: boolean;
  /** The stored tables to continue. */
  begun?: BegunTables;
  /** Request for new questions, if the settings alone don't determine it. */
  request?: QuestionRequest;
  profile?: PageProfile;
}

/** The parts of a round, or of any other screen with questions, that a mode can use. */
export interface ModeHost {
  readonly params: Readonly<GameParams>;
  readonly board: QuestionBoard;
  /**
   * Lets the pupil answer, because the question was presented. `prompt` asks for the answer if the question is no
   * longer visible. With `again`, the pupil can have it presented once more.
   */
  ask(prompt?: string, again?: () => void): void;
  /** Shows that something is still loading. Without a text, hides that message. */
  wait(text?: string): void;
  /** Continues with an answer that was typed before. */
  edit(typed: string): void;
  /** Shows a note above the keypad about what is asked for now. */
  note?(text: string): void;
}

/**
 * A way to present questions. Each round creates its own. Nodes that a mode adds to the board are destroyed with the
 * board.
 */
export interface Mode {
  /** True if the mode's questions leave room for the progress. */
  readonly isSmall?: boolean;
  /** True if the question itself shows its mistakes, so that it stays visible for a while. */
  readonly marksItself?: boolean;
  /**
   * Loads what the questions need, and resolves when the first can be shown. Throws an error whose message is shown to
   * the pupil.
   */
  prepare?(questions: readonly RoundQuestion[]): Promise<void>;
  /** Presents questions that are answered together, then calls `ask()`. `number` counts from 1. */
  present(questions: readonly RoundQuestion[], number: number): void;
  /** Called with the typed text at every key. Questions with answer fields show it there. */
  type?(typed: string): void;
  /** Contents of the answer fields. `fill` restores them. */
  readonly cells?: TypedCells;
  fill?(cells: TypedCells): void;
  /** Activates the next answer field, or the previous one with -1. */
  selectNext?(step: number): void;
  /**
   * Marks the typed answer. Returns `undefined` while the question isn't complete, or a list if each question of a
   * group has its own mark. Default: compares with the question's answer.
   */
  check?(typed: string): Judgement | readonly Judgement[] | undefined;
  /** Removes the question. */
  clear?(): void;
  /** Called when the round is over or was left. */
  stop?(): void;
}

export interface ModeKind {
  Mode: new (host: ModeHost) => Mode;
  /**
   * True if rounds other than races and tests start without a countdown, because the pupil misses nothing by looking
   * away.
   */
  startsAtOnce?: boolean;
  /** Whether the question's number is shown before it. Default: not in races and tests. */
  showsNumber?: boolean;
  /** Number of questions that are answered together. */
  group?: number;
  /** True if a note is shown above the keypad. */
  hasNote?: boolean;
}
