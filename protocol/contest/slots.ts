import { isTable, spansOf } from '../kinds';
import type { ContestTemplate } from './events';

/**
 * The slots of a round. Each column of a table has a slot, but the whole table counts as one answer. Phone and server
 * both use this class, because they must end a round after the same number of answers.
 */
export class RoundSlots {
  /** Number of slots that are asked together, by slot. 0 means that the slot belongs to an earlier one. */
  readonly spans: readonly number[];

  constructor(readonly templates: readonly ContestTemplate[]) {
    this.spans = spansOf(templates.map(({ group }) => group));
  }

  isTable = (slot: number): boolean => isTable(this.templates[slot]?.group);

  /** Returns the first slot of the question that this slot belongs to. */
  firstOf(slot: number): number {
    while (slot > 0 && !this.spans[slot]) slot--;
    return slot;
  }

  /** Returns whether this slot counts as an answer. Always true outside tables. */
  isOne = (slot: number): boolean => !this.isTable(slot) || this.spans[slot]! > 0;

  /** Slots that count as an answer. */
  get ones(): number[] {
    return [...this.templates.keys()].filter(this.isOne);
  }

  /** Number of answers that the round asks for. */
  get total(): number {
    return this.ones.length;
  }
}
