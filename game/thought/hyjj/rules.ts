import { cellMiddle, mazeOf, mazeScenes, reach, type Maze, type MazeTheme } from '../../../art/games/hyjj';
import { shuffle } from '../../../engine';

/** How many pictures a theme has for its targets. */
const pictures: Record<MazeTheme, number> = { fish: 8, pig: 7, kite: 5 };

/** So far ahead of the hero may a finger be, in cells of way. */
export const AHEAD = 3;
/** Pixels that the hero walks in a second: it keeps up with any finger that knows the way. */
export const PACE = 1000;
/** What turning round in front of a wrong target takes. */
export const MISHAP = 1100;
/** So far beside a way a thumb still means it. */
const SLACK = 28;

/** One maze as it is being walked. */
export interface Lead {
  theme: MazeTheme;
  level: number;
  maze: Maze;
  /** Number of each target's picture, from left to right; no two are alike. */
  targets: number[];
  /** The cells from the entrance to where the hero stands: its trail. */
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
 * The cell that the hero goes to for a finger at this place: the nearest one, if the way there is short enough. What lies
 * behind a hedge and far away by the ways leads nowhere.
 */
export function aimAt({ maze, trail }: Lead, x: number, y: number): number | undefined {
  let best: number | undefined;
  let least = SLACK;
  for (const cell of reach(maze, trail.at(-1)!, AHEAD).keys()) {
    const [midX, midY] = cellMiddle(maze, cell);
    // Who points at a target or past an edge means the cell before it.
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

/** The next cell on the way there; where the hero stands already, its own. */
export const nextTo = ({ maze, trail }: Lead, aim: number): number | undefined =>
  reach(maze, aim, AHEAD).get(trail.at(-1)!);

/** The hero goes one cell on, and takes its trail up again where it goes back. False: it is there. */
export function stepTo(lead: Lead, aim: number): boolean {
  const { trail } = lead;
  const next = nextTo(lead, aim);
  if (next === undefined || next === trail.at(-1)) return false;
  if (next === trail.at(-2)) trail.pop();
  else trail.push(next);
  return true;
}

/** Index of the target that the hero stands before. */
export function standsBefore({ maze, trail }: Lead): number | undefined {
  const target = maze.fronts.indexOf(trail.at(-1)!);
  return target < 0 ? undefined : target;
}
