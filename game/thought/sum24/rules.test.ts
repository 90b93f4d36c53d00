/*
 * Checks the rules without a screen: whole games run in loops that advance a `Sky` by a fixed
 * number of milliseconds per step. Some tests compare exact results, while others let simulated
 * pupils play many games to measure whether the difficulty suits them. The simulations seed the
 * random numbers first, so their results repeat, but a change in how often the rules draw random
 * numbers leads to different games.
 */
import { expect, test } from 'vitest';
import { pick, random, seedRandom } from '../../../engine';
import { deals } from './deals';
import { combine, findWay, isGoal, search, whole, written, type Value } from './exact';
import { addsUp, MOST, restAfter, Sky, STARS, sumSet, type Lantern } from './rules';

function countWays(numbers: readonly number[]): number {
  const ways = new Set<string>();
  // `Set.add` returns the set, so the callback always returns false and the search goes on to
  // further ways. Equal texts count once.
  search(numbers.map(whole), ({ text }) => !ways.add(text));
  return ways.size;
}

test('the four numbers of a deal can always make 24, and all other sets of four can’t', () => {
  const dealt = new Set(Object.values(deals).flatMap((all) => all.split(' ')));
  for (let i = 0; i < 10 ** 4; i++) {
    const numbers = [...String(i).padStart(4, '0')].map((digit) => Number(digit) + 1);
    // Keeps one order per set: 2277 becomes 3, 3, 8, 8 and is tested as `3388`, while 7722 is
    // skipped.
    if (numbers.some((number, at) => number < (numbers[at - 1] ?? 0))) continue;
    const way = findWay(numbers);
    const name = numbers.map((number) => (number === 10 ? 'A' : number)).join('');
    expect([name, !!way && isGoal(way)]).toEqual([name, dealt.has(name)]);
  }
  expect(dealt.size).toBe(566);
  expect(findWay([3, 3, 8, 8])!.text).toBe('8 ÷ (3 - 8 ÷ 3)');
  // If there are many ways, the pupil is shown a simple one.
  expect(findWay([5, 3, 4, 10])!.text).toBe('4 + 10 × (5 - 3)');
  expect([countWays([3, 3, 8, 8]), countWays([4, 6, 8, 8]) > 11]).toEqual([1, true]);
});

test('combined numbers are written with the necessary brackets', () => {
  const sum = combine(whole(9), '+', whole(7))!;
  const third = combine(whole(8), '÷', whole(3))!;
  expect([combine(sum, '×', whole(2))!.text, combine(whole(20), '-', sum)!.text]).toEqual([
    '(9 + 7) × 2',
    '20 - (9 + 7)',
  ]);
  expect([written(third), written(combine(third, '×', whole(9))!)]).toEqual(['8/3', '24']);
  expect(combine(whole(5), '÷', combine(whole(3), '-', whole(3))!)).toBe(undefined);
});

test('each speed-up makes lanterns rise faster and appear more often, up to a limit', () => {
  const sky = new Sky('normal', 1500);
  const speeds = Array.from({ length: 5 }, () => (sky.speedUp(), sky.btnSpeed));
  // The steps are uneven because 1.1 + 0.1 is slightly above 1.2 in floating point, and rounding
  // up makes it 1.3.
  expect(speeds).toEqual([1.1, 1.3, 1.5, 1.6, 1.7]);
  sky.createFrequency = 31.25;
  expect([1, 2].map(() => (sky.speedUp(), sky.createFrequency))).toEqual([30, 30]);
});

test.each([450, 930, 1410])('in a sky %s high, lanterns can make 24 again within three seconds', (height) => {
  seedRandom(height);
  for (let stars = 0; stars < STARS; stars++) {
    expect(sumSet(stars).reduce((sum, number) => sum + number)).toBe(24);
    const sky = new Sky('normal', height);
    expect([sky.lanterns.length, addsUp(sky.lanterns.map(({ value }) => value.top))]).toEqual([MOST, true]);
    sky.stars = stars;
    let [wait, longest] = [0, 0];
    // Nobody takes a lantern, so the rise slows down every 10 seconds until it reaches its least
    // value after 90. The loop thus covers the slowest sky as well as seven speed-ups.
    for (let ms = 0; ms < 240_000; ms += 50) {
      if (ms && ms % 30_000 === 0) sky.speedUp();
      sky.rise(50);
      wait = sky.isPossible ? 0 : wait + 50;
      longest = Math.max(longest, wait);
      const lanes = sky.lanterns.map(({ lane, y }) => [lane, y] as const);
      // A new lantern keeps 180 pixels from others in its lane, and all move alike. The limit of
      // 170 leaves room for rounding.
      const isClose = lanes.some(([lane, y], i) =>
        lanes.some(([other, z], j) => i < j && lane === other && Math.abs(y - z) < 170),
      );
      expect(isClose).toBe(false);
    }
    expect(longest).toBeLessThanOrEqual(3000);
  }
});

test('four unsolved numbers fly away together, and the sky returns their solution', () => {
  seedRandom(3);
  const sky = new Sky('signs', 1500);
  let missed: Value | undefined;
  // The first set stays for 90 seconds, counted once all four lanterns are launched, so 120
  // seconds are enough.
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

test('every sum of 24 counts, however many numbers it has', () => {
  const sky = new Sky('normal', 1000);
  // The running sums are 13, 16, 18, 22 and 24. Five lanterns are one more than a prepared sum
  // has.
  const outcomes = [13, 3, 2, 4, 2].map((number, lane) => {
    sky.take({ value: whole(number), lane, y: 0 });
    return sky.outcome;
  });
  expect(outcomes).toEqual([undefined, undefined, undefined, undefined, true]);
  sky.take({ value: whole(1), lane: 0, y: 0 });
  expect(sky.outcome).toBe(false);
});

/** Returns the lanterns that make the missing number. Prefers those that have just appeared, as a child does. */
function find(left: number, from: readonly Lantern[], count = MOST): Lantern[] | undefined {
  // Comes before the check of `count`, so that a sum of exactly four lanterns is accepted.
  if (!left) return [];
  for (const [i, lantern] of left > 0 && count ? from.entries() : []) {
    const rest = find(left - lantern.value.top, from.slice(i + 1), count - 1);
    if (rest) return [lantern, ...rest];
  }
  return undefined;
}

const GIVES_UP = 1_200_000;

/**
 * Simulates a game with sums, and returns its duration. A child needs about `think` milliseconds for a star, and takes
 * a wrong lantern one time in ten. Without `think`, a random lantern is tapped every `gap` milliseconds.
 */
function playSums(height: number, think?: number, gap = 350): number {
  const sky = new Sky('normal', height);
  let [next, pause] = [0, 0];
  let plan: Lantern[] = [];
  for (let now = 0; now < GIVES_UP; now += 50) {
    if (now && now % 30_000 === 0) sky.speedUp();
    sky.rise(50);
    if (now < next || !sky.lanterns.length) continue;
    const missing = 24 - (sky.sum?.top ?? 0);
    if (!think) plan = [pick(sky.lanterns)];
    else if (!plan.length || !sky.lanterns.includes(plan[0]!)) {
      plan =
        find(
          missing,
          [...sky.lanterns].sort((a, b) => a.y - b.y),
        ) ?? [];
      // Spreads the thinking time over the plan: with 5000 ms, a factor of 1 and two lanterns,
      // each takes 2500 ms. Without a plan, about a tenth of the time passes before the next
      // attempt.
      pause = (think * (0.5 + random())) / (plan.length || 10);
      next = now + pause;
      continue;
    } else if (random() < 0.1) plan = [pick(sky.lanterns)];
    sky.touch();
    sky.take(plan.shift()!);
    next = now + Math.max(gap, pause);
    if (sky.outcome) sky.shine();
    else if (sky.outcome === false) {
      sky.letGo(...sky.hung);
      // Must come before `restAfter`, which needs the new count: 1200 ms after the first mistake,
      // 2400 after the second, then 3000.
      sky.miss();
      next = now + restAfter(sky.mistakes);
    }
    if (sky.stars === STARS) return now / 1000;
  }
  return Infinity;
}

test.each([450, 930, 1410])('in a sky %s high, slow pupils can win, and random taps can’t', (height) => {
  seedRandom(height);
  // The eighth of 15 sorted durations is the median, so a few unlucky games don't matter.
  const middle = (think: number) => Array.from({ length: 15 }, () => playSums(height, think)).sort((a, b) => a - b)[7]!;
  expect(middle(5000)).toBeLessThan(150);
  expect(middle(15_000)).toBeLessThan(400);
  expect(middle(45_000)).toBeLessThan(1200);
  // Infinity means no win within 20 minutes of game time. `gap` is in both lists so that a failure
  // shows it.
  for (const gap of [150, 350, 700])
    expect([gap, ...Array.from({ length: 4 }, () => playSums(height, undefined, gap))]).toEqual([
      gap,
      ...Array<number>(4).fill(Infinity),
    ]);
});

test.each([
  ['12', 12, 1],
  ['60', 60, 5],
  ['120', 120, 8],
])('all signs: a pupil who needs %s seconds for four numbers solves most of them', (_, seconds, most) => {
  seedRandom(seconds);
  const games = Array.from({ length: 20 }, () => {
    const sky = new Sky('signs', 900);
    let [lost, begun] = [0, 0];
    let need = 0;
    for (let now = 0; sky.stars < STARS; now += 200) {
      if (sky.rise(200)) lost++;
      // Thinking starts once all four lanterns are there, and lasts 0.4 to 1.6 times `seconds`, so
      // 24 to 96 seconds for 60.
      if (sky.lanterns.length < MOST) [begun, need] = [now, seconds * 1000 * (0.4 + 1.2 * random())];
      else if (now - begun >= need) sky.shine();
    }
    return lost;
  });
  expect(games.reduce((sum, lost) => sum + lost) / games.length).toBeLessThanOrEqual(most);
});

test('four numbers don’t fly away while the pupil is busy with them', () => {
  seedRandom(3);
  const sky = new Sky('signs', 900);
  for (let ms = 0; ms < 200_000; ms += 200) {
    // Each touch counts as busy for 10 seconds, so one every 5 seconds keeps the set beyond its 90
    // seconds.
    if (ms % 5000 === 0) sky.touch();
    expect(sky.rise(200)).toBe(undefined);
  }
  expect(sky.lanterns.every(({ y }) => y < 900)).toBe(true);
  // After a wrong attempt their time is over, so they fly away.
  sky.again(true);
  // The time is already used up, so with the busy state cleared, the very next step returns the
  // solution.
  expect(isGoal(sky.rise(200)!)).toBe(true);
});
