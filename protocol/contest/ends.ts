import type { StudentRankRow } from './events';

type Player = Pick<StudentRankRow, 'right' | 'wrong' | 'ready' | 'robot'>;

/** Seconds on the clock from which the last countdown runs. */
const LAST_SECONDS = 10;
/** Share of right answers with which the first to have answered everything ends a round without a clock. */
const GOOD_SHARE = 0.6;

const hasAnswered = ({ right, wrong }: Player, slots: number) => right + wrong >= slots;

/**
 * Every child who is connected has answered everything, or has no lives left, and there is one. Robots don't count.
 * `heart`: lives of each player; 0: no lives.
 */
export function allCompleted(rows: readonly Player[], slots: number, heart = 0): boolean {
  const children = rows.filter(({ ready, robot }) => ready && !robot);
  return children.length > 0 && children.every((row) => hasAnswered(row, slots) || (heart > 0 && row.wrong >= heart));
}

/**
 * "countdown": a timed round's last seconds run; "end": the round is over. `clock`: the seconds left, if there is a
 * clock; `time` 0 has none.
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
