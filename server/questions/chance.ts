/** Gives a number from 0 up to 1, as `Math.random` does. */
export type Random = () => number;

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
