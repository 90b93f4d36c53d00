import { expect, test } from 'vitest';
import { columnOf } from './column';

test.each([
  ['12,-5,107', ['  12', '−  5', '+107']],
  ['2.5,10', ['  2.5', '+10  ']],
  ['84,/7', [' 84', '÷ 7']],
])('%s stands in a column, ones below ones', (q, lines) => {
  const rows = columnOf(q).map((row) => row.map((cell) => cell || ' ').join(''));
  expect(rows).toEqual(lines);
});
