/*
 * Compares the written form of questions and answers with the exact text expected, separators and
 * spaces included. Raw answers go in as codes or digits, such as F, which becomes empty text.
 */
import { expect, test } from 'vitest';
import { answerNote, answerText, askedText, solvedText } from './questionText';

test('typed answers, missing answers, buttons and timeouts are shown as text', () => {
  const shown = ['1, 5', '', '够除', '不够除', '时间到！'];
  expect(['1,5', 'F', 'E', 'N', '超时未作答'].map(answerText)).toEqual(shown);
});

test('a question is shown with its answer, unless it is a number that is its own answer', () => {
  // Each row is t, q and a. The list 68,166,75 isn't a single number, so it follows an arrow,
  // while E has an entry in divisible and goes without one.
  const solved = [
    ['plus', '1200,3', '1203'],
    ['divide', '10,/3', '3.33'],
    ['divide', '84,/4', 'E'],
    ['number', '946', '946'],
    ['', '37', '1063'],
    ['pow2', '12', '144'],
    ['up,down', '3.46', '3.5'],
    ['plus', '68,98,-91', '68,166,75'],
    ['plus', '3,2', encodeURIComponent('["+2=+5-3"]')],
    ['divide3', '80812,/16', '5'],
  ].map(([t, q, a]) => solvedText({ t: t!, q: q!, a: a! }));
  expect(solved).toEqual([
    '1,200 + 3 = 1,203',
    '10 ÷ 3 ≈ 3.33',
    '84 ÷ 4 够除',
    '946',
    '37 → 1,063',
    '12² = 144',
    '3.46 ≈ 3.5',
    '68 + 98 - 91 → 68, 166, 75',
    '3 + 2 → +2下8',
    '80,812 ÷ 16 = 5… 估首商',
  ]);
});

// Each row ends with the expected question text and note. 3.33 has two decimal places, so its note
// asks for two.
test.each([
  ['up,down', '567.37', '567.4', '567.37 ≈', '保留1位小数'],
  ['divide', '10,/3', '3.33', '10 ÷ 3 ≈', '保留2位小数'],
  ['divide3', '80812,/16', '5', '80,812 ÷ 16', '估首商'],
  ['plus', '12,3', '15', '12 + 3', ''],
])('the review says how exact an answer must be: %s %s', (t, q, a, text, note) => {
  expect([askedText({ t, q, a }), answerNote({ t, q, a })]).toEqual([text, note]);
});
