import {
  cellMiddle,
  lane,
  mazeOf,
  mazeScenes,
  reach,
  wayBetween,
  type MazeTheme,
  type Point,
} from '../../../art/mazes';
import { shuffle } from '../../../engine';

/** How many pictures a theme has for its targets. */
const pictures: Record<MazeTheme, number> = { fish: 8, pig: 7, kite: 5 };

export interface Deal {
  theme: MazeTheme;
  level: number;
  /** Number of each target's picture, from left to right; no two are alike. */
  targets: number[];
}

export const deal = (theme: MazeTheme, level: number): Deal => ({
  theme,
  level,
  targets: shuffle(Array.from({ length: pictures[theme] }, (_, i) => i + 1)).slice(
    0,
    mazeScenes[theme][level - 1]!.targets.length,
  ),
});

export const sceneOf = ({ theme, level }: Deal) => mazeScenes[theme][level - 1]!;
export const isRight = (dealt: Deal, target: number): boolean => sceneOf(dealt).right === target;

/** Where the way begins, at the edge of the field. */
export function entry({ theme, level }: Deal): Point {
  const maze = mazeOf(theme, mazeScenes[theme][level - 1]!.maze);
  const [x, y] = cellMiddle(maze, maze.start.cell);
  return maze.start.side === 'left' ? [x - maze.wide / 2, y] : [x, y + maze.high / 2];
}

/** From the hero through the maze to the right target. */
export function rightWay(dealt: Deal): Point[] {
  const scene = sceneOf(dealt);
  const maze = mazeOf(dealt.theme, scene.maze);
  const door = maze.targets[scene.right]!;
  const way = wayBetween(maze, maze.start.cell, door.cell).map((cell) => cellMiddle(maze, cell));
  return [...way, ...lane(maze, door, scene.targets[scene.right]!).slice(1)];
}

/** From a wrong target back into the maze, as far as it leads. */
export function wrongWay(dealt: Deal, target: number): Point[] {
  const scene = sceneOf(dealt);
  const maze = mazeOf(dealt.theme, scene.maze);
  const door = maze.targets[target]!;
  const end = [...reach(maze, door.cell).keys()].at(-1)!;
  const way = wayBetween(maze, door.cell, end).map((cell) => cellMiddle(maze, cell));
  return [...lane(maze, door, scene.targets[target]!).reverse(), ...way.slice(1)];
}
