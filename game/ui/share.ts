/**
 * Returns how many of `count` things are done at this share of the way. Shares such as 0.1 + 0.2 aren't quite exact, so
 * a tiny amount is added.
 */
export const doneOf = (count: number, share: number): number => Math.floor(count * share + 1e-6);

/** Returns the same number, but includes the thing that has begun. */
export const begunOf = (count: number, share: number): number => Math.ceil(count * share - 1e-6);
