import { seeded, shuffle as shuffled, type Random } from '../protocol/random';
import { testSetup } from './test-setup';

let next: Random = Math.random;

/** A number from 0 up to, but not including, 1. */
export const random = (): number => next();

/** From now on the numbers follow from the seed: two runs with one seed are alike. */
export function seedRandom(seed: number): void {
  next = seeded(seed);
}

if (testSetup) seedRandom(testSetup.seed);

/** A whole number from `min` to `max`, both included. */
export const randomInt = (min: number, max: number): number => min + Math.floor(random() * (max - min + 1));

/** One of the list's items. */
export function pick<T>(list: readonly T[]): T {
  if (!list.length) throw new Error('Nothing to pick from.');
  return list[randomInt(0, list.length - 1)] as T;
}

/** A new list with the same items in chance order. */
export const shuffle = <T>(list: readonly T[]): T[] => shuffled(random, list);
