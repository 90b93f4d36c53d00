import { seeded, shuffle as shuffled, type Random } from '../protocol/random';
import { testSetup } from './test-setup';

let next: Random = Math.random;

/** Returns a number from 0 up to, but not including, 1. */
export const random = (): number => next();

/** Makes all following random numbers depend on the seed, so that two runs with the same seed are equal. */
export function seedRandom(seed: number): void {
  next = seeded(seed);
}

if (testSetup) seedRandom(testSetup.seed);

/** Returns a whole number from `min` to `max`, both included. */
export const randomInt = (min: number, max: number): number => min + Math.floor(random() * (max - min + 1));

/** Returns a random item of the list. */
export function pick<T>(list: readonly T[]): T {
  if (!list.length) throw new Error("Can't pick from an empty list.");
  return list[randomInt(0, list.length - 1)] as T;
}

/** Returns a new list with the same items in random order. */
export const shuffle = <T>(list: readonly T[]): T[] => shuffled(random, list);
