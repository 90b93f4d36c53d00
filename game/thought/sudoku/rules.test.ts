/*
 * Checks the sudoku board from outside: dealt puzzles, time limits, the layout of pencil marks,
 * and how digits and marks affect each other. The tests play on a `Garden` through `write` and
 * `mark` and read the result from its getters, after seeding the random numbers with a fixed
 * value.
 */
import { expect, test } from 'vitest';
import { seedRandom } from '../../../engine';
import { solutions } from '../../play/thinking/sudoku';
import { limitOf, modes } from './levels';
import { formateSign, Garden } from './rules';

test.each(modes)('%s: every puzzle of every level has exactly one solution', (mode) => {
  seedRandom(5);
  for (let level = 1; level <= 10; level++)
    for (let deal = 0; deal < 4; deal++) {
      const garden = new Garden(mode, level);
      const signs = garden.cells.map(({ t }) => t);
      // A puzzle with two solutions would mark a valid digit as wrong, because `wrong` compares
      // with a single stored solution.
      expect(solutions(garden.square, signs)).toBe(1);
      expect(signs.every((sign, cell) => !sign || sign === garden.solution[cell])).toBe(true);
      garden.solution.forEach((digit, cell) => garden.cells[cell]!.t || garden.write(cell, digit));
      expect([garden.wrong, garden.grown.length, garden.right]).toEqual([[], garden.side, garden.total]);
    }
});

test('harder levels have longer time limits', () => {
  expect([limitOf('easy4', 1), limitOf('medium6', 10), limitOf('hard9', 10)]).toEqual([45_000, 546_000, 2_907_000]);
});

test('pencil marks are sorted and fill the slots from the first one on', () => {
  expect(formateSign('31', 4)).toBe('1 3  \n     \n     ');
  expect(formateSign(['9', '5', '2', '7'], 9)).toBe('2 5 7\n9    \n     ');
  // Neither 5 nor 6 exists on a board of side 4, so no place is filled, but the marks aren't empty
  // and the three blank lines remain.
  expect(formateSign('56', 4)).toBe('     \n     \n     ');
  expect([formateSign('', 9), formateSign(undefined, 9)]).toEqual(['', '']);
});

test('pencil marks return when their cell is emptied, and leave out digits that neighbours have', () => {
  seedRandom(1);
  const garden = new Garden('easy4', 10);
  const cell = garden.easiest;
  const digit = garden.solution[cell]!;
  garden.mark(cell, digit);
  expect(garden.marksAt(cell)).toBe(String(digit));
  garden.write(cell, digit);
  // Pencil marks neither replace the digit nor change the marks below it.
  garden.mark(cell, digit);
  expect([garden.at(cell), garden.marksAt(cell)]).toEqual([digit, '']);
  garden.write(cell, digit);
  expect(garden.marksAt(cell)).toBe(String(digit));
  const other = garden.cells.findIndex(
    ({ t }, one) => !t && one !== cell && Math.floor(one / 4) === Math.floor(cell / 4),
  );
  // The mark stays stored in `cell`. `marksAt` filters it out while the same row has the digit.
  garden.write(other, digit);
  expect(garden.marksAt(cell)).toBe('');
  garden.write(cell, digit);
  // The solution has this digit in `cell`, so its copy in the same row must be the wrong one.
  expect([garden.twins(cell), garden.wrong]).toEqual([[other], [other]]);
  garden.clear();
  expect([garden.isTouched, garden.total]).toEqual([false, 12]);
});
