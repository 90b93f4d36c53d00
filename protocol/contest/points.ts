import type { ContestTemplate, RoundPart } from './events';
import { asksPairs, classKindOf } from './kinds';

/** For a right answer, and for a cell of a table. */
const RIGHT = 10;
/** In a class part whose lives are gone. */
const FEW = 5;
/** Two friends bring it together. */
const FRIENDS = 20;
/** By level: harder ones bring more. */
const LEVELS = [10, 15, 20] as const;

type Asked = Pick<ContestTemplate, 'group' | 'levelIndex'>;

/** What a right answer brings. `isOut`: the lives of its part are gone; pairs cost none. */
export function pointsFor({ group, levelIndex }: Asked, isOut = false): number {
  if (classKindOf(group)?.asks === 'friends') return FRIENDS;
  if (asksPairs(group)) return RIGHT;
  if (levelIndex) return LEVELS[levelIndex - 1] ?? LEVELS.at(-1)!;
  return isOut ? FEW : RIGHT;
}

/** The least that closes a gap and can be won in a round: nobody gets 10 points where answers bring 20. */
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
