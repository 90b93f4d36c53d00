import { plainNumber } from '../../../abacus/number';

export interface BoardSize {
  rods: number;
  /** How many of the rods are decimals; one more rod then stands for the point. */
  decimals: number;
}

/** Beads show no sign. */
export const unsigned = (text: string): string => text.replace(/^[+-]/, '');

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

/** Whether the beads of a row of boards show the answers, each by its exact value. */
export function sameBeads(val: string, a: string): boolean {
  const [set, right] = [val, a].map((list) => list.split(','));
  return (
    !!val &&
    set!.map((text) => plainNumber(unsigned(text))).join() === right!.map((text) => plainNumber(unsigned(text))).join()
  );
}
