/*
 * Pins down the exact texts in which questions are written for pupils. The table sends each
 * question through the unsolved line, the solved line and the rounding note with the same
 * settings, and the last test checks the split into terms.
 */
import { expect, test } from 'vitest';
import { resultNote, writeCalculation, writeSolved, writeTerms, type Settings } from './calculation';

// For 2 / 35 the whole part is 0. 20 is still below 35, which adds one zero, then 200 / 35 gives 5
// with a remainder: 0.05…
test.each<[t: string, q: string, a: string, written: string, solved: string, note: string, settings?: Settings]>([
  ['minus', '12,-5,1007', '1014', '12-5+1,007=', '1,014', ''],
  ['multiply', '12345,*67', '827115', '12,345×67=', '827,115', ''],
  ['multiply', '1.25,*3.5', '4.38', '1.25×3.5≈', '4.38', '保留2位小数'],
  ['divide', '130,/3', '43.33', '130÷3≈', '43.33', '保留2位小数'],
  // Nobody knows before whether it ends.
  ['divide', '1.5,/3', '0.5', '1.5÷3≈', '0.5', '保留2位小数', { from: 'custom', type: 'divide', decimal1: 1 }],
  ['divide3', '591,/5', '1', '591÷5=', '1…', '只写商的第一个数字'],
  ['divide3', '2,/35', '5', '2÷35=', '0.05…', '只写商的第一个数字'],
  ['divide3', '10,/5', '2', '10÷5=', '2', '只写商的第一个数字'],
  ['up,down', '51.361', '51.4', '51.361≈', '51.4', '保留1位小数'],
  ['pow3', '12', '1728', '12³=', '1,728', ''],
  ['sqrt2', '144', '12', '√144=', '12', ''],
])('%s %s: %s', (t, q, a, written, solved, note, settings) => {
  const question = { t, q, a };
  expect(writeCalculation(question, settings)).toBe(written);
  expect(writeSolved(question, settings)).toBe(written + solved);
  expect(resultNote(question, settings)).toBe(note);
});

test('what has terms is shown by them, everything else as a whole', () => {
  // A whole that isn't a plain number keeps its = or ≈, while 1234 gets only its comma.
  const parts = [
    ['minus', '1200,-5'],
    ['divide', '84,/7'],
    ['sqrt3', '1728'],
    ['up,down', '3.14'],
    ['number', '1234'],
  ].map(([t, q]) => writeTerms({ t: t!, q: q!, a: '1' }));
  expect(parts).toEqual([['1,200', '-5'], ['84', '÷7'], ['³√1,728='], ['3.14≈'], ['1,234']]);
});
