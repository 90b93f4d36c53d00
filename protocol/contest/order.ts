import type { StudentRankRow } from './events';

type Scored = Pick<StudentRankRow, 'id' | 'score' | 'right' | 'wrong' | 'lastModifyTime'>;

/** More points, then more answers, then the earlier last answer. */
const compare = (a: Scored, b: Scored): number =>
  b.score - a.score ||
  b.right + b.wrong - (a.right + a.wrong) ||
  (a.lastModifyTime && b.lastModifyTime ? a.lastModifyTime - b.lastModifyTime || a.id - b.id : 0);

/** In ranking order; equals stay as they were. */
export const ranked = <Row extends Scored>(rows: readonly Row[]): Row[] => [...rows].sort(compare);

export const findHighestScoreStudent = <Row extends Scored>(rows: readonly Row[]): Row | null =>
  ranked(rows)[0] ?? null;
