import { expect, test } from 'vitest';
import { answeredOf, answerText, questionText, solvedText } from './questionText';

test('the review of a table shows its wrong cells', () => {
  const table = (q: string, a: string) => ({ id: '', t: 'plus', q, a });
  const questions = [
    table('1.5,2', '3.5'),
    table('10,-4', '6'),
    { ...table('', '84,6,175,12.5'), t: 'multiply', row: '12,25', col: '7,0.5' },
  ];
  const typed = { n20: '3.5', n21: '6', n03: '11.50', n13: '2', n23: '9.5' };
  const sums = { u: JSON.stringify({ ua: typed, a: {} }), r: 'F', m: 1 } as const;
  const templates = (['table', 'table', 'tabulation'] as const).map((group) => ({ group }));
  const shown = answeredOf(questions, templates, [sums, sums, { u: '84,6,157,', r: 'F', m: 1 }]);
  expect(shown.map(({ question, u }) => [questionText(question), question.a, u])).toEqual([
    ['2 - 4', '-2', '2'],
    ['2 - 4', '-2', '2'],
    ['25 × 7', '175', '157'],
  ]);
  const both = { ...sums, u: JSON.stringify({ ua: { ...typed, n21: '14' }, a: {} }) };
  const again = answeredOf(questions, templates, [both, both]);
  expect(again.slice(0, 2).map(({ u }) => u)).toEqual(['14', '2']);
});

test('typed answers, missing answers, buttons and timeouts are shown as text', () => {
  const shown = ['1, 5', '', '够除', '不够除', '时间到！'];
  expect(['1,5', 'F', 'E', 'N', '超时未作答'].map(answerText)).toEqual(shown);
});

test('a question is shown with its answer, unless it is a number that is its own answer', () => {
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
