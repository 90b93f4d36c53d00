import type { Picture } from '../../../art/addresses';
import { titleColors } from '../../../art/games/contest';
import { nth } from '../../../art/nth';

/** Titles for all points ever earned, one for each thousand points. */
const tags = ['计算新苗', '计算小手', '计算快手', '计算能手', '计算高手', '计算达人', '计算大师', '计算冠军'] as const;
const STEP = 1000;

export interface ScoreLevel {
  /** Points needed for the title. */
  score: number;
  color: string;
  tag: string;
  /** Picture behind the title on a player's seat. */
  picture: Picture;
}

export const levels: readonly ScoreLevel[] = tags.map((tag, i) => ({
  score: i * STEP,
  color: titleColors[i]!,
  tag,
  picture: nth('contest/title', i),
}));

export const getCurrentLevel = (points: number): ScoreLevel | undefined =>
  levels.findLast(({ score }) => score <= points);
export const getNextLevel = (points: number): ScoreLevel | undefined => levels.find(({ score }) => score > points);
export const getTag = (points: number): string => getCurrentLevel(points)?.tag ?? '';
