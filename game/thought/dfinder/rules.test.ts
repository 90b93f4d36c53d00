import { expect, test } from 'vitest';
import { differences, PICTURE } from '../../../art/games/dfinder';
import { deal, LEVELS, limitOf, Search } from './rules';

test('the differences of a picture are inside it and don’t overlap', () => {
  for (const all of differences) {
    expect(new Set(all.map(({ patch }) => patch)).size).toBe(10);
    for (const [i, one] of all.entries()) {
      expect(
        one.x >= 0 && one.y >= 0 && one.x + one.width <= PICTURE.width && one.y + one.height <= PICTURE.height,
      ).toBe(true);
      const met = all.slice(i + 1).filter((other) => {
        if (other.patch === one.patch) return false;
        const apart = one.x + one.width <= other.x || other.x + other.width <= one.x;
        return !apart && !(one.y + one.height <= other.y || other.y + other.height <= one.y);
      });
      expect(met.map(({ patch }) => [one.patch, patch])).toEqual([]);
    }
  }
});

test('each level has one more difference, and a tap on the centre finds each of them once', () => {
  for (let set = 1; set <= differences.length; set++) {
    for (let level = 1; level <= LEVELS; level++) {
      const search = new Search(deal(set, level));
      expect(new Set(search.hidden.map(({ patch }) => patch)).size).toBe(level + 1);
      for (const one of search.hidden) {
        const [x, y] = [one.x + one.width / 2, one.y + one.height / 2];
        expect([search.tap(x, y), search.tap(x, y)]).toEqual([one, 'known']);
      }
      expect([search.isDone, search.qwrong]).toEqual([true, 0]);
    }
  }
  expect([1, 5].map((level) => limitOf(level) / 1000)).toEqual([30, 70]);
});

test('the last level has other differences when it is played again', () => {
  for (let set = 1; set <= differences.length; set++) {
    const name = () =>
      deal(set, LEVELS)
        .map(({ patch, shows }) => `${patch}-${shows}`)
        .sort()
        .join();
    expect(new Set(Array.from({ length: 40 }, name)).size).toBeGreaterThan(34);
  }
});

test('a tap beside a small difference finds it, and a tap between two finds the nearer one', () => {
  const small = { patch: 1, shows: 1, size: 'small', x: 400, y: 400, width: 40, height: 40 } as const;
  const large = { patch: 2, shows: 1, size: 'large', x: 460, y: 340, width: 200, height: 160 } as const;
  const search = () => new Search([large, small]);
  expect(search().tap(365, 440)).toBe(small);
  expect([search().tap(446, 420), search().tap(455, 420)]).toEqual([small, large]);
  expect([search().tap(340, 420), search().tap(340, 420, 170)]).toEqual([undefined, small]);
});
