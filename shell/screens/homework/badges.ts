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
