import { isNumber, isRight, normalizeAnswer } from '../../protocol/marking';

export { exactSum } from '../../protocol/sums';

/** Mark of an answer. `u` is the answer as it is stored. */
export interface Judgement {
  right: boolean;
  u: string;
}

/** Returns the mark, and the answer as it is stored. */
export const judge = (a: string, typed: string): Judgement => ({
  u: isNumber(typed) ? normalizeAnswer(typed) : typed,
  right: isRight(a, typed),
});
