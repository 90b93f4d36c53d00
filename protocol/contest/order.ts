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

export const findHighestScoreStudent = <Row extends Scored>(rows: readonly Row[]): Row | null =>
  ranked(rows)[0] ?? null;
