import { beadRules, rhymeOf } from '../../../protocol/rhymes';

/** A rule with the calculations that use it. */
export interface SummaryRow {
  /** The words that children say while they move the beads. */
  f: string;
  examples: string[];
}

/** Returns all one-digit calculations that use this rule. Subtractions that need to borrow begin with a tens digit. */
function examplesOf(type: string): string[] {
  const sums: string[] = [];
  for (let digit = 0; digit < 10; digit++)
    for (let step = 1; step < 10; step++) {
      if (rhymeOf(digit, step) === type) sums.push(`${digit}+${step}`);
      if (rhymeOf(digit, -step) === type) sums.push(`${digit < step ? 10 + digit : digit}-${step}`);
    }
  return sums;
}

const rules = (test: RegExp): SummaryRow[] =>
  Object.entries(beadRules)
    .filter(([type]) => test.test(type))
    .map(([type, f]) => ({ f, examples: examplesOf(type) }));

/** The rules by group, in the order in which they are learned. */
export const FromulaSummary: Readonly<Record<string, readonly SummaryRow[]>> = {
  满五加: rules(/^\+\d=\+5/),
  破五减: rules(/^-\d=-5/),
  进位加: rules(/^\+\d=\+10/),
  '6-9的组合': rules(/^6-9:\+/),
  退位减: rules(/^-\d=-10/),
  '6-9的分解': rules(/^6-9:-/),
  '连续进位加指法:': [
    { f: '400进500', examples: ['499+1', '487+15', '468+32'] },
    { f: '900进1000', examples: ['999+1', '985+17', '936+64'] },
  ],
  '连续退位减指法:': [
    { f: '500退400', examples: ['500-1', '502-15', '500-32'] },
    { f: '1000退900', examples: ['1000-1', '1002-17', '1000-64'] },
  ],
};
