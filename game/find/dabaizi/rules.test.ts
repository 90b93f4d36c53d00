/*
 * Checks how rules.ts builds chains of numbers, splits them into segments and corrects settings.
 * Leftover terms land in random segments, so these tests compare totals, borders and segment
 * counts, not exact segment sizes.
 */
import { expect, test } from 'vitest';
import { splitQ } from '../../../protocol/writing';
import { checkParams, createBaiziQ, createFixedQ, getRangs, questionOf, type DrillParams } from './rules';

const hundred: DrillParams = {
  from: 'baizi',
  type: 'plus',
  mode: 'watch',
  speed: 2,
  stay: 0.8,
  interval: 0.8,
  baseNumber: 0,
  startNumber: 1,
  endNumber: 100,
  order: 'up',
  startValue: 0,
  fixNumber: 7,
  times: 20,
};

test('chains of 1 to 101 terms are divided into segments without gaps', () => {
  for (let count = 1; count <= 101; count++) {
    // Term k has the value k, so the total after k terms must be k(k+1)/2, for example 28 after 7.
    const all = Array.from({ length: count }, (_, i) => (i ? `+${i + 1}` : '1'));
    const rangs = getRangs(all.join(''));
    expect(rangs.flatMap(({ q }) => splitQ(q).map((term, i) => (i ? term : q.match(/^[+-]?\d+/)![0])))).toEqual(all);
    // A chain that is split has at least five terms in each segment. A shorter segment is fine
    // only when it is the whole chain.
    expect(rangs.map(({ a, n }, i) => [a, rangs[i + 1]?.s ?? count, n >= 5 || rangs.length === 1])).toEqual(
      rangs.map(({ s, q }) => {
        const end = s + splitQ(q).length;
        return [(end * (end + 1)) / 2, end, true];
      }),
    );
  }
  // Builds chains of ones on both sides of the limits: 14 / 7.5 rounds down to 1 segment, 15 / 7.5
  // gives 2.
  const lengths = [6, 9, 14, 15, 22, 23, 100].map((count) => getRangs('1'.padEnd(2 * count - 1, '+1')).length);
  expect(lengths).toEqual([1, 1, 1, 2, 2, 3, 13]);
});

test('a chain has consecutive numbers in one of four orders, or repeats the same number', () => {
  const five = { ...hundred, endNumber: 5 };
  const texts = (['up', 'down', 'odd', 'even'] as const).map((order) => createBaiziQ({ ...five, order }).q);
  expect(texts).toEqual(['1+2+3+4+5', '5+4+3+2+1', '1+3+5+2+4', '2+4+1+3+5']);
  // 15 is exactly 1+2+3+4+5, so this chain ends at 0.
  expect(createBaiziQ({ ...five, type: 'minus', baseNumber: 15 }).q).toBe('15-1-2-3-4-5');
  expect(createFixedQ({ ...hundred, from: 'dingshu', times: 3, startValue: 50 }).q).toBe('50+7+7+7');
  const chain = createBaiziQ(hundred);
  expect(chain.rangs.at(-1)!.a).toBe(5050);
  // If the first segment had 7 terms, the second question would begin with 28+8.
  expect(questionOf(chain, 1).q).toBe(`${chain.rangs[0]!.a}${chain.rangs[1]!.q}`);
});

test('settings that would lead below 0 or to fewer than five numbers are corrected', () => {
  const mended = (params: Partial<DrillParams>) => {
    const all = { ...hundred, ...params };
    // checkParams changes its argument, so it gets a copy and the shared settings stay as they
    // are.
    checkParams(all);
    return all;
  };
  expect(mended({ endNumber: 3 })).toMatchObject({ endNumber: 5, baseNumber: 0 });
  // The range is widened to 10 to 14 first, and only then summed: 60.
  expect(mended({ startNumber: 10, endNumber: 10, type: 'minus' })).toMatchObject({ endNumber: 14, baseNumber: 60 });
  expect(mended({ from: 'dingshu', type: 'minus' })).toMatchObject({ startValue: 140 });
  expect(mended({ type: 'minus', baseNumber: 9000 })).toMatchObject({ baseNumber: 9000 });
});
