import type { ContestTemplate } from '../../protocol/contest/events';
import { pointsFor } from '../../protocol/contest/points';
import { isTable, spansOf } from '../../protocol/kinds';
import type { Question } from '../../protocol/records';
import { tableMarks, tableSums } from '../../protocol/sums';

/** Marks the tables of a round. Each column of a table has a slot, and the first one counts for the whole table. */
export class Tables {
  private readonly spans: readonly number[];

  constructor(
    private readonly templates: readonly ContestTemplate[],
    private readonly questions: readonly Question[],
  ) {
    this.spans = spansOf(templates.map(({ group }) => group));
  }

  has = (slot: number): boolean => isTable(this.templates[slot]?.group);

  /** Returns whether this slot counts as an answer. Always true outside tables. */
  isOne = (slot: number): boolean => !this.has(slot) || this.spans[slot]! > 0;

  /** Number of answers that the round asks for. */
  get total(): number {
    return this.templates.filter((_, slot) => this.isOne(slot)).length;
  }

  private firstOf(slot: number): number {
    while (!this.spans[slot]) slot--;
    return slot;
  }

  private columnsAt = (first: number): string[][] =>
    this.questions.slice(first, first + this.spans[first]!).map(({ q }) => q.split(','));

  /** Marks a column's answer, which contains the whole table. The first column gets the points for all right cells. */
  judge(slot: number, ua: string): { right: boolean; score: number } {
    const first = this.firstOf(slot);
    const marks = tableMarks(this.columnsAt(first), ua);
    const cells = slot === first ? marks.filter(Boolean).length : 0;
    return { right: marks.every(Boolean), score: cells * pointsFor(this.templates[slot]!) };
  }

  /** Returns the points for a robot's right column. All columns together earn as much as all cells. */
  worth(slot: number): number {
    const first = this.firstOf(slot);
    const cells = tableSums(this.columnsAt(first)).size;
    return Math.ceil((cells - (slot - first)) / this.spans[first]!) * pointsFor(this.templates[slot]!);
  }
}
