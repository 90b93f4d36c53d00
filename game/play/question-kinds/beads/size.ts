import { unsigned } from '../../../../protocol/marking';

export interface BoardSize {
  rods: number;
  /** Number of rods for decimals. If there are any, one more rod stands for the point. */
  decimals: number;
}

/**
 * Returns a board size for each answer, with at least two rods. Once an answer has decimals, the later boards keep
 * these rods, so that the point stays in its place.
 */
export function boardSizes(answers: readonly string[]): BoardSize[] {
  let decimals = 0;
  return answers.map((answer) => {
    const [whole = '', fraction = ''] = unsigned(answer).split('.');
    decimals = Math.max(decimals, fraction.length);
    return { rods: Math.max(2, whole.length + (decimals && decimals + 1)), decimals };
  });
}
