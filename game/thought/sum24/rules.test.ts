import { expect, test } from 'vitest';
import { seedRandom } from '../../../engine';
import { deals } from './deals';
import { combine, countWays, findWay, isGoal, whole, written } from './exact';
import { addsUp, MOST, Sky, STARS, sumSet } from './rules';

test('every four numbers that are dealt make 24, by exact fractions, and those that are not never do', () => {
  const dealt = new Set(Object.values(deals).flatMap((all) => all.split(' ')));
  for (let i = 0; i < 10 ** 4; i++) {
    const numbers = [...String(i).padStart(4, '0')].map((digit) => Number(digit) + 1);
    if (numbers.some((number, at) => number < (numbers[at - 1] ?? 0))) continue;
    const way = findWay(numbers);
    const name = numbers.map((number) => (number === 10 ? 'A' : number)).join('');
    expect([name, !!way && isGoal(way)]).toEqual([name, dealt.has(name)]);
  }
  expect(dealt.size).toBe(566);
  expect(findWay([3, 3, 8, 8])!.text).toBe('8 ÷ (3 - 8 ÷ 3)');
  expect([countWays([3, 3, 8, 8]), countWays([4, 6, 8, 8]) > 11]).toEqual([1, true]);
});

test('what is put together is written with the brackets it needs', () => {
  const sum = combine(whole(9), '+', whole(7))!;
  const third = combine(whole(8), '÷', whole(3))!;
  expect([combine(sum, '×', whole(2))!.text, combine(whole(20), '-', sum)!.text]).toEqual([
    '(9 + 7) × 2',
    '20 - (9 + 7)',
  ]);
  expect([written(third), written(combine(third, '×', whole(9))!)]).toEqual(['8/3', '24']);
  expect(combine(whole(5), '÷', combine(whole(3), '-', whole(3))!)).toBe(undefined);
});

test('at 30 seconds each they rise faster, and come more often down to a limit', () => {
  const sky = new Sky('normal', 1500);
  const speeds = Array.from({ length: 5 }, () => (sky.speedUp(), sky.btnSpeed));
  expect(speeds).toEqual([1.1, 1.3, 1.5, 1.6, 1.7]);
  sky.createFrequency = 31.25;
  expect([1, 2].map(() => (sky.speedUp(), sky.createFrequency))).toEqual([30, 30]);
});

test.each([900, 1500, 2000])('in a sky %s high some lanterns make 24 all the time', (height) => {
  seedRandom(height);
  for (let stars = 0; stars < STARS; stars++) {
    expect(sumSet(stars).reduce((sum, number) => sum + number)).toBe(24);
    const sky = new Sky('normal', height);
    expect([sky.lanterns.length, addsUp(sky.lanterns.map(({ value }) => value.top))]).toEqual([MOST, true]);
    sky.stars = stars;
    let [wait, longest] = [0, 0];
    for (let ms = 0; ms < 240_000; ms += 50) {
      if (ms && ms % 30_000 === 0) sky.speedUp();
      sky.rise(50);
      wait = sky.isPossible ? 0 : wait + 50;
      longest = Math.max(longest, wait);
      const lanes = sky.lanterns.map(({ lane, y }) => [lane, y] as const);
      const isClose = lanes.some(([lane, y], i) =>
        lanes.some(([other, z], j) => i < j && lane === other && Math.abs(y - z) < 170),
      );
      expect(isClose).toBe(false);
    }
    expect(longest).toBeLessThanOrEqual(3000);
  }
});

test('four numbers fly away together, with a way that would have done it', () => {
  seedRandom(3);
  const sky = new Sky('signs', 1500);
  let missed;
  for (let ms = 0; ms < 120_000 && !missed; ms += 50) missed = sky.rise(50);
  expect([isGoal(missed!), sky.lanterns]).toEqual([true, []]);
  for (let i = 0; i < 60; i++) sky.rise(50);
  expect(sky.lanterns).toHaveLength(4);
  const [one, other] = sky.lanterns;
  sky.merge(one!, '+', other!);
  expect([sky.lanterns.length, other!.value.text.includes('+')]).toEqual([3, true]);
  sky.again();
  for (let i = 0; i < 60; i++) sky.rise(50);
  expect(sky.lanterns).toHaveLength(4);
});
