import { clock, stage, View, type Box } from '../../engine';
import type { ContestStep, ContestTemplate, RoundPlan, StudentRankRow } from '../../protocol/contest/events';
import { isClocked, slotsOf } from '../../protocol/contest/schedule';
import type { Question } from '../../protocol/records';
import { corrections } from '../abacus/corrections';
import { $_RANK, lastGiven } from '../play/contest/records';
import { giveAnswer, markOf, type Mark } from '../play/contest/slots';
import { writeCalculation } from '../question';
import type { Landing } from './props';

/** Upper edge in px of the part of the screen that a game may use. The players are above it. */
export const TOP = 170;
/** Milliseconds without a question after two mistakes in a row, so that nobody wins by tapping at random. */
export const BLIND = 6000;

/**
 * A game that asks the class's questions. The page opens a step (a part, or a single question) and closes it again. In
 * between, the game asks the step's slots at its own pace. Emits 'answer' (slot, isRight) after each answer, and 'done'
 * when all slots of the step are answered.
 */
export abstract class ClassGame extends View {
  readonly questions: readonly Question[];
  readonly templates: readonly ContestTemplate[];
  /** Marks of the answers by slot. "given" if only the server has the answer. */
  readonly marks: Map<number, Mark> = new Map();
  private since = 0;

  constructor({ parts, templates, questions }: RoundPlan) {
    super();
    this.questions = questions;
    this.templates = slotsOf(parts, templates);
    this.set({ name: 'game', left: 0, right: 0, top: 0, bottom: 0, mouseThrough: true });
  }

  /** Server time at which the current step ends. */
  until = Infinity;

  /** Opens these slots for answers. Some may have been answered before a reload. */
  abstract open(first: number, end: number, lifes: number): void;
  /** Called instead of `open` if the player had already answered this single question before a reload. */
  reopen(_slot: number): void {}
  /** Accepts no more answers, because another step comes or the round is over. */
  abstract close(): void;
  /** Called when the step's time has run out. */
  timeUp(): void {
    this.close();
  }

  /** Milliseconds that the game needs at the end of a round, before the result covers it. */
  readonly farewell?: number;

  /** Where the mascot waits with players who have finished. It leaves visible what the scene still shows. */
  readonly waitsAt: { centerX?: number; right?: number; y?: number } = { centerX: 0 };

  /** The game's keys, while there are any. */
  get keyboardNode(): Box | undefined {
    return undefined;
  }

  /** Where thrown things land. */
  get landing(): Landing {
    const { width, height } = stage;
    const board = { x: 0, y: TOP, width, height: height - TOP };
    return { board, vase: { x: 60 + (width - 120) * 0.07, y: TOP + 620 } };
  }

  /** y of the props in the middle of the screen. Without it they are at the lower edge. */
  readonly propsAt?: number;
  /** y below which children answer. The ranking may cover the scene above it. */
  readonly answersFrom: number = stage.height - 40;

  /**
   * Place for the tip about a lost connection, above question and scores. By default the tip is in the lower left
   * corner.
   */
  get lineTipPlace(): { middle: number; foot: number } | undefined {
    return undefined;
  }

  /** True if the scene leaves the left edge to the ranking, on a teacher's page. */
  get leavesRoom(): boolean {
    return false;
  }

  /** Called before each step opens, with the room's news, such as the heights of the towers. */
  tell(_step: ContestStep): void {}

  /** Px at the left that the ranking covers, on a teacher's page. */
  covered = 0;

  cover(covered: number): void {
    if (covered === this.covered) return;
    this.covered = covered;
    this.emit('resize');
  }

  /** Called when a teacher has tapped a child, or ends that with a second tap. */
  onSelect(): void {}

  /** Returns the slot that a child is answering, for a teacher who watches. */
  slotOf({ lastU }: StudentRankRow): number {
    const open = $_RANK.step?.slot ?? 0;
    const next = isClocked(this.templates[0]?.group) ? open : (lastGiven(lastU)?.qi ?? -1) + 1;
    return Math.min(Math.max(open, next), this.questions.length - 1);
  }

  wordsOf(slot: number): string {
    const question = this.questions[slot];
    return question ? writeCalculation(question) : '';
  }

  /** Returns the first open slot of a range, or -1. */
  next(first: number, end: number): number {
    for (let slot = first; slot < end; slot++) if (!this.marks.has(slot)) return slot;
    return -1;
  }

  markOf(slot: number, ua: string): Mark {
    return markOf(this.questions[slot], ua, this.templates[slot]);
  }

  /** Returns the number of mistakes from the slot `first` up to, but not including, `end`. */
  mistakes(first: number, end: number): number {
    let count = 0;
    for (let slot = first; slot < end; slot++) if (this.marks.get(slot) === 'wrong') count++;
    return count;
  }

  private hasMissed = false;

  /** Returns whether this was a second mistake in a row. Players who only guess then have to wait for `BLIND`. */
  protected isBlind(isRight: boolean): boolean {
    const isAgain = !isRight && this.hasMissed;
    this.hasMissed = !isRight;
    return isAgain;
  }

  /** Called when a question comes into view, because its time counts from then. */
  protected asks(): void {
    this.since = clock.now();
  }

  /** Stores an answer and sends it. Returns whether it is right. */
  protected confirmResult(slot: number, ua: string): boolean {
    const mark = this.markOf(slot, ua);
    const right = mark === 'right';
    if (this.marks.has(slot)) return right;
    this.marks.set(slot, mark);
    corrections.answered(right, this.keyboardNode && this.questions[slot]?.a);
    giveAnswer(slot, ua, Math.round(clock.now() - this.since), this.until);
    this.emit('answer', slot, right);
    return right;
  }
}
