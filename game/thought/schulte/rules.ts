import { shuffle } from '../../../engine';

/** What is looked for, whether it counts, and in which order. */
export interface Drill {
  type: 'number' | 'letter';
  mode: 'practice' | 'test';
  order: 'asc' | 'desc';
}

/** Under which the drill's results are kept. */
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
/** Seconds for a test from small to large, by level. Backwards is harder; practice may take its time. */
const limits_number = [6, 14, 26, 45, 75, 120, 180, 260];
const slower = { test: { asc: 1, desc: 1.2 }, practice: { asc: 1.5, desc: 1.8 } };
const limits_letter = { practice: { asc: 70, desc: 110 }, test: { asc: 45, desc: 75 } };

export const levels = limits_number.length;

/** How many cells a table has, and the milliseconds to pass. */
export function set_params({ type, mode, order }: Drill, levelId: number): { grid: number; limit: number } {
  if (type === 'letter') return { grid: LETTERS, limit: limits_letter[mode][order] * 1000 };
  const seconds = Math.round(limits_number[levelId - 1]! * slower[mode][order]);
  return { grid: (levelId + 1) ** 2, limit: seconds * 1000 };
}

let last = '';

/** A table as it lies there, and how far the pupil has come. */
export class Table {
  /** In the order in which they are to be found. */
  readonly signs: readonly string[];
  /** Row by row. */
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

  /** Whether this one was next. Those that were found already count as nothing. */
  tap(sign: string): boolean | undefined {
    if (this.signs.indexOf(sign) < this.found) return undefined;
    const isRight = sign === this.next;
    if (isRight) this.found++;
    else this.wrong++;
    return isRight;
  }
}
