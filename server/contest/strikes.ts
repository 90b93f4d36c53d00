import type { Monster, Near } from './monsters';

/** How a role's strike is shared among who is near, the nearest first: whom it hits, and for how many HP. */
export function hitsOf(roleId: number, near: readonly Near[], strength: number, clones: number): [Monster, number][] {
  const [nearest] = near;
  if (!nearest) return [];
  /** The fewer there are, the harder each is hit: no strike is worth less than another. */
  const divide = (targets: readonly Near[], parts: readonly number[]) => {
    const all = parts.slice(0, targets.length).reduce((sum, part) => sum + part, 0);
    return targets.map(({ monster }, i): [Monster, number] => [monster, (strength * parts[i]!) / all]);
  };
  switch (roleId) {
    case 1: {
      const splash = near.filter(({ monster, s }) => monster !== nearest.monster && Math.abs(s - nearest.s) <= 130);
      return divide([nearest, ...splash.slice(0, 2)], [2, 1, 1]);
    }
    case 3:
      return [[near.reduce((a, b) => (b.s > a.s ? b : a)).monster, strength]];
    case 6:
      return [[nearest.monster, strength * (1 + clones / 5)]];
    case 7:
      return divide(near.slice(0, 4), [1, 1, 1, 1]);
    default:
      return [[nearest.monster, strength]];
  }
}
