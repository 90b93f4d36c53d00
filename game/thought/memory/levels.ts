export interface Grid {
  rows: number;
  columns: number;
  /** Seconds to look at the animals before the doors close. */
  look: number;
}

const grids: readonly (readonly [rows: number, columns: number, look: number])[] = [
  [2, 2, 4],
  [2, 3, 6],
  [2, 4, 7],
  [3, 3, 8],
  [2, 5, 9],
  [3, 4, 10],
  [3, 5, 13],
  [3, 6, 15],
  [4, 5, 16],
  [4, 6, 19],
];

export const LEVELS = grids.length;

export function gridOf(level: number): Grid {
  const [rows, columns, look] = grids[Math.min(LEVELS, Math.max(1, level)) - 1]!;
  return { rows, columns, look };
}

/** Practice without an end, a challenge against the clock, or single levels. */
export type Kind = 'practice' | 'challenge' | 'level';

/** Number of questions in a round, and number of mistakes that end it. */
export const rulesOf: Record<Kind, { questions: number; hearts?: number }> = {
  practice: { questions: 10 },
  challenge: { questions: 3, hearts: 2 },
  level: { questions: 5, hearts: 3 },
};

export const kindOf = (mode: string): Kind => (mode === 'practice' || mode === 'challenge' ? mode : 'level');
