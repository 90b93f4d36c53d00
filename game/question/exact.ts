import { isNumber, isRight, normalizeAnswer } from '../../protocol/marking';

export { exactSum } from '../../protocol/sums';

/** How an answer was judged; `u` as it is stored. */
export interface Judgement {
  right: boolean;
  u: string;
}

/** The mark, and the answer as it is stored. */
export const judge = (a: string, typed: string): Judgement => ({
  u: isNumber(typed) ? normalizeAnswer(typed) : typed,
  right: isRight(a, typed),
});
