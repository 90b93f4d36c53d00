import { below, shuffle, type Random } from './chance';
import { pow10, text } from './exact';

/**
 * `count` different choices, the answer among them: what a slip of one digit, of the order of digits or of a carry
 * would give. All have the answer's sign and decimals. `same`: numbers of one repeated digit.
 */
export function choices(random: Random, answer: string, count: number, same = false): string[] {
  const [, sign = '', whole = '', rest = ''] = /^(-?)(\d+)\.?(\d*)$/.exec(answer)!;
  const places = rest.length;
  const value = BigInt(whole + rest);
  const digits = value.toString();
  const found = new Set([value]);
  const add = (other: bigint) => {
    // A last 0 behind the point would show one decimal less than the others.
    if (other > 0n && (!places || other % 10n !== 0n) && found.size < count) found.add(other);
  };
  if (same && value > 0n && new Set(digits).size === 1) {
    const ones = value / BigInt(digits[0]!);
    shuffle(random, [1n, 2n, 3n, 4n, 5n, 6n, 7n, 8n, 9n]).forEach((digit) => add(digit * ones));
  }
  for (let tries = 0; found.size < count && tries < 40; tries++) {
    const rod = below(random, digits.length);
    const unit = pow10(rod);
    const slip = below(random, 4);
    if (slip === 0 && rod > 0) {
      const swapped = [...digits];
      const at = digits.length - 1 - rod;
      [swapped[at], swapped[at + 1]] = [swapped[at + 1]!, swapped[at]!];
      if (swapped[0] !== '0') add(BigInt(swapped.join('')));
    } else {
      const other = slip % 2 ? value + unit : value - unit;
      // As long as the answer, so that its length gives nothing away.
      if (digits.length === 1 || other.toString().length === digits.length) add(other);
    }
  }
  for (let step = 1n; found.size < count; step++) add(value + step);
  return shuffle(random, [...found]).map((other) =>
    other === value ? answer : `${other === 0n ? '' : sign}${text(other, places)}`,
  );
}
