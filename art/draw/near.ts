const pairs = (name: string) => new Set(Array.from(name, (sign, i) => (name[i - 1] ?? ' ') + sign));

/**
 * Suggests similar names for an error message about an unknown one. Names that contain it come first, then those that
 * share most pairs of letters.
 */
export function near(name: string, known: Iterable<string>): string {
  const own = pairs(name);
  const likeness = (other: string) => {
    const its = pairs(other);
    const shared = [...its].filter((pair) => own.has(pair)).length / (own.size + its.size);
    return other.includes(name) ? 1 + shared : shared;
  };
  const found = Array.from(known, (other) => ({ other, like: likeness(other) }))
    .filter(({ like }) => like > 0.2)
    .sort((a, b) => b.like - a.like)
    .slice(0, 5);
  return found.length ? `; similar names: ${found.map(({ other }) => other).join(', ')}` : '';
}
