import type { parts } from './questions';

export interface Level {
  cards: number;
  right: number;
  from: readonly (keyof typeof parts)[];
}

const level = (cards: number, right: number, from: string): Level => ({
  cards,
  right,
  from: [...from] as (keyof typeof parts)[],
});

export const levels: readonly Level[] = [
  level(3, 1, 'A'),
  level(4, 1, 'A'),
  level(4, 2, 'A'),
  level(5, 2, 'AB'),
  level(6, 2, 'B'),
  level(6, 3, 'B'),
  level(7, 3, 'BC'),
  level(8, 3, 'C'),
  level(8, 4, 'C'),
  level(9, 4, 'C'),
];

export const QUESTIONS = 6;
/** Hearts at the start. The second mistake ends the round. */
export const HEARTS = 2;
/** Returns the time limit in milliseconds. */
export const limitOf = (number: number): number => (80 + 10 * number) * 1000;
