import { pick, random, randomInt, shuffle } from '../../../engine/random';
import type { Level } from './levels';

/** A tray full of cookies, numbered row by row, and the sprite's way through it. */
export interface Tray {
  columns: number;
  rows: number;
  numbers: readonly number[];
  route: readonly number[];
  sum: number;
  /** The sum and three wrong answers, in ascending order. */
  options: readonly number[];
}

/** Returns the places next to this one. */
export function neighbours(place: number, { columns, rows }: Pick<Tray, 'columns' | 'rows'>): number[] {
  const [column, row] = [place % columns, Math.floor(place / columns)];
  return [
    ...(column ? [place - 1] : []),
    ...(column < columns - 1 ? [place + 1] : []),
    ...(row ? [place - columns] : []),
    ...(row < rows - 1 ? [place + columns] : []),
  ];
}

/** Finds a random way from place to place. It begins in the left column and uses no place twice. */
function findRoute(level: Level): number[] {
  const goOn = (route: readonly number[]): number[] | undefined => {
    if (route.length === level.cookies) return [...route];
    const free = neighbours(route.at(-1)!, level).filter((place) => !route.includes(place));
    for (const place of shuffle(free)) {
      const found = goOn([...route, place]);
      if (found) return found;
    }
    return undefined;
  };
  for (const row of shuffle(Array.from({ length: level.rows }, (_, i) => i))) {
    const found = goOn([row * level.columns]);
    if (found) return found;
  }
  throw new Error('No path through the tray has enough cookies.');
}

/** Returns the numbers on the way. Their sum never falls below 0, and no number cancels the previous one. */
function drawTerms({ cookies, min, max, hasMinus }: Level): number[] {
  const terms: number[] = [];
  let sum = 0;
  while (terms.length < cookies) {
    const number = randomInt(min, max);
    const before = terms.at(-1);
    const term = hasMinus && number <= sum && random() < 0.5 ? -number : number;
    if (before !== undefined && term === -before) continue;
    terms.push(term);
    sum += term;
  }
  return sum > 0 && (!hasMinus || terms.some((term) => term < 0))
    ? terms
    : drawTerms({ cookies, min, max, hasMinus } as Level);
}

/**
 * Returns the answers. Wrong ones differ by 1, by 10 or by both, so that the last digit alone isn't enough. Small
 * answers are consecutive numbers.
 */
export function optionsFor(sum: number): number[] {
  if (sum < 10) {
    const first = randomInt(Math.max(1, sum - 3), sum);
    return [0, 1, 2, 3].map((more) => first + more);
  }
  const one = pick([-1, 1]);
  const ten = sum > 11 ? pick([-10, 10]) : 10;
  return [sum, sum + one, sum + ten, sum + ten + one].sort((a, b) => a - b);
}

/** Makes a new tray, whose sum differs from the last one. */
export function deal(level: Level, last?: number): Tray {
  const { columns, rows, min, max, hasMinus } = level;
  const route = findRoute(level);
  let terms = drawTerms(level);
  const sumOf = (all: readonly number[]) => all.reduce((sum, term) => sum + term, 0);
  while (sumOf(terms) === last) terms = drawTerms(level);
  const numbers = Array.from({ length: columns * rows }, (_, place) => {
    const step = route.indexOf(place);
    if (step >= 0) return terms[step]!;
    return randomInt(min, max) * (hasMinus && random() < 0.4 ? -1 : 1);
  });
  const sum = sumOf(terms);
  return { columns, rows, numbers, route, sum, options: optionsFor(sum) };
}

/** Writes the terms as a calculation, for example "7-3+12". */
export const written = (terms: readonly number[]): string =>
  terms.map((term, i) => (i && term > 0 ? `+${term}` : String(term))).join('');
