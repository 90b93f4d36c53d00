import { expect, test } from 'vitest';
import { seedRandom } from '../../../engine';
import { freeHole, MoleField } from './field';

test('at most half of the numbers are visible together, each only once, until all are collected', () => {
  seedRandom(5);
  const field = new MoleField(['3', '3', '-5', '12']);
  expect(field.draw()).toBe('');
  field.release('3');
  expect([field.draw(), field.draw()]).toEqual(['3', '']);
  field.release('3');
  // The second 3 waits until the first one has gone.
  for (let i = 0; i < 20; i++) expect(field.draw()).toBe('');
  field.missed('3');
  expect(field.collected).toBe(0);
  for (const term of ['-5', '12']) field.release(term);

  const out: string[] = [];
  for (let i = 0; i < 100; i++) out.push(...[field.draw()].filter(Boolean));
  expect(new Set(out).size).toBe(2);
  for (const term of out) field.collect(term);
  for (let i = 0; !field.isDone && i < 200; i++) {
    const term = field.draw();
    if (term) field.collect(term);
  }
  expect([field.collected, field.isDone, field.draw()]).toEqual([4, true, '']);
});

test('no mole comes up when all holes are occupied', () => {
  expect(freeHole(() => false)).toBeUndefined();
  expect(freeHole(() => true)).toBeLessThan(9);
});
