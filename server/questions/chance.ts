import { seeded as numbersFrom, type Random } from '../../protocol/random';

export { shuffle, type Random } from '../../protocol/random';

/** Returns random numbers for a seed. The factor makes sure that neighbouring seeds give different numbers. */
export const randomFrom = (seed: number): Random => numbersFrom(seed * 2654435761);

export const below = (random: Random, count: number) => Math.floor(random() * count);

export const pick = <T>(random: Random, list: readonly T[]): T => list[below(random, list.length)]!;

const chunk = 10 ** 15;

/** Returns a random whole number from `low` to `high`, both included. */
export function between(random: Random, low: bigint, high: bigint): bigint {
  const count = high - low + 1n;
  if (count <= chunk) return low + BigInt(below(random, Number(count)));
  let drawn = 0n;
  for (let room = 1n; room < count * 1000n; room *= BigInt(chunk)) {
    drawn = drawn * BigInt(chunk) + BigInt(below(random, chunk));
  }
  return low + (drawn % count);
}

/**
 * Draws things that are different from each other. If there are no new ones left, for example with few digits, one
 * comes again as late as possible.
 */
export class Variety<T> {
  private readonly drawn = new Map<string, number>();
  private count = 0;

  constructor(private readonly nameOf: (thing: T) => string) {}

  draw(make: () => T): T {
    let best = make();
    const age = (thing: T) => this.count - (this.drawn.get(this.nameOf(thing)) ?? -Infinity);
    for (let tries = 0; tries < 12 && age(best) < Infinity; tries++) {
      const other = make();
      if (age(other) > age(best)) best = other;
    }
    this.drawn.set(this.nameOf(best), this.count++);
    return best;
  }
}
