import { unsigned } from '../../../../protocol/marking';

export interface BoardSize {
  rods: number;
  /** How many of the rods are decimals; one more rod then stands for the point. */
  decimals: number;
}

/**
 * The boards on which the answers can be set, never smaller than two rods. Once an answer has had decimals the later
 * boards keep their rods, so that the point doesn't move about.
 */
export function boardSizes(answers: readonly string[]): BoardSize[] {
  let decimals = 0;
  return answers.map((answer) => {
    const [whole = '', fraction = ''] = unsigned(answer).split('.');
    decimals = Math.max(decimals, fraction.length);
    return { rods: Math.max(2, whole.length + (decimals && decimals + 1)), decimals };
  });
}
