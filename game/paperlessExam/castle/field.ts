import type { Node } from '../../../engine';
import type { Sound } from '../../../art/addresses';
import type { MapPlace } from '../../../protocol/contest/castle';
import type { BulletManager } from './bullets';
import type { MonsterContainer } from './monster';

/** Where somebody's feet are on the map. */
export interface BasePosition {
  baseX: number;
  baseY: number;
}

/** What is aimed at: `z` is the height above the ground place (x, y). */
export interface MapPoint {
  x: number;
  y: number;
  z: number;
}

/** The map as its figures see it. Whoever stands on it is a child of `gameBox`, with its foot's y as `zOrder`. */
export interface CastleField {
  readonly gameBox: Node;
  /** By the user's id. */
  readonly userRolePositions: Map<number, BasePosition>;
  readonly monsters: readonly MonsterContainer[];
  readonly monsterIds: ReadonlyMap<MonsterContainer, number>;
  /** The ways by "path1" to "path5". */
  readonly monstersPath: Readonly<Record<string, { path: readonly MapPlace[] }>>;
  readonly activePath: number;
  readonly bulletManager: BulletManager;
  readonly hitSound: Sound;
  readonly hit2Sound: Sound;
  /** The nodes of the places for roles, 1 to 20. */
  readonly [point: `point${number}`]: Node | undefined;
  getMonsterPosition(monster: MonsterContainer): MapPoint | undefined;
}
