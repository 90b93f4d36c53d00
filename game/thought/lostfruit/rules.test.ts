import { expect, test } from 'vitest';
import { LEVELS, rulesOf, type Mode } from './levels';
import { Picnic } from './rules';

test.each(['simple', 'medium', 'difficult'] as Mode[])(
  '%s: each taken fruit only fits its own place, and each level takes more fruits',
  (mode) => {
    let last = 0;
    for (let level = 1; level <= LEVELS; level++) {
      const { taken } = rulesOf(mode, level);
      const picnic = new Picnic(taken);
      expect([new Set(picnic.fruits).size, new Set(picnic.taken).size, taken > last]).toEqual([12, taken, true]);
      const [first, second] = picnic.taken as [number, number];
      expect([picnic.put(first, second), picnic.put(first, first), picnic.qright, picnic.qwrong]).toEqual([
        false,
        true,
        1,
        1,
      ]);
      for (const place of picnic.taken) picnic.put(place, place);
      expect(picnic.empty.size).toBe(0);
      last = taken;
    }
  },
);
