import type { MazeTheme } from '../../../art/games/hyjj';
import { times } from './times';

export const LEVELS = 30;
/** Number of levels on the map. The others follow after its last one. */
export const ON_MAP = 24;

/** Returns a level's time limit, and the longest times for three and two stars. All in seconds. */
export function timesOf(theme: MazeTheme, level: number): { limit: number; three: number; two: number } {
  const [limit, three] = times[theme][level - 1]!;
  return { limit, three, two: (limit + three) / 2 };
}
