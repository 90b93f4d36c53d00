/*
 * Checks that the sums of a table are exact, that typed cells are marked against them, and how
 * questions are grouped.
 */
import { expect, test } from 'vitest';
import { spansOf } from './kinds';
import { isTableRight, tableSums } from './sums';

const columns = [
  ['0.1', '1.25', '1234567'],
  ['0.2', '2.75', '-7'],
  ['0.3', '-4', '0.05'],
];

test('the sums of a table are exact and in the order in which pupils fill them in', () => {
  // The longest column has three terms, so row 3 holds the column sums, column 3 the row sums and
  // n33 the total.
  const all = [
    ['n30', '1234568.35'],
    ['n31', '-4.05'],
    ['n32', '-3.65'],
    ['n03', '0.6'],
    ['n13', '0'],
    ['n23', '1234560.05'],
    ['n33', '1234560.65'],
  ];
  expect([...tableSums(columns)]).toEqual(all);
  expect([...tableSums([['1', '2'], ['5']])]).toEqual([
    ['n20', '3'],
    ['n21', '5'],
    ['n03', '6'],
    ['n13', '2'],
    ['n23', '8'],
  ]);
  expect([...tableSums([['1', '2']])]).toEqual([['n20', '3']]);

  const typed = (changed = {}) => JSON.stringify({ ua: { ...Object.fromEntries(all), ...changed }, a: {} });
  expect(isTableRight(columns, typed({ n30: '1,234,568.350' }))).toBe(true);
  // An empty cell is wrong even where the sum is 0, as in n13. Missing or unreadable answers count
  // as empty cells.
  for (const u of [typed({ n13: '1' }), typed({ n13: '' }), '{}', '', 'null'])
    expect(isTableRight(columns, u)).toBe(false);
  expect(isTableRight([['x'], ['1']], typed())).toBe(false);
});

test('three columns form a table and two questions a dual calculation, and the last group may be smaller', () => {
  const papers = { 'table table table table light': '30011', 'doubleCal doubleCal doubleCal table': '2011', '': '1' };
  // The first question of a group carries its size and the others 0, so four tables give 3, 0, 0
  // and 1.
  for (const [groups, spans] of Object.entries(papers)) expect(spansOf(groups.split(' ')).join('')).toBe(spans);
});
