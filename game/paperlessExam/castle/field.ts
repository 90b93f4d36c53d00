import type { Node } from '../../../engine';
import type { Sound } from '../../../art/addresses';
import type { MapPlace } from '../../../protocol/contest/castle';
import type { BulletManager } from './bullets';
import type { MonsterContainer } from './monster';

/** Position of somebody's feet on the map. */
export interface BasePosition {
  baseX: number;
  baseY: number;
}

/** A point to aim at. `z` is its height above the ground at (x, y). */
export interface MapPoint {
  x: number;
  y: number;
  z: number;
}

/**
 * The map as its figures know it. Everybody who stands on it is a child of `gameBox`, with the y of their feet as
 * `zOrder`.
 */
export interface CastleField {
  readonly gameBox: Node;
  /** Positions by user id. */
  readonly userRolePositions: Map<number, BasePosition>;
  readonly monsters: readonly MonsterContainer[];
  readonly monsterIds: ReadonlyMap<MonsterContainer, number>;
  /** Routes of the monsters, as "path1" to "path5". */
  readonly monstersPath: Readonly<Record<string, { path: readonly MapPlace[] }>>;
  readonly activePath: number;
  readonly bulletManager: BulletManager;
  readonly hitSound: Sound;
  readonly hit2Sound: Sound;
  /** Nodes of the places for roles, from 1 to 20. */
  readonly [point: `point${number}`]: Node | undefined;
  getMonsterPosition(monster: MonsterContainer): MapPoint | undefined;
}
