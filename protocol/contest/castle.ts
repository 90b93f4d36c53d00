/** A position on the map: the foot of the figure that is shown there. */
export interface MapPlace {
  x: number;
  y: number;
}

const places = (text: string): MapPlace[] =>
  text.split(' ').map((pair) => {
    const [x, y] = pair.split(',').map(Number);
    return { x: x!, y: y! };
  });

/** The monsters' routes on maps 1 to 5, from the right edge to the wall. */
export const routes: readonly MapPlace[][] = [
  '1879,607 1132,607 1132,475 641,475 641,607 333,607',
  '1879,618 1602,618 1602,728 1287,728 1287,412 861,412 861,728 538,728 538,618 333,618',
  '1879,618 1602,618 1602,512 1496,512 1496,406 1284,406 1284,512 1178,512 1178,618 1072,618 1072,724 966,724 966,830 754,830 754,724 648,724 648,618 538,618 333,618',
  '1879,618 1496,618 1496,406 1072,406 1072,830 648,830 648,618 333,618',
  '1879,618 1496,618 1496,830 1072,830 1072,406 648,406 648,618 333,618',
].map(places);

/** Points 1 to 4 are on the wall and the same on every map. Points 5 to 20 are in the field. */
const wallPoints = places('106,214 106,418 106,623 107,827');
const fieldPoints: readonly MapPlace[][] = [
  '765,603 978,602 956,385 1246,516 1315,723 414,723 1564,518 1728,723 1405,516 1520,723 1114,385 508,515 1120,723 785,385 626,385 627,723',
  '697,450 997,541 997,688 1069,836 1132,688 386,756 1132,541 1537,836 1424,593 1334,836 1423,447 388,450 753,836 543,450 697,598 577,836',
  '642,523 1068,523 748,633 1068,847 960,633 388,742 1173,417 1285,633 1494,633 1173,742 1392,523 388,523 1392,297 517,523 856,738 517,742',
  '790,557 922,708 1210,286 790,406 1339,286 394,738 1210,687 1339,687 1652,738 922,406 1339,536 450,502 922,557 1210,536 790,708 537,738',
  '790,545 922,696 791,286 1212,423 922,286 394,738 1212,725 1341,725 1652,738 1341,423 1341,574 450,502 922,545 1212,574 790,696 537,738',
].map(places);
export const POINT_COUNT = 20;
const wallCount = wallPoints.length;

export const pointKind = (pointId: number): 's1' | 's2' => (pointId <= wallCount ? 's1' : 's2');

/** Returns the positions in the field of a map from 1 to 5. */
export const fieldPlaces = (map: number): readonly MapPlace[] => fieldPoints[map - 1]!;

export const pointPlace = (map: number, pointId: number): MapPlace =>
  [...wallPoints, ...fieldPoints[map - 1]!][pointId - 1]!;

export interface CastleRoleInfo {
  roleId: number;
  name: string;
  /** Where the role can be placed: on the wall ('s1') or in the field ('s2'). */
  allowChooseIn: 's1' | 's2';
  /** Range in pixels. */
  range: number;
  atk: number;
  /** Milliseconds from the answer until the hit is visible. */
  delay: number;
  /** An attack also hits up to `maxSplashTargets` other monsters within this distance of its target. */
  splashRadius?: number;
  maxSplashTargets?: number;
}

const role = (
  roleId: number,
  name: string,
  allowChooseIn: 's1' | 's2',
  range: number,
  atk: number,
  delay: number,
): CastleRoleInfo => ({ roleId, name, allowChooseIn, range, atk, delay });

/** Range of the roles in the field, in pixels. */
const FIELD_RANGE = 330;

export const roles: readonly CastleRoleInfo[] = [
  // Roles on the wall reach the whole route.
  { ...role(1, '投石手', 's1', Infinity, 17, 700), splashRadius: 130, maxSplashTargets: 2 },
  role(2, '重炮手', 's1', Infinity, 16, 1000),
  role(3, '火法师', 's1', Infinity, 15, 800),
  role(4, '冰法师', 's1', Infinity, 15, 800),
  role(5, '小道士', 's2', FIELD_RANGE, 17, 900),
  role(6, '老道长', 's2', FIELD_RANGE, 13, 900),
  { ...role(7, '风精灵', 's2', FIELD_RANGE, 17, 600), splashRadius: Infinity, maxSplashTargets: 3 },
  role(8, '行者', 's2', FIELD_RANGE, 14, 900),
];

/** Number of right answers that earn a skill. */
export const SKILL_ANSWERS = 10;
/** Number of right answers that earn a clone, and the largest number of clones. */
const CLONE_ANSWERS = 5;
const MOST_CLONES = 3;
export const clonesFor = (right: number): number => Math.min(MOST_CLONES, Math.floor(right / CLONE_ANSWERS));

export type MonsterKind = 'green' | 'dcr' | 'purple' | 'food';

export const monsters: Readonly<Record<MonsterKind, { name: string; pace: number; weight: number; harm: number }>> = {
  green: { name: '绿色史莱姆', pace: 1, weight: 1, harm: 5 },
  dcr: { name: '小旋风', pace: 1.4, weight: 0.6, harm: 4 },
  purple: { name: '紫色史莱姆', pace: 0.8, weight: 2.2, harm: 10 },
  food: { name: '大胃怪', pace: 0.8, weight: 7, harm: 40 },
};

/** Monsters of each wave, in order of appearance, and their hit points per player. */
export const waves: readonly { hp: number; monsters: readonly (readonly [count: number, kind: MonsterKind])[] }[] = [
  { hp: 50, monsters: [[4, 'green']] },
  {
    hp: 70,
    monsters: [
      [4, 'green'],
      [2, 'dcr'],
    ],
  },
  {
    hp: 85,
    monsters: [
      [2, 'purple'],
      [4, 'green'],
    ],
  },
  {
    hp: 100,
    monsters: [
      [3, 'green'],
      [5, 'dcr'],
    ],
  },
  {
    hp: 110,
    monsters: [
      [3, 'purple'],
      [4, 'green'],
    ],
  },
  {
    hp: 120,
    monsters: [
      [1, 'food'],
      [5, 'green'],
    ],
  },
];

/** Seconds in which a monster of pace 1 walks the whole route. */
const CROSSING = 50;

const distance = (a: MapPlace, b: MapPlace) => Math.hypot(a.x - b.x, a.y - b.y);

export const routeLength = (map: number): number =>
  routes[map - 1]!.reduce((sum, place, i, way) => sum + (i ? distance(way[i - 1]!, place) : 0), 0);

/** Returns the speed of a monster in pixels per second, while nothing slows it down. */
export const speedOf = (map: number, kind: MonsterKind): number => (routeLength(map) / CROSSING) * monsters[kind].pace;

/** Returns the position after `s` pixels of a map's route. */
export function placeAt(map: number, s: number): MapPlace {
  const way = routes[map - 1]!;
  let left = Math.max(0, s);
  for (let i = 1; i < way.length; i++) {
    const [from, to] = [way[i - 1]!, way[i]!];
    const length = distance(from, to);
    if (left <= length) {
      const share = left / length;
      return { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
    }
    left -= length;
  }
  return way.at(-1)!;
}

/** Returns how far monsters have walked when they first come within reach of a position. */
function reachedAt(map: number, { x, y }: MapPlace): number {
  const length = routeLength(map);
  for (let s = 0; s < length; s += 10) {
    const at = placeAt(map, s);
    if (Math.hypot(at.x - x, at.y - y) <= FIELD_RANGE) return s;
  }
  return length;
}

/**
 * Number of positions used in the field. Only the ones that monsters reach first are used, because defeated monsters
 * never reach the others.
 */
const EARLY = 8;
const open = new Map<number, readonly number[]>();

/** Returns the sum of the distances to the two nearest other positions. */
function freedom(place: MapPlace, others: readonly MapPlace[]): number {
  const [, first = 0, second = 0] = others.map((other) => distance(place, other)).sort((a, b) => a - b);
  return first + second;
}

/** Returns the points of a map where roles can be placed. */
export function openPoints(map: number): readonly number[] {
  const known = open.get(map);
  if (known) return known;
  const field = fieldPlaces(map).map((place, i) => ({ ...place, id: wallCount + i + 1, s: reachedAt(map, place) }));
  // Takes one more than needed, and then drops the most crowded one, so that there is room for the names.
  const first = field.sort((a, b) => a.s - b.s).slice(0, EARLY + 1);
  const [crowded] = [...first].sort((a, b) => freedom(a, first) - freedom(b, first));
  const ids = first.filter((one) => one !== crowded).map(({ id }) => id);
  const points = [...wallPoints.map((_, i) => i + 1), ...ids.sort((a, b) => a - b)];
  open.set(map, points);
  return points;
}
