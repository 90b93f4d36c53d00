/*
 * Tests the texts and figures of a round's result, and which answers count as mistakes.
 */
import { expect, test } from 'vitest';
import { secondsEach } from '../../report/facts';
import { questionLine, percent, wrongAnswers } from './summary';

// The last sum has 20 terms of 13 characters and 19 signs, 279 characters without spaces. That
// exceeds the limit of 100, so it is cut after the second term.
test.each([
  ['12,-5,7', 'plus', '12 - 5 + 7'],
  ['12,*3,*1400', 'more_multiply', '12 × 3 × 1,400'],
  ['8400,/4', 'divide', '8,400 ÷ 4'],
  ['144', 'sqrt2', '√144'],
  ['12', 'pow3', '12³'],
  [Array(20).fill('1234567890').join(), 'plus', '1,234,567,890 + 1,234,567,890 + ...'],
])('%s of type %s is written as %s', (q, t, text) => expect(questionLine({ q, t })).toBe(text));

test('percentages and average times are rounded, and are 0 if there are no questions', () => {
  // A total of 0 needs its own case, because 0 / 0 would give NaN.
  expect([percent(7, 20), percent(2, 3), percent(3, 3), percent(0, 0)]).toEqual(['35%', '66.7%', '100%', '0%']);
  expect([secondsEach(21_000, 4), secondsEach(10_000, 3), secondsEach(5000, 0)]).toEqual([5.25, 3.33, 0]);
});

test('a wrong table is one mistake with all its questions, and an unanswered table is none', () => {
  const none = undefined;
  // Marks stand only at the indexes 0 and 3, the first questions of their tables. A mark at index
  // 4 would make every question count singly.
  const marks = ['T', none, none, 'F', none, none, none, none, none] as const;
  const questions = marks.map((r, id) => ({ id: String(id), t: 'plus', q: '1,1', a: '2', r }));
  const wrong = wrongAnswers({ questions, group: 3 });
  expect(wrong.map(({ index, questions }) => [index, questions.map(({ id }) => id)])).toEqual([[1, ['3', '4', '5']]]);
});
