import { shuffle } from '../../../engine';

/** An exercise: numbers or letters, practice or test, and the order. */
export interface Drill {
  type: 'number' | 'letter';
  mode: 'practice' | 'test';
  order: 'asc' | 'desc';
}

/** Returns the `mode` under which the exercise's results are stored. */
export const modeOf = ({ type, mode, order }: Drill): string => `${type}_${mode}_${order}`;

export function drillOf(stored: string): Drill {
  const [type, mode, order] = stored.split('_');
  return {
    type: type === 'letter' ? type : 'number',
    mode: mode === 'test' ? mode : 'practice',
    order: order === 'desc' ? order : 'asc',
  };
}

const LETTERS = 26;
/**
 * Seconds to pass a test in ascending order, by level. The factors give more time for descending order and for
 * practice.
 */
const limits_number = [6, 14, 26, 45, 75, 120, 180, 260];
const slower = { test: { asc: 1, desc: 1.2 }, practice: { asc: 1.5, desc: 1.8 } };
const limits_letter = { practice: { asc: 70, desc: 110 }, test: { asc: 45, desc: 75 } };

export const levels = limits_number.length;

/** Returns the number of cells and the milliseconds to pass. */
export function set_params({ type, mode, order }: Drill, levelId: number): { grid: number; limit: number } {
  if (type === 'letter') return { grid: LETTERS, limit: limits_letter[mode][order] * 1000 };
  const seconds = Math.round(limits_number[levelId - 1]! * slower[mode][order]);
  return { grid: (levelId + 1) ** 2, limit: seconds * 1000 };
}

let last = '';

/** The cells of a table, and the pupil's progress. */
export class Table {
  /** The signs in the order in which they must be found. */
  readonly signs: readonly string[];
  /** The signs as they are shown, row by row. */
  readonly cells: readonly string[];
  found = 0;
  wrong = 0;

  constructor({ type, order }: Drill, grid: number) {
    const signs = Array.from({ length: grid }, (_, i) =>
      type === 'letter' ? String.fromCharCode(65 + i) : `${i + 1}`,
    );
    let cells;
    do cells = shuffle([...signs]);
    while (cells.join() === last);
    last = cells.join();
    this.cells = cells;
    this.signs = order === 'asc' ? signs : signs.reverse();
  }

  get next(): string | undefined {
    return this.signs[this.found];
  }

  /** Returns whether the tapped sign was the next one, or `undefined` if it was already found. */
  tap(sign: string): boolean | undefined {
    if (this.signs.indexOf(sign) < this.found) return undefined;
    const isRight = sign === this.next;
    if (isRight) this.found++;
    else this.wrong++;
    return isRight;
  }
}
