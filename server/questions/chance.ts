/** Gives a number from 0 up to 1, as `Math.random` does. */
export type Random = () => number;

/** The same numbers at every run. */
export function seeded(seed: number): Random {
  let state = seed * 2654435761;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
  };
}

export const below = (random: Random, count: number) => Math.floor(random() * count);

export const pick = <T>(random: Random, list: readonly T[]): T => list[below(random, list.length)]!;

export function shuffle<T>(random: Random, list: readonly T[]): T[] {
  const mixed = [...list];
  for (let i = mixed.length - 1; i > 0; i--) {
    const j = below(random, i + 1);
    [mixed[i], mixed[j]] = [mixed[j]!, mixed[i]!];
  }
  return mixed;
}

const chunk = 10 ** 15;

/** Any whole number from `low` to `high`, both included. */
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
 * Draws things that differ. With few digits there may be no more new ones: then one comes again, as late as possible.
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
