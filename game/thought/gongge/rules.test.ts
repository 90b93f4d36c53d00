/*
 * Checks that generated puzzles have one solution and the right number of gaps, that a large one
 * is made quickly, and how Sand counts duplicates.
 */
import { expect, test } from 'vitest';
import { makePuzzle, solutions } from '../../play/thinking/sudoku';
import { emptyOf, limitOf, squareOf, type Mode } from './levels';
import { Sand } from './rules';

test.each(['grid4', 'grid6'] as Mode[])('%s: every level has its number of empty cells and one solution', (mode) => {
  for (let level = 1; level <= 10; level++) {
    const { puzzle, square, total, side } = new Sand(squareOf(mode), emptyOf(mode, level));
    expect([total, solutions(square, puzzle.signs)]).toEqual([emptyOf(mode, level), 1]);
    expect(new Set(puzzle.solution).size).toBe(side);
  }
  expect(limitOf(mode, 1)).toBe(mode === 'grid4' ? 66_000 : 174_000);
});

test('a nine by nine puzzle is made in less than three seconds', () => {
  const start = process.cpuUsage();
  const { signs } = makePuzzle({ wide: 3, high: 3 }, 50);
  expect(signs.filter((sign) => !sign)).toHaveLength(50);
  // CPU time is in microseconds, hence the division, and does not include waiting for other
  // processes.
  expect(process.cpuUsage(start).user / 1000).toBeLessThan(3000);
});

test('duplicates are only wrong in cells that the pupil has filled, never in given ones', () => {
  // The solution's rows are 1 2 3 4, 3 4 1 2, 2 1 4 3 and 4 3 2 1. The pupil fills the first.
  const solution = [1, 2, 3, 4, 3, 4, 1, 2, 2, 1, 4, 3, 4, 3, 2, 1];
  const signs = solution.map((sign, cell) => (cell < 4 ? 0 : sign));
  const sand = new Sand({ wide: 2, high: 2 }, 4, { signs, solution });
  // Cells 2 and 3 are swapped. They hold 4 and 3, and sorting by thing puts cell 3 first.
  [1, 2, 4, 3].forEach((thing, cell) => sand.put(cell, thing));
  expect([sand.isFull, sand.wrong, sand.right]).toEqual([true, [3, 2], 2]);
  // Cell 2 is now correct but still listed, because cell 3 in the same row also holds a 3.
  sand.put(2, 3);
  expect(sand.wrong).toEqual([3, 2]);
  sand.put(3, 4);
  expect([sand.wrong, sand.right, sand.total]).toEqual([[], 4, 4]);
});
