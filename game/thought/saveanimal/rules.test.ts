/*
 * Draws 200 yards for each level of each mode, because a single random draw could be right by
 * luck.
 */
import { expect, test } from 'vitest';
import { LEVELS, levelOf, type Mode } from './levels';
import { CAGES, Yard } from './rules';

test.each(['10', '24', '100'] as Mode[])('sums of %s: each key opens one cage, and each cage has one key', (mode) => {
  for (let level = 1; level <= LEVELS; level++) {
    const rules = levelOf(mode, level);
    for (let round = 0; round < 200; round++) {
      const yard = new Yard(Number(mode), rules);
      const cages = yard.keys.map((_, key) => yard.locks.filter((_, cage) => yard.judge(key, cage) === 'right').length);
      expect(cages).toEqual(Array(CAGES).fill(1));
      // No two keys may share a cage.
      expect(new Set(yard.keys.map((_, key) => yard.cageOf(key))).size).toBe(CAGES);
      // A twin number is on two keys, so 2 twins leave three different numbers on five keys.
      expect(new Set(yard.keys.map(({ number }) => number)).size).toBe(CAGES - rules.twins);
      for (const { number } of yard.locks) expect(number).toBeGreaterThan(0);
    }
  }
});
