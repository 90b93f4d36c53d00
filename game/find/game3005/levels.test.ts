import { expect, test } from 'vitest';
import { seedRandom } from '../../../engine';
import { tables } from './levels';
import { planSwaps } from '../../play/boxes/plan';

const gridOf = (columns: number, rows: number) =>
  Array.from({ length: columns }, (_, x) => Array.from({ length: rows }, (_, y) => x * rows + y));

test('every level, a hundred times: box 0 moves on, no box is in two swaps, neighbours change places', () => {
  for (const [name, levels] of Object.entries(tables)) {
    levels.forEach(({ columns, rows, steps, lines }, i) => {
      const level = `${name} ${i + 1}`;
      for (let seed = 0; seed < 100; seed++) {
        seedRandom(seed);
        const grid = gridOf(columns, rows);
        const plans = planSwaps(grid, steps, lines);
        expect(
          plans.map(({ length }) => length),
          level,
        ).toEqual(Array(lines).fill(steps));
        const first = plans[0]!.slice(0, Math.ceil(steps / 2));
        expect(
          first.every((swap) => swap?.includes(0)),
          `${level}: box 0 rests too early`,
        ).toBe(true);
        expect(plans.slice(0, 2).flat().every(Boolean), `${level}: a line rests`).toBe(true);
        const cells = new Map(grid.flatMap((column, x) => column.map((number, y) => [number, [x, y]] as const)));
        for (let step = 0; step < steps; step++) {
          const swaps = plans.flatMap((plan) => plan.slice(step, step + 1)).filter((swap) => swap !== undefined);
          const moved = swaps.flat();
          if (new Set(moved).size !== moved.length) throw new Error(`${level}: a box in two swaps`);
          for (const [a, b] of swaps) {
            const [from, to] = [cells.get(a)!, cells.get(b)!];
            const isNear = Math.abs(from[0]! - to[0]!) <= 1 && Math.abs(from[1]! - to[1]!) <= 1;
            if (!isNear && rows > 1) throw new Error(`${level}: ${a} and ${b} lie apart`);
            cells.set(a, to).set(b, from);
          }
        }
      }
    });
  }
});

test('small grids: whoever has no room rests', () => {
  expect(planSwaps(gridOf(4, 1), 0)).toEqual([[]]);
  expect(planSwaps(gridOf(4, 1), NaN)).toEqual([[]]);
  expect(planSwaps(gridOf(2, 1), 3)[0]!.every((swap) => swap?.includes(0) && swap.includes(1))).toBe(true);
  expect(planSwaps(gridOf(2, 1), 3, 2)[1]).toEqual([undefined, undefined, undefined]);
  const [, second, third, fourth] = planSwaps(gridOf(2, 2), 8, 4);
  expect(second!.every(Boolean)).toBe(true);
  expect([...third!, ...fourth!].some(Boolean)).toBe(false);
});
