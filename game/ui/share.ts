/** How many of so many things are done when this share of the way is; shares such as 0.1 + 0.2 aren't quite exact. */
export const doneOf = (count: number, share: number): number => Math.floor(count * share + 1e-6);

/** The same with the one that has begun. */
export const begunOf = (count: number, share: number): number => Math.ceil(count * share - 1e-6);
