import { shuffle } from '../../../engine/random';

/** Every number is there once as n and once as -n, which is shown by its beads. */
export const boardOf = (numbers: readonly number[]): number[] => shuffle(numbers.flatMap((n) => [n, -n]));

export const isPair = (a: number, b: number): boolean => a === -b;

/** Two cards of one kind can't be linked: that is no mistake, only another choice. */
export const isOneKind = (a: number, b: number): boolean => a > 0 === b > 0;
