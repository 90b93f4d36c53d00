export interface Board {
  rows: number;
  columns: number;
  /** Number of different pictures. With fewer pictures, more pairs can be found at the same time. */
  kinds: number;
}

const boards: readonly (readonly [rows: number, columns: number, kinds: number])[] = [
  [3, 4, 3],
  [4, 4, 4],
  [4, 5, 5],
  [4, 6, 7],
  [4, 7, 9],
  [5, 8, 12],
  [6, 8, 15],
  [6, 9, 17],
  [6, 10, 19],
  [7, 10, 22],
];

export const LEVELS = boards.length;

export function boardOf(level: number): Board {
  const [rows, columns, kinds] = boards[level - 1] ?? boards[0]!;
  return { rows, columns, kinds };
}

export const pairsOf = ({ rows, columns }: Board): number => (rows * columns) / 2;

/** Returns the time limit in milliseconds. */
export const limitOf = (level: number): number => (30 + 5 * pairsOf(boardOf(level))) * 1000;
