import { expect, test } from 'vitest';
import { seedRandom } from '../../../engine/random';
import { Jigsaw, PICTURE } from './rules';

const tables = [1312, 1792, 2272].map((width) => ({ width, height: 900 }));

test('pieces are thrown apart: none touches another, lies at home or beside its neighbour', () => {
  for (const table of tables)
    for (let level = 1; level <= 5; level++)
      for (let seed = 1; seed <= 5; seed++) {
        seedRandom(seed);
        const jigsaw = new Jigsaw(level, table);
        jigsaw.scatter();
        const { width, height, count } = jigsaw;
        const places = Array.from({ length: count }, (_, piece) => jigsaw.placeOf(piece));
        const knob = 0.18 * Math.min(width, height);
        places.forEach(({ x, y }, piece) => {
          expect(Math.abs(x + width / 2) + width / 2).toBeLessThanOrEqual(table.width / 2);
          for (const other of places.slice(piece + 1))
            expect(Math.max(Math.abs(other.x - x) - width, Math.abs(other.y - y) - height)).toBeGreaterThan(knob);
          expect(jigsaw.drop(piece)).toBe(0);
        });
      }
});

test('neighbours click together within reach, move as one and stay on the table', () => {
  const jigsaw = new Jigsaw(1, tables[0]!);
  jigsaw.scatter();
  const [width, height] = [PICTURE.width / 2, PICTURE.height / 2];
  jigsaw.move(0, -400, -300);
  jigsaw.move(1, -400 + width + 61, -300);
  expect(jigsaw.drop(1)).toBe(0);
  jigsaw.move(1, -400 + width + 40, -300 + 40);
  expect([jigsaw.drop(1), jigsaw.joined]).toEqual([1, 2]);
  expect(jigsaw.placeOf(1)).toEqual({ x: -400 + width, y: -300 });
  // The two are carried over the edge, and come back together.
  jigsaw.move(1, 900, 0);
  jigsaw.drop(1);
  expect([jigsaw.placeOf(0).x, jigsaw.placeOf(1).x]).toEqual([656 - 2 * width, 656 - width]);
  // Both others at once: one joins the second, and that pair the first.
  const { x, y } = jigsaw.placeOf(0);
  jigsaw.move(3, x + width, y + height);
  jigsaw.move(2, x, y + height);
  expect([jigsaw.drop(2), jigsaw.isDone]).toEqual([3, true]);
});
