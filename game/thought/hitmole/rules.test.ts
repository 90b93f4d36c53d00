import { beforeEach, expect, test } from 'vitest';
import { seedRandom } from '../../../engine/random';
import { Orchard, STEP, STEPS, waveAt } from './rules';

beforeEach(() => seedRandom(5));

test('towards the end, more figures appear and stay for less time', () => {
  const first = Array.from({ length: 1000 }, () => waveAt(0.85).figures).filter(Boolean).length;
  expect(first / 1000).toBeCloseTo(0.7, 1);
  expect([0.8, 0.6, 0.4, 0.2, 0.05].map(waveAt)).toEqual([
    { figures: 1, stayTime: 950 },
    { figures: 2, stayTime: 900 },
    { figures: 3, stayTime: 850 },
    { figures: 3, stayTime: 800 },
    { figures: 4, stayTime: 750 },
  ]);
});

test('only one sprite is up at a time, never before the first hit, and a hole stays empty after a hit', () => {
  const orchard = new Orchard();
  let sprites = 0;
  const rested = new Map<object, number>();
  for (let step = 1; step <= STEPS; step++) {
    const now = step * STEP;
    orchard.lower(now);
    const risen = orchard.raise(now);
    for (const mole of risen) expect(now - (rested.get(mole) ?? -500)).toBeGreaterThanOrEqual(500);
    const up = orchard.moles.filter((mole) => mole.isUp && mole.kind);
    expect(up.length).toBeLessThanOrEqual(1);
    if (!orchard.qright) expect(up).toEqual([]);
    // A pupil who goes on tapping the hole doesn't lose a heart for a sprite that has just begun to rise.
    for (const mole of risen) if (mole.kind) expect(orchard.hit(mole, now + 200)).toBeUndefined();
    sprites += risen.filter(({ kind }) => kind).length;
    const [mole] = risen;
    if (step < 20 || !mole || mole.kind) continue;
    expect(orchard.hit(mole, now)).toBe(0);
    expect(orchard.hit(mole, now)).toBeUndefined();
    rested.set(mole, now);
  }
  expect(orchard.timeBar).toBeCloseTo(0);
  expect(sprites).toBeGreaterThan(20);
});
