/*
 * Checks that only products and quotients with a numeric answer that differs from the exact value
 * count as rounded.
 */
import { expect, test } from 'vitest';
import { isRounded } from './rounding';

test.each([
  ['12,/7', '1.71', true],
  ['12,/8', '1.5', false],
  ['1.25,*3.5', '4.38', true],
  ['1.2,*3.5', '4.2', false],
  ['8,*9,/0.3', '240', false],
  ['5,-7', '-2', false],
  ['84,/5', 'N', false],
])('%s = %s is rounded: %s', (q, a, rounded) => {
  expect(isRounded(q.split(','), a)).toBe(rounded);
});
