/** Badges and the number of check-ins that each is worth. 21 stars are a moon, four moons a sun, four suns a crown. */
const steps = [
  ['crown', 4 * 4 * 21],
  ['sun', 4 * 21],
  ['moon', 21],
  ['star-on', 1],
] as const;

/** Converts a number of check-ins into four counters. */
export function badgesOf(times: number) {
  let left = times;
  return steps.map(([name, worth]) => {
    const count = Math.floor(left / worth);
    left -= count * worth;
    return { name, count };
  });
}

/** How many badges of a kind make one of the next kind, from stars to crowns. */
export const exchanges = steps
  .slice(1)
  .map(([from, worth], i) => ({ from, count: steps[i]![1] / worth, to: steps[i]![0] }))
  .reverse();
