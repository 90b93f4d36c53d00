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
  const canBeWon = (points: number): boolean =>
    !points || amounts.some((amount) => amount <= points && canBeWon(points - amount));
  const least = Math.max(1, Math.ceil(gap));
  for (let points = least; points < least + Math.max(...amounts); points++) if (canBeWon(points)) return points;
  return least;
}
