import type { CastleRoleInfo } from '../../protocol/contest/castle';
import type { Monster, Near } from './monsters';

/** Returns which monsters a strike hits, and how many HP each loses. `near` begins with the nearest. */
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
    // Role 1 throws a stone that hits the nearest monster hardest. With fewer monsters in range each is hit harder, so
    // all strikes are worth the same.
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
