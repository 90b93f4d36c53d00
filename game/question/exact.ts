import { isNumber, isRight, plainNumber } from '../../protocol/marking';

/** How an answer was judged; `u` as it is stored. */
export interface Judgement {
  right: boolean;
  u: string;
}

/** The mark, and the answer as it is stored. */
export const judge = (a: string, typed: string): Judgement => ({
  u: isNumber(typed) ? plainNumber(typed) : typed,
  right: isRight(a, typed),
});

/** The sum of decimal texts, with all its digits and no needless zeros. */
export function exactSum(terms: readonly string[]): string {
  const places = Math.max(0, ...terms.map((term) => term.split('.')[1]?.length ?? 0));
  let sum = 0n;
  for (const term of terms) {
    const [whole = '', decimals = ''] = term.split('.');
    sum += BigInt(whole + decimals.padEnd(places, '0'));
  }
  const digits = String(sum < 0n ? -sum : sum).padStart(places + 1, '0');
  const split = digits.length - places;
  return plainNumber(`${sum < 0n ? '-' : ''}${digits.slice(0, split)}.${digits.slice(split)}`);
}
