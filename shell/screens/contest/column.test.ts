/*
 * Checks that signs, digits, commas and points line up.
 */
import { expect, test } from 'vitest';
import { columnOf } from './column';

test.each([
  ['12,-5,1007', ['    12', '-    5', '+1,007']],
  ['2.5,10', ['  2.5', '+10  ']],
  ['84,/7', [' 84', '÷ 7']],
])('%s is written in a column with its digits aligned', (q, lines) => {
  // Thin blanks become plain spaces, so the expected lines stay readable.
  const rows = columnOf(q).map((row) => row.join('').replace(/\s/g, ' '));
  expect(rows).toEqual(lines);
});
