import type { StudentRankRow } from './events';

type Scored = Pick<StudentRankRow, 'id' | 'score' | 'right' | 'wrong' | 'usetime' | 'lastModifyTime'>;

/**
 * Compares by points, then by fewer mistakes, then by more right answers, then by speed: less answer time, or an earlier
 * last answer.
 */
const compare = (a: Scored, b: Scored): number =>
  b.score - a.score ||
  a.wrong - b.wrong ||
  b.right - a.right ||
  a.usetime - b.usetime ||
  (a.lastModifyTime && b.lastModifyTime ? a.lastModifyTime - b.lastModifyTime || a.id - b.id : 0);

/** Sorts players by rank, for phones, wall screens and stored results. Equal players keep their order. */
export const ranked = <Row extends Scored>(rows: readonly Row[]): Row[] => [...rows].sort(compare);

/** Returns whether `row` deserves the title of the best scorer more than `best`. */
function isBetterScorer(row: Scored, best: Scored): boolean {
  const more = row.score - best.score || row.right + row.wrong - best.right - best.wrong;
  if (more || !row.lastModifyTime || !best.lastModifyTime) return more > 0;
  return (row.lastModifyTime - best.lastModifyTime || row.id - best.id) < 0;
}

/**
 * Returns the player with the most points. If several have them, this honours who has answered most, even with more
 * mistakes. That is why the first of the ranking may be somebody else.
 */
export const findHighestScoreStudent = <Row extends Scored>(rows: readonly Row[]): Row | null =>
  rows.reduce<Row | null>((best, row) => (best && !isBetterScorer(row, best) ? best : row), null);
