import { expect, test } from 'vitest';
import { boardSizes } from './size';

test('boards are as long as the answers, and the point stays where it was', () => {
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
