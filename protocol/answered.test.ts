/*
 * Checks how stored papers are split into single answers. `answeredIn` joins questions, templates
 * and replies by index, and `singly` then yields each sum of a table on its own, with its own
 * mark.
 */
import { expect, test } from 'vitest';
import { answeredIn, singly } from './answered';
import type { Question, QuestionTemplate, Reply } from './records';

const question = (q: string, more: Partial<Question> = {}): Question => ({ id: '', t: 'plus', q, a: '', ...more });
/**
 * The right column totals are 3.5 and 6, the row totals 11.5 and -2, and the grand total 9.5.
 */
const columns = [question('1.5,2'), question('10,-4')];
/**
 * Answers run along each row heading: 12*7, 12*0.5, 25*7, 25*0.5.
 */
const products = question('', { t: 'multiply', row: '12,25', col: '7,0.5', a: '84,6,175,12.5' });
const cells = (typed: object) => JSON.stringify({ ua: typed, a: {} });

// In the first case the grand total 10.5 is wrong, but it equals the pupil's own 3.5 + 7, so it is
// left out. In the second, 9 matches neither 3.5 + 6 nor 11.5 + 2, so it stays as a mistake.
test.each<[string, QuestionTemplate['group'], Question[], string, string[]]>([
  [
    'a wrong column, whose total is added up correctly',
    'table',
    columns,
    cells({ n20: '3.5', n21: '7', n03: '11.50', n13: '-2', n23: '10.5' }),
    ['1.5,2 3.5 T', '10,-4 7 F', '1.5,10 11.50 T', '2,-4 -2 T'],
  ],
  [
    'a wrong row and a wrong total',
    'table',
    columns,
    cells({ n20: '3.5', n21: '6', n03: '11.5', n13: '2', n23: '9' }),
    ['1.5,2 3.5 T', '10,-4 6 T', '1.5,10 11.5 T', '2,-4 2 F', '3.5,6 9 F'],
  ],
  [
    'three wrong cells of an operation table',
    'tabulation',
    [products],
    '84,7,157,',
    ['12,*7 84 T', '12,*0.5 7 F', '25,*7 157 F', '25,*0.5  F'],
  ],
  ['a single sum', 'watch', [question('1,2', { a: '3' })], '4', ['1,2 4 F']],
])('answers are returned one by one: %s', (_, group, questions, u, answers) => {
  // The whole reply is marked wrong, yet right cells are expected as T, because each sum of a
  // table is marked again.
  const reply: Reply = { u, r: 'F', m: 1 };
  const answered = answeredIn(
    questions,
    questions.map(() => ({ group })),
    questions.map(() => reply),
  );
  const read = (isWhole?: boolean) => [...singly(answered, isWhole)].map(({ q, u, r }) => `${q} ${u} ${r}`);
  // An empty answer shows as two spaces in a row, which the second check uses to filter the list.
  expect(read(true)).toEqual(answers);
  // Empty cells are left out of statistics.
  expect(read()).toEqual(answers.filter((answer) => !answer.includes('  ')));
});

test('questions that the pupil didn’t reach are left out of statistics', () => {
  // Both answers are empty, but only the second took no time, so only that one counts as not
  // reached.
  const replies: Reply[] = [900, 0].map((m) => ({ u: '', r: 'F', m }));
  const answered = answeredIn([question('1,2'), question('4,3')], [{ group: 'watch' }, { group: 'watch' }], replies);
  expect([...singly(answered)].map(({ q }) => q)).toEqual(['1,2']);
  expect([...singly(answered, true)]).toHaveLength(2);
});
