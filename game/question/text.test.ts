import { expect, test } from 'vitest';
import { formateQ, formateQCompact, splitQ } from './text';

test.each([
  [formateQ, '44,33,55,-77,22,-66', '44+33+55-77+22-66 ='],
  [formateQ, '1,234+5,678=', '1,234+5,678 ='],
  [formateQ, '1234,*56', '1,234 × 56 ='],
  [formateQ, '1234*56', '1,234 × 56 ='],
  [formateQ, '1,234×56=', '1,234 × 56 ='],
  [formateQ, '12345,/5', '12,345 ÷ 5 ='],
  [formateQ, '1234,*3,*45', '1,234 × 3 × 45 ='],
  [formateQ, '3,5', '3+5 ='],
  [formateQCompact, '12,*34', '12×34='],
  [formateQCompact, '12,-34', '12-34 ='],
])('%o %j gives %j', (format, text, shown) => {
  expect(format(text)).toBe(shown);
});

test.each([
  ['12+3-4=', ['12', '+3', '-4']],
  ['5--3', ['5', '+3']],
  ['5*-3', ['5', '-3']],
  ['-5+3', ['-5', '+3']],
  ['+-5', ['-5']],
  ['12+', ['12']],
  ['1,234+5,678=', ['1234', '+5678']],
  ['44,-33,*2', ['44', '-33', '*2']],
])('the terms of %s', (question, terms) => {
  expect(splitQ(question)).toEqual(terms);
});
