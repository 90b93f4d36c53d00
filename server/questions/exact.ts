// Decimals as whole numbers with a number of places: 12.5 is 125n with one place. Sums and products of any length stay
// exact.
import { trimZeros } from '../../protocol/marking';
import { below, between, type Random } from './chance';

const powers = [1n];
export function pow10(places: number): bigint {
  for (let i = powers.length; i <= places; i++) powers.push(powers[i - 1]! * 10n);
  return powers[places]!;
}

/** Returns a number as text, without trailing zeros: 1250n with two places is "12.5". */
export function text(value: bigint, places = 0): string {
  if (places === 0) return value.toString();
  const digits = (value < 0n ? -value : value).toString().padStart(places + 1, '0');
  const whole = digits.slice(0, -places);
  const rest = trimZeros(digits.slice(-places));
  return `${value < 0n ? '-' : ''}${whole}${rest && `.${rest}`}`;
}

/** Returns a / b with halves rounded up. Both must be above 0. */
export const divideRounded = (a: bigint, b: bigint) => (2n * a + b) / (2n * b);

export const round = (value: bigint, places: number, kept: number) =>
  places > kept ? divideRounded(value, pow10(places - kept)) : value * pow10(kept - places);

/**
 * How a number is written: its digits before the point (0 for "0.5") and after it. `same`: one digit repeated. `isWhole`:
 * all digits after the point are 0, because this is a whole number in a sum with decimals.
 */
export interface Shape {
  digits: number;
  places: number;
  same?: boolean;
  isWhole?: boolean;
}

/**
 * Returns the shape for a setting of decimals. -1 is 0.1 to 0.9, -2 is 0.01 to 0.99, and 9 is a random number of places
 * up to two. Other values are the number of places.
 */
export function shapeOf(random: Random, digits: number, form: number, same = false): Shape {
  if (form < 0) return { digits: 0, places: -form, same };
  const places = form === 9 ? below(random, 3) : form;
  return { digits: places === 0 ? Math.max(digits, 1) : digits, places, same };
}

/** Returns the smallest number of a shape. Decimals don't end in 0, because they would then have fewer places. */
export function least({ digits, places, same, isWhole }: Shape): bigint {
  if (isWhole) return least({ digits, places: 0, same }) * pow10(places);
  if (same) return pow10(digits + places) / 9n;
  if (digits === 0) return 1n;
  return pow10(digits + places - 1) + (places ? 1n : 0n);
}

export const most = ({ digits, places, isWhole }: Shape) => pow10(digits + places) - (isWhole ? pow10(places) : 1n);

/** Returns the largest number of the shape up to `value`. It doesn't end in 0 if it has decimals. */
export function fitting({ places, isWhole }: Shape, value: bigint): bigint {
  if (isWhole) return value - (value % pow10(places));
  return places && value % 10n === 0n ? value - 1n : value;
}

/** Draws a number of this shape, up to `limit`. At least one number must be possible. */
export function draw(random: Random, shape: Shape, limit = most(shape)): bigint {
  const low = least(shape);
  const high = limit < most(shape) ? limit : most(shape);
  if (shape.same) return low * between(random, 1n, high / low);
  const value = between(random, low, high);
  return !shape.isWhole && value < high && fitting(shape, value) !== value ? value + 1n : fitting(shape, value);
}
