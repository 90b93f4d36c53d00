/** Number of cards with a picture, a sound and a word. */
export interface Counts {
  nfigure?: number;
  nsound?: number;
  nword?: number;
}

export const LEVELS = 10;

const table = (rows: readonly (readonly [nfigure: number, nsound: number, nword: number])[]): Counts[] =>
  rows.map(([nfigure, nsound, nword]) => ({ nfigure, nsound, nword }));

const counts = {
  mfigure: table([4, 6, 8, 10, 12, 14, 16, 18, 20, 24].map((n) => [n, 0, 0] as const)),
  msound: table([
    [2, 2, 0],
    [4, 2, 0],
    [3, 3, 0],
    [5, 3, 0],
    [4, 4, 0],
    [6, 6, 0],
    [7, 7, 0],
    [8, 8, 0],
    [9, 9, 0],
    [10, 10, 0],
  ]),
  mword: table([2, 3, 4, 5, 6, 7, 8, 9, 10, 12].map((n) => [n, 0, n] as const)),
  mmix: table([
    [2, 1, 1],
    [2, 2, 2],
    [4, 2, 2],
    [2, 3, 3],
    [4, 3, 3],
    [4, 4, 4],
    [6, 4, 4],
    [6, 5, 5],
    [6, 6, 6],
    [8, 7, 7],
  ]),
} as const;

export type CardMode = keyof typeof counts;

export const countsOf = (mode: string, level: number): Counts =>
  counts[mode as CardMode]?.[level - 1] ?? counts.mfigure[level - 1] ?? counts.mfigure[0]!;

/** Returns the time limit in milliseconds. It grows by 5 seconds per level, from the sixth level on by 10. */
export const limitOf = (level: number): number => (level <= 5 ? 25 + 5 * level : 10 + 10 * level) * 1000;
