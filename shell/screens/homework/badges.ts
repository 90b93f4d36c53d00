/** Twenty-one stars are a moon, four moons a sun, four suns a crown. */
const steps = [
  ['crown', 4 * 4 * 21],
  ['sun', 4 * 21],
  ['moon', 21],
  ['star-on', 1],
] as const;

/** The times that a pupil has checked in, as four counters. */
export function badgesOf(times: number) {
  let left = times;
  return steps.map(([name, worth]) => {
    const count = Math.floor(left / worth);
    left -= count * worth;
    return { name, count };
  });
}
