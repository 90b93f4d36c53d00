import type { ContestStep, RoundPart } from '../../protocol/contest/events';
import { asksPairs, classKindOf } from '../../protocol/contest/kinds';
import { comparedAs } from '../../protocol/kinds';
import { isRight } from '../../protocol/marking';
import { pointsFor } from '../../protocol/contest/points';
import { isClocked, LEAD_IN, stepLead, stepPause, stepsOf, type StepPlan } from '../../protocol/contest/schedule';
import type { RoundSlots } from '../../protocol/contest/slots';
import type { Question } from '../../protocol/records';
import type { Game, Move, News } from './game';
import type { Player, SavedAnswer } from './round';

/** Milliseconds after a step's end for which answers still count, because clocks differ a little. */
const GRACE = 1000;
/** The room stops waiting for a player who has missed this many questions in a row. */
const ASLEEP = 2;

interface Step extends StepPlan {
  from: number;
  until: number;
}

interface Plan {
  starttime: number;
  parts: readonly RoundPart[];
  questions: readonly Question[];
}

/** The class page's contests. Everybody answers part after part, or question after question, together. */
export class Steps implements Game {
  private readonly steps: readonly Step[];
  private now = 0;
  private told = -1;
  /** True when everybody has finished the open step. */
  private isClosed = false;
  /** Ids of players who have answered the open question. */
  private readonly answered = new Set<number>();
  /** Number of questions in a row that each player has missed. */
  private readonly missed = new Map<number, number>();
  private readonly heights: [number, number] = [0, 0];
  /** Heights that the towers gain when the open question ends. */
  private readonly floors: [number, number] = [0, 0];

  constructor(
    private readonly players: ReadonlyMap<number, Player>,
    private readonly slots: RoundSlots,
    private readonly plan: Plan,
  ) {
    this.steps = stepsOf(plan.parts, slots.templates).map((step) => ({
      ...step,
      from: Infinity,
      until: Infinity,
    }));
    // The first step begins after the countdown.
    this.openStep(plan.starttime + LEAD_IN);
  }

  private get step(): Step | undefined {
    return this.steps[this.now];
  }

  private openStep(from: number): void {
    this.isClosed = false;
    if (!this.step) return;
    this.step.from = from;
    this.step.until = from + this.step.length;
  }

  private kindOf = (slot: number) => this.slots.templates[slot]?.group ?? '';
  private stepOf = (slot: number) => this.steps.find(({ first, end }) => slot >= first && slot < end);

  isOpen(_player: Player, slot: number, at: number): boolean {
    const step = this.stepOf(slot);
    if (!step || at < step.from) return false;
    // Phones don't know when all others are done, so they show the question until the next step comes.
    const shown = Math.min(step.from + step.length, step.until + stepPause(this.kindOf(slot)));
    return at <= shown + GRACE;
  }

  endsAt(slot: number, at: number): boolean {
    const step = this.stepOf(slot);
    return !!step && at === step.from + step.length;
  }

  judge(player: Player, slot: number, ua: string): { right: boolean; score: number } {
    const right = isRight(this.plan.questions[slot]!.a, ua, comparedAs(this.kindOf(slot)));
    return { right, score: right ? this.worth(player, slot) : 0 };
  }

  worth(player: Player, slot: number): number {
    return this.isOne(slot) ? this.pointsOf(player, slot) : 0;
  }

  private pointsOf({ slots }: Player, slot: number): number {
    const { first, end, lifes } = this.stepOf(slot)!;
    let wrong = 0;
    for (let i = first; i < end; i++) if (slots.get(i) === 'F' && this.isOne(i)) wrong++;
    return pointsFor(this.slots.templates[slot]!, lifes > 0 && wrong >= lifes);
  }

  /**
   * Returns whether this slot counts as an answer. A table counts once, at its first column, and a pair of friends
   * once, at its second sum.
   */
  isOne(slot: number): boolean {
    return this.slots.isOne(slot) && (classKindOf(this.kindOf(slot))?.asks !== 'friends' || slot % 2 === 1);
  }

  /** Answers that a player can give per second. Pairs are found faster than sums are solved. */
  get pace(): number {
    return asksPairs(this.kindOf(0)) ? 2 : 1;
  }

  turn(player: Player): { slot: number; since: number } | undefined {
    const { step } = this;
    if (!step || step.from === Infinity) return undefined;
    for (let slot = step.first; slot < step.end; slot++)
      if (!player.slots.has(slot)) return { slot, since: Math.max(step.from, player.lastModifyTime) };
    return undefined;
  }

  note({ id }: Player, { slot, r, ua }: SavedAnswer): void {
    if (ua) this.answered.add(id);
    if (r === 'T' && classKindOf(this.kindOf(slot))?.builds) {
      const { group } = this.players.get(id)!;
      // Both teams are divided by the size of the larger one. The higher tower then has more points, whoever came late.
      const seated = [...this.players.values()].filter(({ isSeated }) => isSeated);
      const sizes = [1, 2].map((team) => seated.filter((player) => player.group === team).length);
      if (group === 1 || group === 2) this.floors[group - 1]! += 1 / Math.max(...sizes);
    }
  }

  move({ kind }: Move, at: number): void {
    const { step } = this;
    if (kind !== 'done' || !step) return;
    this.isClosed = true;
    step.until = Math.min(step.until, at);
  }

  next(): { t: number; run: () => void } | undefined {
    const { step } = this;
    if (!step || step.until === Infinity) return undefined;
    const t = step.until + stepPause(this.kindOf(step.first));
    const run = () => {
      if (isClocked(this.kindOf(step.first)))
        for (const id of this.players.keys())
          this.missed.set(id, this.answered.has(id) ? 0 : (this.missed.get(id) ?? 0) + 1);
      this.answered.clear();
      this.now++;
      for (const i of [0, 1] as const) {
        this.heights[i] += this.floors[i];
        this.floors[i] = 0;
      }
      this.openStep(t + stepLead(this.kindOf(this.step?.first ?? 0)));
    };
    return { t, run };
  }

  isOver = (): boolean => !this.step;

  news(full: boolean): News[] {
    if (!full && this.told === this.now) return [];
    if (!full) this.told = this.now;
    const last = this.steps.at(-1)!;
    const { first: slot, from, until } = this.step ?? { first: last.end, from: last.until, until: last.until };
    const { builds } = classKindOf(this.kindOf(0)) ?? {};
    const data: ContestStep = { slot, from, until, ...(builds && { heights: [...this.heights] }) };
    return [{ event: 'SERVER_STEP', data }];
  }

  /**
   * Ends the step when nobody who still takes part has anything left to do. Players who have missed several questions
   * aren't waited for.
   */
  replace(awayFor: (id: number) => number): Move[] {
    const { step } = this;
    if (!step || this.isClosed || classKindOf(this.kindOf(step.first))?.pace === 'clock') return [];
    const there = [...this.players.values()].filter(({ id, robot }) => !robot && awayFor(id) === 0);
    const awake = there.filter(({ id }) => (this.missed.get(id) ?? 0) < ASLEEP);
    const isDone = ({ slots }: Player) => {
      for (let slot = step.first; slot < step.end; slot++) if (!slots.has(slot)) return false;
      return true;
    };
    return awake.length && awake.every(isDone) ? [{ userId: awake[0]!.id, kind: 'done', data: {} }] : [];
  }
}
