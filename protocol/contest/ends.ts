import type { StudentRankRow } from './events';

type Player = Pick<StudentRankRow, 'right' | 'wrong' | 'ready' | 'robot'>;

/** Length of the final countdown in seconds. */
const LAST_SECONDS = 10;
/**
 * Without a clock, a player who has answered everything ends the round, if at least this share of the answers is right.
 */
const GOOD_SHARE = 0.6;

const hasAnswered = ({ right, wrong }: Player, slots: number) => right + wrong >= slots;

/**
 * Whether every connected child has answered everything or has lost all lives. There must be at least one child; robots
 * don't count. `heart` is the number of lives, 0 for unlimited.
 */
export function allCompleted(rows: readonly Player[], slots: number, heart = 0): boolean {
  const children = rows.filter(({ ready, robot }) => ready && !robot);
  return children.length > 0 && children.every((row) => hasAnswered(row, slots) || (heart > 0 && row.wrong >= heart));
}

/**
 * Returns "countdown" if the last seconds of a timed round are running, and "end" if the round is over. `clock` is the
 * number of seconds left, if a clock is running. A `time` of 0 means no clock.
 */
export function endRule(
  { time, slots, heart }: { time: number; slots: number; heart?: number },
  clock: number | undefined,
  rows: readonly Player[],
): 'countdown' | 'end' | undefined {
  if (time > 0 && clock !== undefined && clock <= LAST_SECONDS) return 'countdown';
  if (allCompleted(rows, slots, heart)) return 'end';
  const isGood = ({ right, wrong }: Player) => right / (right + wrong) >= GOOD_SHARE;
  return time <= 0 && rows.some((row) => hasAnswered(row, slots) && isGood(row)) ? 'end' : undefined;
}
