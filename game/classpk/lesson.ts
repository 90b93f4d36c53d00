import type { RoundPlan } from '../../protocol/contest/events';
import { isTableRight } from '../../protocol/sums';
import { Slots, type Mark } from '../play/contest/slots';
import { ClassGame, TOP } from './game';

/** Flashed sums, sums to read and tables, on the blackboard. */
export class Lesson extends ClassGame {
  override readonly marks;
  private readonly slots: Slots;
  private first = 0;
  private end = 0;

  constructor(plan: RoundPlan) {
    super(plan);
    this.slots = new Slots(plan);
    this.slots.profile = { ...this.slots.profile, asksNextTable: true };
    this.marks = this.slots.marks;
    this.slots.on('answer', this, (slot: number, isRight: boolean) => this.emit('answer', slot, isRight));
    this.slots.on('next', this, this.goOn);
    this.add(this.slots);
    this.on('resize', this, this.lay);
  }

  private lay(): void {
    this.slots.margins = { left: 50, top: TOP + 24 };
    this.slots.layout();
  }

  open(first: number, end: number): void {
    this.first = first;
    this.end = end;
    this.goOn();
  }

  /** What stands in a table by then brings its points. */
  override timeUp(): void {
    this.slots.template?.handIn();
    this.close();
  }

  close(): void {
    this.slots.stop();
  }

  private goOn(): void {
    const slot = this.slots.open(this.first, this.end - 1);
    if (slot >= 0) return this.slots.go(slot);
    this.slots.stop();
    this.emit('done');
  }

  /** The slots of a table are one question. */
  private firstOf(slot: number): number {
    while (slot > 0 && !this.slots.spans[slot]) slot--;
    return slot;
  }

  override markOf(slot: number, ua: string): Mark {
    const first = this.firstOf(slot);
    if (this.templates[first]?.group !== 'table') return super.markOf(slot, ua);
    const columns = this.questions.slice(first, first + this.slots.spans[first]!).map(({ q }) => q.split(','));
    return isTableRight(columns, ua) ? 'right' : 'wrong';
  }

  override mistakes(first: number, end: number): number {
    const asked = [...this.marks].filter(([slot]) => slot >= first && slot < end && this.firstOf(slot) === slot);
    return asked.filter(([, mark]) => mark === 'wrong').length;
  }

  /** The board's keys, while they are there. */
  override get keyboardNode() {
    return this.slots.template?.keyboardNode;
  }
}
