// Layout of the maze pictures: the positions of all things, and the ways between them. The art build and the game use
// it.
import { seeded } from '../../../protocol/random';
import { seeds } from './seeds';

export type MazeTheme = 'fish' | 'pig' | 'kite';
export type Point = readonly [x: number, y: number];
type Side = 'up' | 'down' | 'left' | 'right';

/**
 * Number of the maze picture, its position, the number of the right target counted from the left, the positions of the
 * targets, and optionally the start.
 */
type Row = readonly [maze: number, x: number, y: number, right: number, targets: readonly number[], start?: Point];

export interface MazeScene {
  /** Number of the maze picture. */
  maze: number;
  place: Point;
  start: Point;
  /** Middles of the targets, from left to right. */
  targets: readonly Point[];
  /** Index of the target that can be reached. */
  right: number;
}

interface Theme {
  /** The field inside its outer hedge. */
  field: { left: number; top: number; right: number; bottom: number };
  start: Point;
  /** Side and position of the hero's door to the field. */
  way: { side: Side; at: number };
  /** Offset from a target's position to its middle. */
  middle: Point;
}

export const themes: Record<MazeTheme, Theme> = {
  fish: {
    field: { left: 250, top: 200, right: 1520, bottom: 860 },
    start: [-71, 75],
    way: { side: 'left', at: 200 },
    middle: [60, 38],
  },
  pig: {
    field: { left: 180, top: 370, right: 1700, bottom: 850 },
    start: [1345, 789],
    way: { side: 'down', at: 1465 },
    middle: [0, 26],
  },
  kite: {
    field: { left: 200, top: 320, right: 1640, bottom: 840 },
    start: [316, 746],
    way: { side: 'down', at: 436 },
    middle: [115, 124],
  },
};

// prettier-ignore
const rows: Record<MazeTheme, readonly Row[]> = {
  fish: [
    [1, 130, 143, 1, [372, 933, 1179, 913, 1539, 889]],
    [2, 90, 143, 1, [402, 929, 1125, 895, 1651, 642]],
    [3, 48, 143, 3, [425, 924, 1163, 897, 1652, 638]],
    [4, 104, 143, 3, [346, 925, 1125, 895, 1645, 660]],
    [5, 275, 143, 1, [375, 900, 1133, 883, 1574, 666]],
    [6, 269, 143, 3, [315, 929, 1177, 887, 1694, 647]],
    [7, 254, 143, 2, [372, 927, 1154, 917, 1601, 678]],
    [8, 186, 143, 1, [428, 941, 1165, 903, 1698, 663]],
    [9, 189, 141, 2, [353, 914, 1131, 908, 1601, 678]],
    [10, 101, 143, 2, [317, 926, 1125, 895, 1601, 678]],
    [11, 258, 143, 2, [365, 928, 1124, 898, 1631, 680]],
    [12, 94, 143, 1, [344, 916, 1125, 895, 1601, 678]],
    [13, 264, 143, 3, [342, 925, 1124, 902, 1623, 676]],
    [14, 395, 140, 3, [367, 929, 1125, 895, 1637, 674]],
    [15, 286, 143, 1, [344, 933, 1125, 895, 1601, 678]],
    [16, 286, 143, 1, [333, 915, 1125, 895, 1601, 678]],
    [17, 68, 140, 2, [350, 922, 1136, 892, 1601, 678]],
    [18, 236, 142, 2, [356, 925, 1125, 895, 1601, 678]],
    [19, 346, 143, 3, [372, 929, 1125, 895, 1601, 678]],
    [20, 170, 143, 3, [368, 926, 1125, 895, 1601, 678]],
    [21, 144, 143, 2, [372, 931, 1125, 895, 1601, 678]],
    [22, 224, 143, 1, [369, 928, 1125, 895, 1601, 678]],
    [23, 245, 143, 1, [374, 929, 1125, 895, 1601, 678]],
    [24, 129, 143, 3, [369, 933, 1125, 895, 1601, 678]],
    [25, 209, 143, 1, [340, 933, 1125, 909, 1652, 688]],
    [26, 206, 143, 2, [372, 923, 1125, 895, 1654, 694]],
    [27, 146, 143, 1, [362, 921, 1137, 900, 1631, 692]],
    [28, 247, 143, 3, [375, 935, 1116, 921, 1652, 678]],
    [29, 346, 143, 1, [366, 928, 1151, 899, 1640, 674]],
    [30, 231, 143, 2, [363, 934, 1125, 895, 1616, 673]],
  ],
  pig: [
    [1, 154, 203, 2, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [1, 154, 203, 2, [321, 254, 693, 200, 1068, 142, 1493, 242]],
    [3, 284, 191, 2, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [4, 173, 162, 4, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [5, 212, 216, 2, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [6, 339, 193, 3, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [7, 229, 230, 2, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [8, 123, 221, 4, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [9, 206, 215, 3, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [10, 154, 203, 3, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [11, 294, 184, 1, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [12, 94, 203, 4, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [13, 272, 203, 1, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [14, 174, 153, 1, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [15, 113, 263, 2, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [16, 182, 231, 3, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [17, 75, 204, 4, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [1, 154, 203, 2, [321, 254, 681, 211, 1068, 142, 1493, 242]],
    [1, 154, 203, 2, [321, 254, 678, 196, 1068, 142, 1493, 242]],
    [20, 166, 162, 4, [218, 295, 603, 146, 988, 124, 1378, 213]],
    [21, 166, 162, 4, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [22, 354, 234, 2, [317, 288, 590, 204, 1010, 186, 1565, 284]],
    [23, 246, 210, 2, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [24, 188, 185, 1, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [25, 202, 221, 1, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [26, 254, 174, 2, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [27, 275, 137, 1, [321, 254, 674, 178, 1068, 142, 1493, 242]],
    [28, 190, 118, 4, [321, 254, 622, 134, 1068, 142, 1527, 240]],
    [29, 154, 203, 1, [281, 298, 674, 178, 1116, 163, 1458, 227]],
    [30, 265, 199, 3, [231, 302, 674, 178, 1078, 173, 1600, 244]],
  ],
  kite: [
    [1, 308, 179, 4, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [2, 268, 152, 5, [195, 78, 523, 71, 813, 90, 1108, 84, 1407, 95], [316, 746]],
    [3, 327, 169, 4, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [4, 331, 172, 4, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [5, 287, 191, 4, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [6, 337, 189, 3, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [7, 189, 169, 2, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [8, 288, 188, 2, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [9, 321, 194, 2, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [10, 164, 154, 2, [179, 88, 506, 72, 813, 90, 1098, 93, 1443, 103], [316, 746]],
    [11, 278, 190, 2, [195, 78, 504, 72, 827, 80, 1122, 85, 1449, 87], [316, 746]],
    [12, 308, 180, 1, [183, 110, 493, 81, 809, 85, 1100, 125, 1435, 118], [316, 746]],
    [13, 231, 156, 1, [200, 85, 511, 79, 818, 97, 1103, 100, 1412, 102], [326, 756]],
    [14, 318, 170, 4, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [15, 317, 188, 2, [205, 88, 516, 82, 823, 100, 1108, 103, 1417, 105], [326, 756]],
    [16, 269, 202, 5, [205, 88, 516, 82, 823, 100, 1108, 103, 1417, 105], [326, 756]],
    [17, 177, 174, 4, [205, 88, 516, 82, 823, 100, 1108, 103, 1417, 105], [326, 756]],
    [18, 236, 180, 4, [205, 88, 516, 82, 823, 100, 1108, 103, 1417, 105], [326, 756]],
    [19, 288, 160, 4, [205, 88, 516, 82, 823, 100, 1108, 103, 1417, 105], [326, 756]],
    [20, 287, 159, 5, [195, 78, 491, 53, 853, 61, 1165, 95, 1484, 59], [316, 746]],
    [21, 314, 149, 1, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [23, 307, 180, 3, [197, 92, 508, 86, 815, 104, 1100, 107, 1480, 84], [318, 760]],
    [1, 305, 171, 4, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [24, 170, 181, 1, [197, 103, 508, 97, 824, 109, 1144, 95, 1509, 88], [318, 771]],
    [25, 315, 142, 1, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [26, 253, 165, 5, [195, 78, 506, 72, 813, 90, 1098, 93, 1407, 95], [316, 746]],
    [27, 301, 180, 3, [192, 101, 506, 72, 813, 90, 1098, 93, 1459, 99], [316, 746]],
    [28, 209, 159, 5, [195, 78, 506, 72, 813, 90, 1098, 93, 1422, 82], [316, 746]],
    [29, 322, 176, 1, [195, 78, 506, 72, 813, 90, 1098, 93, 1419, 80], [316, 746]],
    [30, 268, 167, 5, [195, 78, 506, 72, 813, 90, 1098, 93, 1460, 107], [316, 746]],
  ],
};

const pairs = (flat: readonly number[], [dx, dy]: Point): Point[] =>
  Array.from({ length: flat.length / 2 }, (_, i) => [flat[2 * i]! + dx, flat[2 * i + 1]! + dy]);

const scenesOf = (theme: MazeTheme): MazeScene[] =>
  rows[theme].map(([maze, x, y, right, targets, start = themes[theme].start]) => ({
    maze,
    place: [x, y],
    start,
    targets: pairs(targets, themes[theme].middle),
    right: right - 1,
  }));

export const mazeScenes: Readonly<Record<MazeTheme, readonly MazeScene[]>> = {
  fish: scenesOf('fish'),
  pig: scenesOf('pig'),
  kite: scenesOf('kite'),
};

export interface Door {
  cell: number;
  side: Side;
  /** Whether the hedge continues behind the door, so that it can't be passed. */
  isClosed?: boolean;
}

export interface Maze {
  theme: MazeTheme;
  left: number;
  top: number;
  columns: number;
  rows: number;
  /** Size of a cell in pixels. */
  wide: number;
  high: number;
  /** For each cell, the neighbours that can be reached from it. */
  open: readonly (readonly number[])[];
  start: Door;
  targets: readonly Door[];
  /** The last cell of the way to each target. All are dead ends, and only one of them leads on to its target. */
  fronts: readonly number[];
  right: number;
}

/** Returns the width of the ways, which get narrower with each picture. */
const wayWidth = (maze: number) => Math.max(56, 140 - 3.6 * (maze - 1));

/** Returns how many cells inside the field the wrong ways end. In the first pictures they end at the target's door. */
const nookOf = (picture: number) => (picture < 7 ? 0 : picture < 15 ? 1 : 2);

/** Returns all neighbours of a cell inside the grid. */
function neighbours(cell: number, columns: number, rows: number): number[] {
  const [x, y] = [cell % columns, Math.floor(cell / columns)];
  const around: number[] = [];
  if (x > 0) around.push(cell - 1);
  if (x < columns - 1) around.push(cell + 1);
  if (y > 0) around.push(cell - columns);
  if (y < rows - 1) around.push(cell + columns);
  return around;
}

/**
 * Grows a tree over all cells that aren't `taken`. It usually continues from the newest cell, sometimes from any other,
 * and never from one of the `ends`. Returns the parent of each cell.
 */
function growTree(
  root: number,
  taken: ReadonlySet<number>,
  ends: readonly number[],
  [columns, rows]: readonly [number, number],
  chance: () => number,
): Int32Array {
  const parent = new Int32Array(columns * rows).fill(-1);
  parent[root] = root;
  const active = [root];
  while (active.length) {
    const at = chance() < 1 / 8 ? Math.floor(chance() * active.length) : active.length - 1;
    const free = neighbours(active[at]!, columns, rows).filter((one) => parent[one] === -1 && !taken.has(one));
    if (!free.length) {
      active.splice(at, 1);
      continue;
    }
    const next = free[Math.floor(chance() * free.length)]!;
    parent[next] = active[at]!;
    if (!ends.includes(next)) active.push(next);
  }
  return parent;
}

/** Returns the maze for a seed, or `undefined` if it doesn't fill the whole field. */
export function growMaze(theme: MazeTheme, picture: number, seed: number): Maze | undefined {
  const scene = mazeScenes[theme].find(({ maze }) => maze === picture);
  if (!scene) throw new Error(`no maze picture ${theme}-${picture}`);
  const { field, way } = themes[theme];
  const left = Math.max(field.left, scene.place[0] + 5);
  const [across, down] = [field.right - left, field.bottom - field.top];
  const columns = Math.round(across / wayWidth(picture));
  const rows = Math.max(4, Math.round(down / wayWidth(picture)));
  const [wide, high] = [across / columns, down / rows];
  const column = (x: number) => Math.min(columns - 1, Math.max(0, Math.floor((x - left) / wide)));
  const line = (y: number) => Math.min(rows - 1, Math.max(0, Math.floor((y - field.top) / high)));
  const bottom = (rows - 1) * columns;

  const start: Door = { side: way.side, cell: way.side === 'left' ? 0 : bottom + column(way.at) };
  const doors = scene.targets.map(([x, y]): Door => {
    if (y < field.top) return { side: 'up', cell: column(x) };
    if (y > field.bottom) return { side: 'down', cell: bottom + column(x) };
    return { side: 'right', cell: line(y) * columns + columns - 1 };
  });

  const chance = seeded(seed);
  const { right } = scene;
  const deep = nookOf(picture);
  const open: number[][] = Array.from({ length: columns * rows }, () => []);
  const join = (a: number, b: number) => {
    open[a]!.push(b);
    open[b]!.push(a);
  };
  const held = new Set([start.cell, ...doors.map(({ cell }) => cell)]);
  const nooks = new Set<number>();
  const fronts: number[] = [];
  for (const [target, { cell }] of doors.entries()) {
    let front = cell;
    for (let i = 0; i < (target === right ? 0 : deep); i++) {
      const free = neighbours(front, columns, rows).filter((one) => !held.has(one));
      if (!free.length) return undefined;
      const next = free[Math.floor(chance() * free.length)]!;
      nooks.add(front);
      held.add(next);
      if (i < deep - 1) join(front, next);
      front = next;
    }
    fronts.push(front);
  }
  const parent = growTree(start.cell, nooks, fronts, [columns, rows], chance);
  for (const [cell, up] of parent.entries()) {
    if (nooks.has(cell) || up === cell) continue;
    if (up === -1) return undefined;
    join(up, cell);
  }
  const targets = doors.map((door, i) => ({ ...door, isClosed: !deep && i !== right }));
  return { theme, left, top: field.top, columns, rows, wide, high, open, start, targets, fronts, right };
}

const made = new Map<string, Maze>();

/** Returns the maze of a picture. Only the right target can be reached from the hero. */
export function mazeOf(theme: MazeTheme, picture: number): Maze {
  const key = `${theme}-${picture}`;
  const maze = made.get(key) ?? growMaze(theme, picture, seeds[theme][picture]!)!;
  made.set(key, maze);
  return maze;
}

export const cellMiddle = ({ left, top, columns, wide, high }: Maze, cell: number): Point => [
  left + ((cell % columns) + 0.5) * wide,
  top + (Math.floor(cell / columns) + 0.5) * high,
];

/** Returns the cells that can be reached from a cell within this many steps, each with the cell before it. */
export function reach(maze: Maze, from: number, steps = Infinity): Map<number, number> {
  const before = new Map([[from, from]]);
  let edge = [from];
  for (let step = 0; step < steps && edge.length; step++) {
    const next: number[] = [];
    for (const cell of edge)
      for (const one of maze.open[cell]!)
        if (!before.has(one)) {
          before.set(one, cell);
          next.push(one);
        }
    edge = next;
  }
  return before;
}

/** Returns the cells from one to another, both included. */
export function wayBetween(maze: Maze, from: number, to: number): number[] {
  const before = reach(maze, from);
  const way = [to];
  for (let at = to; at !== from; way.unshift(at)) at = before.get(at)!;
  return way;
}

/** Side ways with fewer cells than this don't count, because pupils see immediately that they are dead ends. */
const WORTH = 3;

/** Returns the right way, and the length of each side way that is long enough to mislead. */
export function rightWay(maze: Maze): { cells: number[]; forks: number[] } {
  const cells = wayBetween(maze, maze.start.cell, maze.fronts[maze.right]!);
  const depth = (cell: number, from: number): number =>
    1 + Math.max(0, ...maze.open[cell]!.filter((next) => next !== from).map((next) => depth(next, cell)));
  const forks = cells
    .map((cell, i) => {
      const aside = maze.open[cell]!.filter((next) => next !== cells[i - 1] && next !== cells[i + 1]);
      return Math.max(0, ...aside.map((next) => depth(next, cell)));
    })
    .filter((far) => far >= WORTH);
  return { cells, forks };
}

/** Returns the way from a cell through its door to the middle of the target. */
export function lane(maze: Maze, { cell, side }: Door, target: Point): Point[] {
  const [x, y] = cellMiddle(maze, cell);
  const [dx, dy] = [maze.wide / 2 + 12, maze.high / 2 + 12];
  const outside = { up: [x, y - dy], down: [x, y + dy], left: [x - dx, y], right: [x + dx, y] } as const;
  return [[x, y], outside[side], target];
}
