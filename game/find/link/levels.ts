import { randomInt, shuffle } from '../../../engine/random';

export interface Level {
  pairs: number;
  columns: number;
  min: number;
  max: number;
  /** Groups of numbers whose beads look alike, with two or four numbers each. */
  alike?: 2 | 4;
}

const level = (pairs: number, columns: number, [min, max]: readonly [number, number], alike?: 2 | 4): Level => ({
  pairs,
  columns,
  min,
  max,
  alike,
});

export const levels: readonly Level[] = [
  // Beads up to 4 can simply be counted.
  level(4, 4, [1, 4]),
  level(4, 4, [1, 9]),
  level(6, 4, [1, 9]),
  level(6, 4, [10, 99]),
  level(8, 4, [10, 99]),
  level(8, 4, [10, 99], 2),
  level(10, 5, [10, 99], 2),
  level(10, 5, [100, 999], 2),
  level(12, 6, [100, 999], 2),
  level(12, 6, [1000, 9999], 4),
];

/** Returns the number with the upper bead of this place (1, 10, 100 ...) moved. */
const turned = (number: number, place: number): number =>
  number + (Math.floor(number / place) % 10 >= 5 ? -5 : 5) * place;

/**
 * Returns the number and the ones that differ from it by one or two upper beads. Returns nothing if one of them is out
 * of range.
 */
function relatives(number: number, { min, max, alike = 2 }: Level): number[] {
  const places = shuffle([...String(number)].map((_, i) => 10 ** i)).slice(0, alike / 2);
  const all = places.reduce((found, place) => [...found, ...found.map((one) => turned(one, place))], [number]);
  return all.every((one) => one >= min && one <= max) ? all : [];
}

/** Returns the numbers of a board, all different. */
export function drawNumbers(level: Level): number[] {
  const { pairs, min, max, alike } = level;
  if (max < 10) return shuffle(Array.from({ length: max - min + 1 }, (_, i) => min + i)).slice(0, pairs);
  const numbers = new Set<number>();
  while (numbers.size < pairs) {
    const found = alike ? relatives(randomInt(min, max), level) : [randomInt(min, max)];
    if (!found.some((one) => numbers.has(one))) for (const one of found) numbers.add(one);
  }
  return [...numbers];
}
