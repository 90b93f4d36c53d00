import type { StudentRankRow } from './events';

type Scored = Pick<StudentRankRow, 'id' | 'score' | 'wrong' | 'usetime' | 'lastModifyTime'>;

/** More points, then fewer mistakes, then the quicker one: less time for the answers, or an earlier last one. */
const compare = (a: Scored, b: Scored): number =>
  b.score - a.score ||
  a.wrong - b.wrong ||
  a.usetime - b.usetime ||
  (a.lastModifyTime && b.lastModifyTime ? a.lastModifyTime - b.lastModifyTime || a.id - b.id : 0);

/** In ranking order, for phones, wall and stored lists; equals stay as they were. */
export const ranked = <Row extends Scored>(rows: readonly Row[]): Row[] => [...rows].sort(compare);

export const findHighestScoreStudent = <Row extends Scored>(rows: readonly Row[]): Row | null =>
  ranked(rows)[0] ?? null;
