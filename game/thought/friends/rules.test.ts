import { beforeEach, expect, test } from 'vitest';
import { seedRandom } from '../../../engine/random';
import { createNum, FISH, isPair, Sea } from './rules';

beforeEach(() => seedRandom(4));

test('there is always a pair to find, from the first fish to the fiftieth pair', () => {
  for (let round = 0; round < 40; round++) {
    const sea = new Sea();
    for (let i = 1; i <= FISH; i++) sea.createFish(i === FISH);
    for (let pair = 0; pair < 50; pair++) {
      expect(sea.fish).toHaveLength(FISH);
      expect(sea.fish.every((number) => number >= 1 && number < 100)).toBe(true);
      const one = sea.fish.find((number, i) => sea.fish.some((other, j) => i !== j && isPair(number, other)))!;
      expect(one).toBeDefined();
      const at = sea.fish.indexOf(one);
      const other = sea.fish.find((number, i) => i !== at && isPair(one, number))!;
      expect(sea.match(one, other)).toBe(one + other === 10 ? 10 : 20);
      sea.createFish();
      sea.createFish(true);
    }
  }
});

test('the range of the numbers depends on how many pairs were found', () => {
  const all = (found: number) => new Set(Array.from({ length: 600 }, () => createNum(found)));
  expect([...all(0)].sort()).toEqual([1, 2, 3, 4, 5]);
  expect(Math.max(...all(7))).toBe(50);
  expect([...all(12)].every((number) => number % 5 === 0)).toBe(true);
  expect(all(16).size).toBe(50);
});
