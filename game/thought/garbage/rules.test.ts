import { expect, test } from 'vitest';
import { deal, LEVELS, limitOf, placeOf, Sorting } from './rules';
import { kindOf, kinds, thingNames, things } from './things';

test('every level has the right number of things, all different and evenly divided into kinds', () => {
  const levels = Array.from({ length: LEVELS }, (_, i) => i + 1);
  expect(levels.map((level) => deal(level).length)).toEqual([8, 12, 18, 8, 10, 12, 14, 16, 18, 20]);
  for (const level of levels) {
    const dealt = deal(level);
    expect(new Set(dealt).size).toBe(dealt.length);
    const counts = kinds.map((kind) => dealt.filter((thing) => kindOf(thing) === kind).length);
    if (placeOf(level) !== 'table') expect(counts[0]! - Math.min(...counts)).toBeLessThanOrEqual(level < 9 ? 1 : 2);
  }
  expect(deal(3).filter((thing) => /1_[89]|[23]_[56]|4_[34]/.test(thing))).toEqual([]);
  expect([1, 3, 7].map((level) => limitOf(level) / 1000)).toEqual([90, 120, 60]);
  expect(Object.keys(thingNames)).toEqual(expect.arrayContaining([...things]));
});

test('a wrong bin doesn’t accept a thing, and only kinds that are left are asked for', () => {
  const round = new Sorting(['1_1', '3_2']);
  expect([round.put('1_1', 2), round.put('1_1', 1), round.put('1_1', 1)]).toEqual([false, true, false]);
  expect([round.ask(), round.put('3_2', 3), round.ask(), round.isDone]).toEqual([3, true, undefined, true]);
  expect([round.qright, round.qwrong]).toEqual([2, 1]);
  const crane = new Sorting(['1_1', '3_2', '4_1']);
  crane.later();
  expect(crane.left).toEqual(['3_2', '4_1', '1_1']);
});
