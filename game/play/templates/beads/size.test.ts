import { expect, test } from 'vitest';
import { boardSizes, sameBeads } from './size';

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

test.each([
  ['12,57,50', '12,57,50', true],
  ['1.5,3', '1.50,3.00', true],
  ['0.3', '0.30000000000000004', false],
  ['12,57', '12,57,50', false],
  // Beads have no sign.
  ['7', '-7', true],
  ['', '0', false],
])('beads at %s for %s: %s', (val, a, same) => expect(sameBeads(val, a)).toBe(same));
