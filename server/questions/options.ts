import { nearNumbers } from '../../protocol/choices';
import { shuffle, type Random } from './chance';
import { text } from './exact';

/**
 * Returns `count` different options. One is the answer, and the others are what typical slips would give. All have the
 * answer's sign and decimals. `same`: numbers of one repeated digit.
 */
export function choices(random: Random, answer: string, count: number, same = false): string[] {
  const [, sign = '', whole = '', rest = ''] = /^(-?)(\d+)\.?(\d*)$/.exec(answer)!;
  const places = rest.length;
  const value = BigInt(whole + rest);
  // A decimal that ends in 0 would be shown with one place less than the others.
  const isFair = (other: bigint) => other > 0n && (!places || other % 10n !== 0n);
  const digits = value.toString();
  const found =
    same && value > 0n && new Set(digits).size === 1 && count < 10
      ? alike(random, value / BigInt(digits[0]!), value, count)
      : nearNumbers(value, count, random, isFair);
  return found.map((other) => (other === value ? answer : `${other === 0n ? '' : sign}${text(other, places)}`));
}

/** Returns numbers of one repeated digit. */
const alike = (random: Random, ones: bigint, value: bigint, count: number): bigint[] => {
  const others = shuffle(random, [1n, 2n, 3n, 4n, 5n, 6n, 7n, 8n, 9n]).filter((digit) => digit * ones !== value);
  return shuffle(random, [value, ...others.slice(0, count - 1).map((digit) => digit * ones)]);
};
