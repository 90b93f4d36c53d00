import { mazeScenes, type MazeTheme } from '../../../art/mazes';

export const LEVELS = 24;

/** A few levels show the first maze again, to rest: they take half the time. */
export const limitOf = (theme: MazeTheme, level: number): number =>
  (level > 1 && mazeScenes[theme][level - 1]!.maze === 1 ? 30 : 60) * 1000;
