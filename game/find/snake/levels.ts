export interface Level {
  columns: number;
  rows: number;
  /** Number of cookies on the way. */
  cookies: number;
  min: number;
  max: number;
  hasMinus: boolean;
  /** Milliseconds per cookie. */
  pace: number;
}

const level = (
  [columns, rows]: readonly [number, number],
  cookies: number,
  [min, max]: readonly [number, number],
  pace: number,
  hasMinus = true,
): Level => ({ columns, rows, cookies, min, max, pace, hasMinus });

/** The levels. From each to the next, only one thing gets harder: the way, the numbers or the speed. */
export const levels = {
  basic: [
    level([3, 3], 3, [1, 5], 1600, false),
    level([4, 3], 4, [1, 5], 1600, false),
    level([4, 3], 4, [1, 9], 1600, false),
    level([4, 3], 4, [1, 9], 1600),
    level([4, 3], 5, [1, 9], 1600),
    level([5, 3], 6, [1, 9], 1600),
    level([5, 3], 6, [1, 9], 1200),
    level([5, 4], 8, [1, 9], 1200),
    level([5, 4], 8, [1, 9], 900),
    level([6, 4], 10, [1, 9], 900),
  ],
  mixed: [
    level([3, 3], 3, [1, 9], 1600),
    level([4, 3], 4, [1, 9], 1600),
    level([4, 3], 4, [1, 20], 1600),
    level([4, 3], 5, [1, 20], 1600),
    level([4, 3], 5, [10, 50], 1600),
    level([5, 3], 6, [10, 50], 1600),
    level([5, 3], 6, [10, 99], 1600),
    level([5, 4], 8, [10, 99], 1600),
    level([5, 4], 8, [10, 99], 1300),
    level([6, 4], 10, [10, 99], 1300),
  ],
} satisfies Record<string, readonly Level[]>;

export type SnakeMode = keyof typeof levels;

/** Number of right answers that win a round. */
export const GOAL = 5;
/** Milliseconds to choose an answer. */
export const CHOICE = 15_000;
