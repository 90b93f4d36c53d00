import { cellMiddle, mazeOf, mazeScenes, reach, type Maze, type MazeTheme } from '../../../art/games/hyjj';
import { shuffle } from '../../../engine';

/** Number of target pictures in each theme. */
const pictures: Record<MazeTheme, number> = { fish: 8, pig: 7, kite: 5 };

/** How far a finger may be ahead of the hero, in cells along the way. */
export const AHEAD = 3;
/** Speed of the hero in pixels per second. It is fast enough for any finger that knows the way. */
export const PACE = 1000;
/** Milliseconds that the hero loses at a wrong target. */
export const MISHAP = 1100;
/** How far beside a way a finger may be, in pixels. */
const SLACK = 28;

/** A maze and the hero's way through it. */
export interface Lead {
  theme: MazeTheme;
  level: number;
  maze: Maze;
  /** The picture of each target, from left to right. No two are the same. */
  targets: number[];
  /** The cells from the entrance to the hero. */
  trail: number[];
}

export const sceneOf = ({ theme, level }: Pick<Lead, 'theme' | 'level'>) => mazeScenes[theme][level - 1]!;

export function deal(theme: MazeTheme, level: number): Lead {
  const { maze: picture, targets } = sceneOf({ theme, level });
  const maze = mazeOf(theme, picture);
  return {
    theme,
    level,
    maze,
    targets: shuffle(Array.from({ length: pictures[theme] }, (_, i) => i + 1)).slice(0, targets.length),
    trail: [maze.start.cell],
  };
}

/**
 * Returns the cell that the hero goes to when a finger is at this position. This is the nearest cell that the hero can
 * reach within a few cells. Returns `undefined` if the finger is elsewhere, for example behind a hedge.
 */
export function aimAt({ maze, trail }: Lead, x: number, y: number): number | undefined {
  let best: number | undefined;
  let least = SLACK;
  for (const cell of reach(maze, trail.at(-1)!, AHEAD).keys()) {
    const [midX, midY] = cellMiddle(maze, cell);
    // A finger on a target, or outside the maze, counts for the cell before it.
    const insideX = Math.min(maze.left + maze.wide * maze.columns, Math.max(maze.left, x));
    const insideY = Math.min(maze.top + maze.high * maze.rows, Math.max(maze.top, y));
    const beside = Math.hypot(
      Math.max(0, Math.abs(insideX - midX) - maze.wide / 2),
      Math.max(0, Math.abs(insideY - midY) - maze.high / 2),
    );
    if (beside < least) [best, least] = [cell, beside];
  }
  return best;
}

/** Returns the hero's next cell on the way to `aim`, or its own cell if it is already there. */
export const nextTo = ({ maze, trail }: Lead, aim: number): number | undefined =>
  reach(maze, aim, AHEAD).get(trail.at(-1)!);

/** Moves the hero by one cell. Going back shortens its trail. Returns false if it has already arrived. */
export function stepTo(lead: Lead, aim: number): boolean {
  const { trail } = lead;
  const next = nextTo(lead, aim);
  if (next === undefined || next === trail.at(-1)) return false;
  if (next === trail.at(-2)) trail.pop();
  else trail.push(next);
  return true;
}

/** Returns the index of the target that the hero has reached. */
export function standsBefore({ maze, trail }: Lead): number | undefined {
  const target = maze.fronts.indexOf(trail.at(-1)!);
  return target < 0 ? undefined : target;
}
