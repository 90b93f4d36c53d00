/*
 * Checks how stored replies become items per point, from `answeredIn` through `singly` to
 * `itemsOf`.
 */
import { expect, test } from 'vitest';
import { answeredIn, singly } from '../../../protocol/answered';
import { itemsOf } from './items';

test('the analysis lists the sums of a table and the cells of an operation table', () => {
  // One reply holds the whole table: `n20` is the typed total of 5 + 3, while `n21` has no sum
  // here and yields no question.
  const sums = { u: JSON.stringify({ ua: { n20: '7', n21: '2' }, a: {} }), r: 'F', m: 1 } as const;
  const answers = answeredIn(
    [
      { id: '1', t: 'plus', q: '5,3', a: '8' },
      { id: '2', t: 'multiply', q: '', a: '84,6', row: '12', col: '7,0.5' },
    ],
    [{ group: 'table' }, { group: 'tabulation' }],
    [sums, { u: '84,7', r: 'F', m: 1 }],
  );
  // The operation table's reply is F as a whole, yet its cell 84 counts as right, so `right` is 1
  // of 2.
  const items = itemsOf([...singly(answers)]);
  const operations = items.find(({ type }) => type === 'multiply');
  const table = items.find((item) => item !== operations);
  expect(table!.questions).toEqual([{ text: '5 + 3 = 8', typed: '7', isRight: false }]);
  expect(operations).toMatchObject({
    right: 1,
    questions: [
      { text: '12 × 7 = 84', typed: '84', isRight: true },
      { text: '12 × 0.5 = 6', typed: '7', isRight: false },
    ],
  });
});
