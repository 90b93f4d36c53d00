/*
 * Checks which wrong answers of a round are listed, and in what form.
 */
import { expect, test } from 'vitest';
import { mistakesOf } from './mistakes';

test('after a contest, each wrong cell of a table is listed once, without empty cells', () => {
  // The first digit of a key is the row, the second the column: in `n13`, row 1 holds 3 and -4, so
  // -2 is wrong.
  const typed = JSON.stringify({ ua: { n20: '7', n21: '6', n03: '11', n13: '-2', n23: '13' }, a: {} });
  const column = { group: 'table', t: 'minus', a: '', ua: typed, r: 'F', m: 1 } as const;
  const answers = [
    { ...column, slot: 0, q: '5,3' },
    { ...column, slot: 1, q: '6,-4' },
    {
      slot: 3,
      group: 'tabulation',
      t: 'multiply',
      q: '',
      a: '84,6',
      row: '12',
      col: '7,0.5',
      ua: '84,7',
      r: 'F',
      m: 1,
    },
    { slot: 4, group: 'tabulation', t: 'plus', q: '', a: '3,4', row: '1', col: '2,3', ua: '3,', r: 'F', m: 1 },
    { slot: 6, group: 'formsDrawBead', t: 'plus', q: '9,2,3', a: '9,11,14', ua: '9,12,14', r: 'F', m: 1 },
    { slot: 5, group: 'watch', t: 'plus', q: '1,2', a: '3', ua: '3', r: 'T', m: 1 },
  ] as const;
  // Not listed are 11, the right total of 5 and 6, the empty cell of slot 4, and the beads, whose
  // answer is several totals.
  expect(mistakesOf(answers)).toEqual([
    { q: '5,3', a: '8', typed: '7' },
    { q: '6,-4', a: '2', typed: '6' },
    { q: '3,-4', a: '-1', typed: '-2' },
    { q: '12,*0.5', a: '6', typed: '7' },
  ]);
});
