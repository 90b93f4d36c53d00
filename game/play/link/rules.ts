import { shuffle } from '../../../engine/random';

/** Returns the cards in random order. Each number appears as n, and as -n, which is shown as beads. */
export const boardOf = (numbers: readonly number[]): number[] => shuffle(numbers.flatMap((n) => [n, -n]));

export const isPair = (a: number, b: number): boolean => a === -b;

/**
 * Whether both cards show digits, or both show beads. Tapping such a pair is no mistake, but only changes the choice.
 */
export const isOneKind = (a: number, b: number): boolean => a > 0 === b > 0;
