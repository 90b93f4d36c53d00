import { exactSum } from '../../question';

/**
 * Returns the totals on the way through a calculation: 12, -5, 7 has 12, 7, 14. With multiplication or division, only
 * the first term and the result are given.
 */
export const totals = (terms: readonly string[], answer: string): string[] =>
  terms.map((term, i) => {
    if (i === terms.length - 1) return answer;
    if (terms.some((one) => /[×÷]/.test(one))) return i ? '' : term;
    return exactSum(terms.slice(0, i + 1).map((one) => one.replaceAll(',', '')));
  });
