/*
 * Checks how stored terms such as "84,/7" become text with separators, signs and the choice
 * between "=" and "≈", and how written calculations are split back into terms.
 */
import { expect, test } from 'vitest';
import { splitQ, writeCalculation, writeLine, writeQuestion, writeSolved, writeTerms, type Settings } from './writing';

// For divide3 the digit comes from the terms and not from the given answer: 20 is less than 35,
// which adds a zero, then 200 / 35 is 5 with a remainder, hence "0.05…".
test.each<[t: string, q: string, a: string, written: string, solved: string, settings?: Settings]>([
  ['minus', '12,-5,1007', '1014', '12-5+1,007=', '1,014'],
  ['multiply', '12345,*67', '827115', '12,345×67=', '827,115'],
  ['multiply', '1.25,*3.5', '4.38', '1.25×3.5≈', '4.38'],
  ['divide', '130,/3', '43.33', '130÷3≈', '43.33'],
  // Written with "≈" although the result is exact, because the pupil can't know that in advance.
  ['divide', '1.5,/3', '0.5', '1.5÷3≈', '0.5', { from: 'custom', type: 'divide', decimal1: 1 }],
  ['divide3', '591,/5', '1', '591÷5=', '1…'],
  ['divide3', '2,/35', '5', '2÷35=', '0.05…'],
  ['divide3', '10,/5', '2', '10÷5=', '2'],
  ['up,down', '51.361', '51.4', '51.361≈', '51.4'],
  ['pow3', '12', '1728', '12³=', '1,728'],
  ['sqrt2', '144', '12', '√144=', '12'],
])('writes the question %s %s with its answer %s', (t, q, a, written, solved, settings) => {
  const question = { t, q, a };
  expect(writeCalculation(question, settings)).toBe(written);
  expect(writeQuestion(question, settings)).toBe(written);
  expect(writeSolved(question, settings)).toBe(written + solved);
});

test('calculations can be written with spaces around the signs', () => {
  const lines = [
    ['minus', '-1200,5,-7'],
    ['divide', '8400,/4'],
    ['sqrt3', '1728'],
  ].map(([t, q]) => writeLine({ t: t!, q: q! }, ' '));
  // The first term is written without a gap, so its minus stays attached to the number.
  expect(lines).toEqual(['-1,200 + 5 - 7', '8,400 ÷ 4', '³√1,728']);
  expect(writeSolved({ t: 'divide', q: '10,/3', a: '3.33' }, undefined, ' ')).toBe('10 ÷ 3 ≈ 3.33');
});

test('calculations are split into their terms, other questions stay whole', () => {
  const parts = [
    ['minus', '1200,-5'],
    ['divide', '84,/7'],
    ['sqrt3', '1728'],
    ['up,down', '3.14'],
    ['number', '1234'],
  ].map(([t, q]) => writeTerms({ t: t!, q: q!, a: '1' }));
  // "1234" gets no sign at its end, because "number" isn't a sort and the text has no comma or
  // operator.
  expect(parts).toEqual([['1,200', '-5'], ['84', '÷7'], ['³√1,728='], ['3.14≈'], ['1,234']]);
});

// A second minus turns the pending one into a plus, and a sign without a number is dropped. Commas
// separate terms only if there is no equals sign.
test.each([
  ['12+3-4=', ['12', '+3', '-4']],
  ['5--3', ['5', '+3']],
  ['5*-3', ['5', '-3']],
  ['-5+3', ['-5', '+3']],
  ['+-5', ['-5']],
  ['12+', ['12']],
  ['1,234+5,678=', ['1234', '+5678']],
  ['44,-33,*2', ['44', '-33', '*2']],
])('splits %s into its terms', (question, terms) => {
  expect(splitQ(question)).toEqual(terms);
});
