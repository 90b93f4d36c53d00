import type { Shuffling } from '../../play/boxes/field';

/** Columns, rows, steps, milliseconds for 400 pixels, and pairs that swap at the same time. */
type Row = readonly [xrepeat: number, yrepeat: number, steps: number, mills: number, lines: number];

const rows = {
  diff1: [
    [4, 1, 10, 500, 1],
    [4, 1, 15, 350, 1],
    [4, 1, 15, 200, 1],
    [4, 1, 15, 400, 1],
    [5, 1, 15, 400, 1],
    [5, 1, 20, 350, 1],
    [3, 2, 20, 450, 1],
    [3, 2, 20, 400, 1],
    [3, 2, 20, 380, 1],
    [3, 2, 20, 360, 1],
    [3, 3, 20, 500, 2],
    [3, 3, 20, 450, 2],
    [3, 3, 20, 400, 2],
    [3, 3, 25, 390, 2],
    [3, 3, 25, 380, 2],
    [3, 3, 25, 370, 2],
    [4, 3, 25, 400, 2],
    [4, 3, 25, 380, 2],
    [4, 3, 30, 360, 2],
    [4, 3, 30, 340, 2],
    [4, 4, 40, 350, 3],
    [4, 4, 40, 300, 3],
    [4, 4, 50, 300, 3],
  ],
  diff2: [
    [3, 3, 10, 500, 2],
    [3, 3, 10, 350, 2],
    [3, 3, 15, 200, 2],
    [5, 1, 15, 200, 1],
    [5, 1, 20, 200, 1],
    [3, 2, 20, 300, 1],
    [3, 2, 20, 250, 1],
    [3, 2, 15, 350, 2],
    [3, 3, 15, 300, 2],
    [3, 3, 15, 275, 2],
    [3, 3, 20, 275, 2],
    [3, 3, 20, 250, 2],
    [4, 3, 20, 250, 2],
    [4, 3, 20, 225, 2],
    [4, 3, 25, 250, 3],
    [4, 3, 25, 225, 3],
    [4, 4, 20, 225, 3],
    [4, 4, 20, 200, 3],
    [4, 4, 30, 200, 3],
    [4, 4, 30, 200, 4],
    [5, 4, 40, 200, 4],
    [5, 4, 40, 180, 4],
    [5, 4, 50, 165, 4],
    [5, 4, 50, 150, 4],
  ],
  diff3: [
    [4, 3, 10, 500, 3],
    [4, 3, 15, 350, 3],
    [4, 3, 20, 200, 3],
    [5, 1, 20, 175, 1],
    [5, 1, 20, 150, 1],
    [3, 2, 15, 200, 1],
    [3, 2, 20, 175, 1],
    [3, 2, 20, 275, 2],
    [3, 3, 20, 250, 2],
    [3, 3, 20, 225, 2],
    [3, 3, 20, 200, 2],
    [3, 3, 20, 175, 2],
    [4, 3, 20, 225, 3],
    [4, 3, 20, 200, 3],
    [4, 3, 30, 200, 3],
    [4, 3, 30, 175, 3],
    [4, 4, 30, 175, 3],
    [4, 4, 30, 150, 3],
    [4, 4, 30, 175, 4],
    [4, 4, 30, 150, 4],
    [5, 4, 40, 175, 4],
    [5, 4, 40, 150, 4],
    [5, 4, 50, 125, 4],
    [5, 4, 50, 100, 4],
  ],
} as const satisfies Record<string, readonly Row[]>;

const level = ([xrepeat, yrepeat, steps, mills, lines]: Row): Shuffling => ({
  columns: xrepeat,
  rows: yrepeat,
  steps,
  mills,
  lines,
});

export type Table = keyof typeof rows;
export const tables: Readonly<Record<Table, readonly Shuffling[]>> = {
  diff1: rows.diff1.map(level),
  diff2: rows.diff2.map(level),
  diff3: rows.diff3.map(level),
};
export const LEVELS = 24;

/** Returns a level. If the table has no such level, its last one is used. */
export const levelOf = (table: Table, id: number): Shuffling => tables[table][id - 1] ?? tables[table].at(-1)!;
