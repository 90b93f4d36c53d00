import { clock, stage, View, type Box } from '../../engine';
import type { ContestStep, ContestTemplate, RoundPlan, StudentRankRow } from '../../protocol/contest/events';
import { isClocked, slotsOf } from '../../protocol/contest/schedule';
import type { Question } from '../../protocol/records';
import { $_RANK } from '../play/contest/records';
import { giveAnswer, markOf, type Mark } from '../play/contest/slots';
import { writeCalculation } from '../question';
import { lastGiven } from './heads';
import type { Landing } from './props';

/** Where a game may draw: below the players, above the screen's edge. */
export const TOP = 170;
/** Milliseconds: nobody wins by tapping whatever comes next. */
export const BLIND = 6000;

/**
 * A way to play the class's questions. The page opens a step (a part, or a single question) and closes it again; in
 * between the game asks its slots at its own pace. Emits 'answer' (slot, isRight) after each answer, and 'done' when all
 * slots of the step are answered.
 */
export abstract class ClassGame extends View {
  readonly questions: readonly Question[];
  readonly templates: readonly ContestTemplate[];
  /** What was answered, by slot. Those that only the server knows of are "given". */
  readonly marks: Map<number, Mark> = new Map();
  private since = 0;

  constructor({ parts, templates, questions }: RoundPlan) {
    super();
    this.questions = questions;
    this.templates = slotsOf(parts, templates);
    this.set({ name: 'game', left: 0, right: 0, top: 0, bottom: 0, mouseThrough: true });
  }

  /** These slots can be answered now; some of them may have been, before a reload. */
  abstract open(first: number, end: number, lifes: number): void;
  /** No more answers: another step comes, or the round is over. */
  abstract close(): void;
  /** The step's time has run out. */
  timeUp(): void {
    this.close();
  }

  /** Milliseconds that the game needs at the end of a round, before the result covers it. */
  readonly farewell?: number;

  /** Where the mascot waits with who is done: beside what the scene still shows. */
  readonly waitsAt: { centerX?: number; right?: number; y?: number } = { centerX: 0 };

  /** Its keys, while there are some. */
  get keyboardNode(): Box | undefined {
    return undefined;
  }

  /** Where thrown things land. */
  get landing(): Landing {
    const [x, width] = [60, stage.width - 120];
    const spots = [0.14, 0.27, 0.4, 0.53].map((part) => ({ x: x + width * part, y: TOP + 336 }));
    return { spots, vase: { x: x + width * 0.07, y: TOP + 620 } };
  }

  /** What can be thrown lies in the middle below this line; without one, at the lower edge. */
  readonly propsAt?: number;
  /** Above it the ranking may lie over the scene; below it children answer. */
  readonly answersFrom: number = stage.height - 40;

  /** What lies above question and scores, to say that there is no line; else the lower left corner is free. */
  get lineTipPlace(): { middle: number; foot: number } | undefined {
    return undefined;
  }

  /** On a teacher's page its scene leaves the left edge to the ranking. */
  get leavesRoom(): boolean {
    return false;
  }

  /** What the room says of each step, before it opens: the towers' heights. */
  tell(_step: ContestStep): void {}

  /** So much of its left side lies under the ranking, on a teacher's page. */
  covered = 0;

  cover(covered: number): void {
    if (covered === this.covered) return;
    this.covered = covered;
    this.emit('resize');
  }

  /** What a child is at, for a teacher who looks on. */
  slotOf({ lastU }: StudentRankRow): number {
    const open = $_RANK.step?.slot ?? 0;
    const next = isClocked(this.templates[0]?.group) ? open : (lastGiven(lastU)?.qi ?? -1) + 1;
    return Math.min(Math.max(open, next), this.questions.length - 1);
  }

  wordsOf(slot: number): string {
    const question = this.questions[slot];
    return question ? writeCalculation(question) : '';
  }

  /** The first open slot of a range; -1: none. */
  next(first: number, end: number): number {
    for (let slot = first; slot < end; slot++) if (!this.marks.has(slot)) return slot;
    return -1;
  }

  markOf(slot: number, ua: string): Mark {
    return markOf(this.questions[slot], ua, this.templates[slot]);
  }

  /** Mistakes from one slot up to another. */
  mistakes(first: number, end: number): number {
    let count = 0;
    for (let slot = first; slot < end; slot++) if (this.marks.get(slot) === 'wrong') count++;
    return count;
  }

  private hasMissed = false;

  /** A mistake after a mistake: whoever only tries waits for `BLIND` then. */
  protected isBlind(isRight: boolean): boolean {
    const isAgain = !isRight && this.hasMissed;
    this.hasMissed = !isRight;
    return isAgain;
  }

  /** A question comes into view: its time counts from now. */
  protected asks(): void {
    this.since = clock.now();
  }

  /** Keeps an answer and sends it; tells whether it is right. */
  protected confirmResult(slot: number, ua: string): boolean {
    const mark = this.markOf(slot, ua);
    const right = mark === 'right';
    if (this.marks.has(slot)) return right;
    this.marks.set(slot, mark);
    giveAnswer(slot, ua, Math.round(clock.now() - this.since));
    this.emit('answer', slot, right);
    return right;
  }
}
