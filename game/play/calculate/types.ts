import type { Node, View } from '../../../engine';
import type { Flag, Question } from '../../../protocol/records';
import type { ResultRecord } from '../../../protocol/outbox';
import type { Judgement } from '../../question';
import type { GameParams } from './params';

/** A question of a round. Of questions that are answered together only the first has `u`, `r` and `tb`. */
export interface RoundQuestion extends Question {
  /** It can be shown: its first sound has come. */
  prepare?: boolean;
  /** Sounds of a spoken question, in order. */
  urls?: string[];
  /** Answered as a table: `u` is JSON text of its answer cells. */
  tb?: 'table';
}

/** What the server keeps of a round; sent in this order. */
export interface RoundRecord extends ResultRecord {
  gameName: string;
  gameVersion: string;
  gameParams: string;
  qfrom: string;
  type: string;
  mode: string;
  /** Whole milliseconds. */
  usetime: number;
  /** In table mode tables, not questions. */
  qright: number;
  qwrong: number;
  qtotal: number;
  score: number;
  qparamsJson: string;
  /** JSON text: `t a q u r` of every question. */
  questionsJson: string;
  isSuccess: Flag;
  timestamp: number;
  dataFrom: string;
  fun: 'formula' | 'custom';
  resultJson: string;
  templateJson: string;
}

/** A round that is over, as the result screen gets it. That screen takes itself off the stage before it goes on. */
export interface FinishedRound {
  record: RoundRecord;
  questions: readonly RoundQuestion[];
  /** The settings that it was played with. */
  params: Readonly<GameParams>;
  /** A new round with the page's present settings. */
  replay(): void;
  /** Plays exactly these questions; their old answers are forgotten on copies. */
  redo(questions: readonly RoundQuestion[]): void;
  /** Back to the screen that started the round. */
  leave(): void;
}

/** What the answer is typed or picked with. It lies over the player. */
export interface AnswerDevice {
  readonly node: Node;
  /** Room that it takes at the right of the player; layouts of questions that stay keep clear of it. */
  readonly room: number;
  /** The pupil may answer. */
  show(question: RoundQuestion): void;
  hide(): void;
  /** Forgets what was typed and takes answers again. */
  reset(): void;
  /** Goes on with an answer that was typed before; for devices that can fill several places. */
  edit?(typed: string): void;
  /**
   * Something between the answer and the next question (a bonus question). `next` goes on; a wrong bonus costs a heart.
   */
  afterCheck?(right: boolean, next: (right?: boolean) => void): void;
  /** Each second of a race; false ends the round. */
  tick?(): boolean;
  /** The round is over or left: nothing may tick any more. */
  stop?(): void;
}

/** How a page's rounds differ. */
export interface PageProfile {
  /** Name of the game in the results. */
  name: string;
  /** Default: the keypad. `answer` takes what the pupil chose. */
  device?: (answer: (typed: string) => void) => AnswerDevice;
  /** Starts without 3, 2, 1. */
  noCountdown?: boolean;
  /** Shown in place of the result sheet. */
  showResult?: (round: FinishedRound) => void;
}

export interface RoundOptions {
  /** The screen that starts the round. It leaves the stage, and comes back as it was when the pupil leaves. */
  home?: View;
  /** Plays exactly these questions instead of asking for new ones. */
  questions?: readonly RoundQuestion[];
  profile?: PageProfile;
}

/**
 * One way to present questions. Made once a round with the player (`new TableMode(player)`); its timers and tweens
 * belong to the player or to nodes in `player.scene`, so they end with the round.
 */
export interface Mode {
  /** Gets what the questions need; resolves when the first can be shown, and throws what the pupil should be told. */
  prepare?(): Promise<void>;
  /** Shows the question at `player.qIndex`, and ends with `player.ask()`. */
  present(): void;
  /** Judges what was typed; nothing when the question isn't complete yet. Default: by the question's answer. */
  check?(typed: string): Judgement | undefined;
  /** The answer was given: the question goes. */
  clear?(): void;
  /** The round is over or left. */
  stop?(): void;
}
