import { expect, test } from 'vitest';
import { seedRandom } from '../../../engine';
import { placesAfter, planAway, planSwaps } from './plan';

const gridOf = (columns: number, rows: number) =>
  Array.from({ length: columns }, (_, x) => Array.from({ length: rows }, (_, y) => x * rows + y));

/** All field sizes that games use: columns, rows, and pairs that move at the same time. */
const sizes: readonly (readonly [columns: number, rows: number, lines: number])[] = [
  [4, 1, 1],
  [5, 1, 1],
  [3, 2, 1],
  [4, 2, 1],
  [3, 3, 1],
  [3, 2, 2],
  [4, 2, 2],
  [3, 3, 2],
  [4, 3, 2],
  [4, 3, 3],
  [4, 4, 3],
  [4, 4, 4],
  [5, 4, 4],
];

test.each(sizes)('%i x %i, %i swaps at a time: box 0 can be followed and ends elsewhere', (columns, rows, lines) => {
  for (let seed = 0; seed < 200; seed++) {
    seedRandom(seed);
    const grid = gridOf(columns, rows);
    const steps = 4 + (seed % 47);
    const plans = planAway(grid, steps, lines);
    expect(plans.map(({ length }) => length)).toEqual(Array(lines).fill(steps));
    const first = plans[0]!.slice(0, Math.ceil(steps / 2));
    if (!first.every((swap) => swap?.includes(0))) throw new Error('box 0 stops moving too early');
    if (plans[0]!.filter((swap) => swap?.includes(0)).length < 3) throw new Error('box 0 hardly moves');
    if (!plans.slice(0, 2).flat().every(Boolean)) throw new Error('a step without a swap');
    const cells = new Map(grid.flatMap((column, x) => column.map((number, y) => [number, [x, y]] as const)));
    for (let step = 0; step < steps; step++) {
      const swaps = plans.flatMap((plan) => plan.slice(step, step + 1)).filter((swap) => swap !== undefined);
      const moved = swaps.flat();
      if (new Set(moved).size !== moved.length) throw new Error('a box is in two swaps at the same time');
      for (const [a, b] of swaps) {
        const [from, to] = [cells.get(a)!, cells.get(b)!];
        const isNear = Math.abs(from[0] - to[0]) <= 1 && Math.abs(from[1] - to[1]) <= 1;
        if (!isNear && rows > 1) throw new Error(`${a} and ${b} aren't neighbours`);
        cells.set(a, to).set(b, from);
      }
    }
    const [x, y] = cells.get(0)!;
    expect([x * rows + y, x + y > 0]).toEqual([placesAfter(grid, plans).indexOf(0), true]);
  }
});

test('in small grids, swaps that have no room are left out', () => {
  expect(planSwaps(gridOf(4, 1), 0)).toEqual([[]]);
  expect(planSwaps(gridOf(4, 1), NaN)).toEqual([[]]);
  expect(planSwaps(gridOf(2, 1), 3)[0]!.every((swap) => swap?.includes(0) && swap.includes(1))).toBe(true);
  expect(planSwaps(gridOf(2, 1), 3, 2)[1]).toEqual([undefined, undefined, undefined]);
  const [, second, third, fourth] = planSwaps(gridOf(2, 2), 8, 4);
  expect(second!.every(Boolean)).toBe(true);
  expect([...third!, ...fourth!].some(Boolean)).toBe(false);
});
