/*
 * Checks the board sizes for single answers and rows. For 3.75, one whole digit, two decimals and
 * the point make four rods.
 */
import { expect, test } from 'vitest';
import { boardSizes } from './size';

test('each board has enough rods for its answer, and never fewer decimals than the board before', () => {
  const rods = (answers: string) => boardSizes(answers.split(',')).map((size) => [size.rods, size.decimals]);
  expect(rods('7')).toEqual([[2, 0]]);
  expect(rods('12,57,150')).toEqual([
    [2, 0],
    [2, 0],
    [3, 0],
  ]);
  expect(rods('1.5,3.75,3')).toEqual([
    [3, 1],
    [4, 2],
    [4, 2],
  ]);
});
