import { isTable } from '../kinds';
import type { ContestTemplate, RoundPart } from './events';
import { asksPairs, classKindOf } from './kinds';

/** Points for a right answer, or for one cell of a table. */
const RIGHT = 10;
/** Points for a right answer in a part of the class page whose lives are used up. */
const FEW = 5;
/** Points for a pair of sums with the same result. */
const FRIENDS = 20;
/** Points for a right answer in levels 1 to 3. */
const LEVELS = [10, 15, 20] as const;

type Asked = Pick<ContestTemplate, 'group' | 'levelIndex'>;

/**
 * Returns the points for a right answer. `isOut` means that the lives of the part are used up. It makes no difference for
 * pairs and for cells of tables.
 */
export function pointsFor({ group, levelIndex }: Asked, isOut = false): number {
  if (classKindOf(group)?.asks === 'friends') return FRIENDS;
  if (asksPairs(group) || isTable(group)) return RIGHT;
  if (levelIndex) return LEVELS[levelIndex - 1] ?? LEVELS.at(-1)!;
  return isOut ? FEW : RIGHT;
}

/**
 * Returns the smallest number of points that closes a gap and is possible in this round. For example, nobody can get 10
 * points if each answer earns 20.
 */
export function pointsToWin(gap: number, parts: readonly RoundPart[], templates: readonly Asked[]): number {
  const amounts = [...new Set(parts.map(({ temIndex }) => pointsFor(templates[temIndex]!)))];
  const least = Math.max(1, Math.ceil(gap));
  // Whether each number of points can be won, from 0 on. Trying all sums of answers would take a phone minutes.
  const canBeWon = [true];
  for (let points = 1; points < least + Math.max(...amounts); points++) {
    canBeWon[points] = amounts.some((amount) => canBeWon[points - amount]);
    if (points >= least && canBeWon[points]) return points;
  }
  return least;
}

/** Returns the points of a player who answers everything right. Nobody gets through the questions of clocked rounds. */
export const mostPoints = (parts: readonly RoundPart[], templates: readonly Asked[]): number =>
  parts.reduce((sum, { temIndex, count }) => sum + count * pointsFor(templates[temIndex]!), 0);
