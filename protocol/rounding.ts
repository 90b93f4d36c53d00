/** Splits a decimal text into a whole number and its number of decimal places. */
export function scaled(text: string): readonly [value: bigint, places: number] {
  const [whole = '', decimals = ''] = text.split('.');
  return [BigInt(whole + decimals), decimals.length];
}

/** Returns the exact value of a product or quotient as a fraction. */
export function fractionOf(terms: readonly string[]): [above: bigint, below: bigint] {
  let [above, below] = [1n, 1n];
  for (const term of terms) {
    const [value, places] = scaled(term.replace(/^[*/]/, ''));
    const shift = 10n ** BigInt(places);
    if (term.startsWith('/')) [above, below] = [above * shift, below * value];
    else [above, below] = [above * value, below * shift];
  }
  return [above, below];
}

/**
 * Whether the answer of a product or quotient is rounded. Then the pupil must be told how many decimal places to give.
 */
export function isRounded(terms: readonly string[], a: string): boolean {
  if (!terms.some((term) => /^[*/]/.test(term)) || !/^-?\d+(\.\d+)?$/.test(a)) return false;
  const [above, below] = fractionOf(terms);
  const [answer, places] = scaled(a);
  return above * 10n ** BigInt(places) !== answer * below;
}
