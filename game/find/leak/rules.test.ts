import { expect, test } from 'vitest';
import { seedRandom } from '../../../engine/random';
import {
  ensureGameParamsReady,
  getNumberRanges,
  makeLetterRange,
  mostMissing,
  startParams,
  stepRange,
  stepTime,
  type LeakParams,
} from './params';
import { FindLeakQuestionFactory, itemsOf } from './rules';

/** Returns all ranges with all numbers of missing items, orders and kinds. */
function* settings(): Generator<LeakParams> {
  const letters = Array.from({ length: 22 }, (_, i) => makeLetterRange(i + 5, i % 2 ? 'lower' : 'upper'));
  for (const range of [...getNumberRanges(), ...letters]) {
    const mode = /\d/.test(range) ? 'number' : 'letter';
    const letterCase = range.startsWith('a') ? 'lower' : 'upper';
    const params: LeakParams = { ...startParams(), mode, range, letterCase };
    ensureGameParamsReady(params);
    expect(params.range).toBe(range);
    for (let missingCount = 1; missingCount <= mostMissing(params); missingCount++)
      for (const order of ['sequential', 'random'] as const)
        for (const isConsecutive of [true, false]) yield { ...params, missingCount, order, isConsecutive };
  }
}

test('exactly one of four choices completes the row, and a shuffled row is never in order', () => {
  seedRandom(3);
  let asked = 0;
  while (asked < 10_000) {
    for (const params of settings()) {
      const { range, quantity, missingCount, order, isConsecutive } = params;
      const items = itemsOf(range, quantity);
      const all = items.join('');
      let last = '';
      for (const { display, choices, q } of FindLeakQuestionFactory.generate(params)) {
        asked++;
        const label = JSON.stringify({ ...params, display, choices, q });
        expect([new Set(choices).size, choices.includes(q), q.length], label).toEqual([4, true, missingCount]);
        expect([...display, ...q].sort().join(''), label).toBe(all);
        // The right answer is the only choice without an item of the visible row.
        expect(
          choices.filter((one) => ![...one].some((item) => display.includes(item))),
          label,
        ).toEqual([q]);
        const kept = items.filter((item) => !q.includes(item)).join('');
        expect(display === kept, label).toBe(order === 'sequential');
        const stretches = choices.filter((one) => all.includes(one)).length;
        if (missingCount > 1 && quantity > 5) expect(stretches, label).toBe(isConsecutive ? 4 : 0);
        expect(q, label).not.toBe(last);
        last = q;
      }
    }
  }
});

test('each number is missing once before any is repeated, and later choices are consecutive numbers', () => {
  const params = { ...startParams(), range: '0-9', quantity: 10 };
  const questions = FindLeakQuestionFactory.generate(params);
  expect(questions.map(({ q }) => q).sort()).toEqual([...'0123456789']);
  for (const { choices } of questions.slice(3)) {
    const numbers = choices.map(Number).sort((a, b) => a - b);
    expect(numbers[3]! - numbers[0]!).toBe(3);
  }
});

test('settings stay valid at every step, and ranges start again after the last one', () => {
  const params = startParams();
  const walk = (step: (way: number) => void, way: number, times: number, field: 'range' | 'displayTime') =>
    Array.from({ length: times }, () => (step(way), params[field]));
  const range = (way: number) => stepRange(params, way);
  expect(walk(range, -1, 3, 'range')).toEqual(['1-4', '0-9', '1-9']);
  params.missingCount = 4;
  stepRange(params, -3);
  expect([params.range, params.quantity, params.missingCount]).toEqual(['1-6', 6, 3]);
  params.mode = 'letter';
  ensureGameParamsReady(params);
  expect(walk(range, -1, 2, 'range')).toEqual(['A-Z', 'A-Y']);
  params.letterCase = 'lower';
  ensureGameParamsReady(params);
  expect(walk(range, 1, 2, 'range')).toEqual(['a-z', 'a-e']);
  params.mode = 'number';
  ensureGameParamsReady(params);
  expect(params.range).toBe('1-4');

  const time = (way: number) => stepTime(params, way);
  params.displayTime = 0.2;
  expect(walk(time, -1, 3, 'displayTime')).toEqual([0.1, 0.09, 0.08]);
  expect(walk(time, 1, 4, 'displayTime')).toEqual([0.09, 0.1, 0.2, 0.3]);
  params.displayTime = 0.01;
  expect(walk(time, -1, 1, 'displayTime')).toEqual([0.01]);
  params.displayTime = 30;
  expect(walk(time, 1, 1, 'displayTime')).toEqual([30]);
});
