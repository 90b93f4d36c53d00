/** One level of the shuffled boxes. */
export interface ShuffleLevel {
  /** Boxes in a row, and rows of them. */
  xrepeat: number;
  yrepeat: number;
  /** Swaps that each sequence makes. */
  steps: number;
  /** Milliseconds for 400 pixels of a box's way. */
  mills: number;
  /** Sequences that run side by side. */
  lines: number;
}

/**
 * All five entries are plain numbers, so the compiler accepts a row with two of them swapped. Only
 * the order given here tells them apart.
 */
type Row = [xrepeat: number, yrepeat: number, steps: number, mills: number, lines: number];
/**
 * Gives the entries of a row their names by position. Each call builds a new object, so changing a
 * returned level leaves the table as it was.
 */
const level = ([xrepeat, yrepeat, steps, mills, lines]: Row): ShuffleLevel => ({
  xrepeat,
  yrepeat,
  steps,
  mills,
  lines,
});

/**
 * A row's position is its level number, so inserting or removing one renumbers all levels behind
 * it. The lists differ in length: "diff1" ends at level 23, the others at 24.
 */
const rows: Record<'diff1' | 'diff2' | 'diff3', Row[]> = {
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
};

/** The level with this number (from 1), or nothing behind the last one. */
export const shuffleLevel = (table: keyof typeof rows, levelId: number): ShuffleLevel | undefined => {
  // Level 1 is at index 0. Level 0, or 24 in "diff1", finds no row.
  const row = rows[table][levelId - 1];
  // Without this check, taking a missing row apart would throw. Level 5 of "diff1" becomes five
  // boxes in one row, with 15 swaps at 400 milliseconds in a single sequence.
  return row && level(row);
};
