/*
 * Checks which points questions practise, with or without a given kind, and how mistakes are
 * ranked.
 */
import { expect, test } from 'vitest';
import { Points, pointsOf, toPointList } from './points';

// In "47,5" the ones carry onto a 4, which adds the 40-50 type, joined with 90-100 because they
// share a name. In "4.7,0.5" the carry leaves the tenths, so neither appears.
test.each([
  ['44,33', ['+3=+5-2']],
  ['13,-4', ['-4=-10+6']],
  ['1.5,0.25', ['+', '+-:1-5']],
  ['47,5', ['+5=+10-5', '40-50:+10,90-100:+10']],
  ['4.7,0.5', ['+5=+10-5']],
  ['120,*3', ['multiply']],
  ['84,/4', ['divide']],
  ['5,-9,3', []],
  ['305', ['beadToDigit']],
])('%s practises %j', (q, points) => {
  expect(pointsOf({ t: '', q }, 'beadToDigit')).toEqual(points);
});

test.each([
  [{ t: 'plus,minus', q: '', row: '12,20', col: '3,-4' }, ['tabulation']],
  [{ t: 'multiply', q: '', row: '12,20', col: '3,4' }, ['multiply']],
  [{ t: 'number', q: '7391' }, ['memory']],
])('a round without kinds of questions: %j practises %j', (question, points) => {
  expect(pointsOf(question)).toEqual(points);
});

test('weak points are sorted by their share of mistakes, then by their number of mistakes', () => {
  const points = new Points();
  const add = (q: string, right: number, wrong: number) => {
    for (let i = 0; i < right + wrong; i++) points.add({ t: 'plus', q }, i < right);
  };
  // 3 of 10 and 6 of 20 are both 30%. Division is added first, so insertion order alone would
  // fail.
  add('84,/4', 7, 3);
  add('12,*3', 14, 6);
  add('4,1', 9, 1);
  expect(toPointList(points.list).map(({ type, percentage }) => [type, percentage])).toEqual([
    ['multiply', 30],
    ['divide', 30],
    ['+1=+5-4', 10],
  ]);
});
