import type { MazeTheme } from '../../../art/games/hyjj';
import { times } from './times';

export const LEVELS = 24;

/** Seconds until a level's time is up, and what three and two stars take at most. */
export function timesOf(theme: MazeTheme, level: number): { limit: number; three: number; two: number } {
  const [limit, three] = times[theme][level - 1]!;
  return { limit, three, two: (limit + three) / 2 };
}
