import { exactSum } from '../../question';

/** The totals on the way through a calculation: 12, -5, 7 goes by 12, 7 to 14. Products know only their ends. */
export const totals = (terms: readonly string[], answer: string): string[] =>
  terms.map((term, i) => {
    if (i === terms.length - 1) return answer;
    if (terms.some((one) => /[×÷]/.test(one))) return i ? '' : term;
    return exactSum(terms.slice(0, i + 1).map((one) => one.replaceAll(',', '')));
  });
