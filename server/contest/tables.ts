import { pointsFor } from '../../protocol/contest/points';
import type { RoundSlots } from '../../protocol/contest/slots';
import type { Question } from '../../protocol/records';
import { tableMarks, tableSums } from '../../protocol/sums';

/** Marks the tables of a round. The first column's slot gets the points of the whole table. */
export class Tables {
  constructor(
    private readonly slots: RoundSlots,
    private readonly questions: readonly Question[],
  ) {}

  private columnsAt = (first: number): string[][] =>
    this.questions.slice(first, first + this.slots.spans[first]!).map(({ q }) => q.split(','));

  /** Marks a column's answer, which contains the whole table. The first column gets the points for all right cells. */
  judge(slot: number, ua: string): { right: boolean; score: number } {
    const { slots } = this;
    const first = slots.firstOf(slot);
    const marks = tableMarks(this.columnsAt(first), ua);
    const cells = slot === first ? marks.filter(Boolean).length : 0;
    return { right: marks.every(Boolean), score: cells * pointsFor(slots.templates[slot]!) };
  }

  /** Returns the points for a robot's right column. All columns together earn as much as all cells. */
  worth(slot: number): number {
    const { slots } = this;
    const first = slots.firstOf(slot);
    const cells = tableSums(this.columnsAt(first)).size;
    return Math.ceil((cells - (slot - first)) / slots.spans[first]!) * pointsFor(slots.templates[slot]!);
  }
}
