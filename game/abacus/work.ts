import { splitQ } from '../../protocol/writing';

/** What is set on the rods, one number after the other. */
export interface Work {
  terms: string[];
  /** What has been worked out after each term. */
  totals: string[];
  /** Which digits give each term of a product ("20×3"). */
  factors?: string[];
}

const ONLY_WHOLE = '算盘示范只会整数的加、减、乘';
const TOO_LARGE = '算盘放不下这么大的数';
const BELOW_ZERO = '算到一半比0还小，算盘拨不出来';

/** The digits that count, with their places: 305 gives 300 and 5. */
const places = (number: string): string[] =>
  [...number].map((digit, i) => digit + '0'.repeat(number.length - 1 - i)).filter((part) => !part.startsWith('0'));

/** A product is worked digit by digit, from the highest or from the last one. */
function partsOf(first: string, second: string, order: 'high' | 'low') {
  const turned = (parts: string[]) => (order === 'high' ? parts : parts.reverse());
  return turned(places(second)).flatMap((one) =>
    turned(places(first)).map((other) => ({ factors: `${other}×${one}`, value: BigInt(other) * BigInt(one) })),
  );
}

/**
 * How a question is worked on an abacus with so many rods: "21+7-8", "24,*3". Throws what the pupil should be told when
 * the beads can't show it.
 */
export function workOf(question: string, rods: number, order: 'high' | 'low' = 'high'): Work {
  const read = splitQ(question.replaceAll('×', '*').replaceAll('÷', '/'));
  if (!read.length || !read.every((term, i) => (i ? /^[-+*]?\d+$/ : /^\d+$/).test(term))) throw new Error(ONLY_WHOLE);
  let terms = read.map((term) => term.replace(/^([-+*]?)0+(?=\d)/, '$1'));
  let factors: string[] | undefined;
  if (terms.some((term) => term.startsWith('*'))) {
    if (terms.length !== 2) throw new Error(ONLY_WHOLE);
    if (terms.join('').length > rods + 2) throw new Error(TOO_LARGE);
    const parts = partsOf(terms[0]!, terms[1]!.slice(1), order);
    factors = parts.map((part) => part.factors);
    terms = parts.length ? parts.map(({ value }) => String(value)) : ['0'];
  }
  let total = 0n;
  const totals = terms.map((term) => {
    total += BigInt(term);
    if (total < 0n) throw new Error(BELOW_ZERO);
    if (String(total).length > rods || term.replace(/^[-+]/, '').length > rods) throw new Error(TOO_LARGE);
    return String(total);
  });
  const signed = terms.map((term, i) => (i && /^\d/.test(term) ? `+${term}` : term));
  return { terms: signed, totals, factors };
}
