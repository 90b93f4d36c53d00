import type { CastleRoleInfo } from '../../protocol/contest/castle';
import type { Monster, Near } from './monsters';

/** How a role's strike is shared among who is near, the nearest first: whom it hits, and for how many HP. */
export function hitsOf(
  { roleId, splashRadius = 0, maxSplashTargets = 0 }: CastleRoleInfo,
  near: readonly Near[],
  strength: number,
  clones: number,
): [Monster, number][] {
  const [nearest] = near;
  if (!nearest) return [];
  if (maxSplashTargets) {
    const splash = near
      .filter(({ monster, s }) => monster !== nearest.monster && Math.abs(s - nearest.s) <= splashRadius)
      .slice(0, maxSplashTargets);
    // A stone hits one hardest. The fewer there are, the harder each is hit: no strike is worth less than another.
    const first = roleId === 1 ? 2 : 1;
    const part = strength / (first + splash.length);
    return [[nearest.monster, first * part], ...splash.map(({ monster }): [Monster, number] => [monster, part])];
  }
  switch (roleId) {
    case 3:
      return [[near.reduce((a, b) => (b.s > a.s ? b : a)).monster, strength]];
    case 6:
      return [[nearest.monster, strength * (1 + clones / 5)]];
    default:
      return [[nearest.monster, strength]];
  }
}
