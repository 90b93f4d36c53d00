import type { Sort } from '../../protocol/sorts';
import { Refusal } from '../refusal';
import { decimalsOf, type Ask, type Made } from './ask';
import { below, between, pick, type Random } from './chance';
import { divideRounded, draw, least, most, pow10, round, shapeOf, text, type Shape } from './exact';
import type { SumKind } from './sums';

/** Answers with more decimals than this are rounded. */
const MAX_PLACES = 2;

const ceil = (a: bigint, b: bigint) => (a + b - 1n) / b;
const gcd = (a: bigint, b: bigint): bigint => (b === 0n ? a : gcd(b, a % b));

/** Draws a factor or divisor. It is never just 1, because that asks nothing. */
function factor(random: Random, shape: Shape, limit?: bigint): bigint {
  const value = draw(random, shape, limit);
  if (value !== 1n || shape.places) return value;
  return limit === undefined || limit > 8n ? BigInt(2 + below(random, 8)) : limit;
}

const operands = (random: Random, ask: Ask) =>
  [shapeOf(random, ask.op1, ask.decimal1, ask.op1Same), shapeOf(random, ask.op2, ask.decimal2, ask.op2Same)] as const;

type Decimal = readonly [value: bigint, places: number];

function product(t: Sort, factors: readonly Decimal[]): Made {
  const places = factors.reduce((sum, [, own]) => sum + own, 0);
  const value = factors.reduce((result, [own]) => result * own, 1n);
  return {
    t,
    terms: factors.map((own, i) => (i ? '*' : '') + text(...own)),
    a: places > MAX_PLACES ? text(round(value, places, MAX_PLACES), MAX_PLACES) : text(value, places),
  };
}

function multiply(random: Random, ask: Ask): Made {
  return product(
    'multiply',
    operands(random, ask).map((shape) => [factor(random, shape), shape.places]),
  );
}

function oneDigitMultiply(random: Random, ask: Ask): Made {
  const [shape] = operands(random, ask);
  const fixed: Decimal = [BigInt(pick(random, oneDigits(ask))), 0];
  const free: Decimal = [factor(random, shape), shape.places];
  return product('a_clear_multiply', ask.qorder === 2 ? [fixed, free] : [free, fixed]);
}

function oneDigits({ nums }: Ask): readonly number[] {
  if (!nums.length) throw new Refusal('请选择一口清的数字 !');
  return nums;
}

function chain(random: Random, ask: Ask): Made {
  const factors = Array.from({ length: ask.factors?.length ?? ask.ncount }, (_, i): Decimal => {
    const digits = ask.factors?.[i] ?? ask.minBit + below(random, ask.maxBit - ask.minBit + 1);
    const shape = shapeOf(random, Math.floor(digits), decimalsOf(digits) || ask.decimal);
    return [factor(random, shape), shape.places];
  });
  return product('more_multiply', factors);
}

function quotient(t: Sort, dividend: Decimal, divisor: Decimal, a: string): Made {
  return { t, terms: [text(...dividend), `/${text(...divisor)}`], a };
}

function rounded(t: Sort, [a, aPlaces]: Decimal, [b, bPlaces]: Decimal): Made {
  const answer = divideRounded(a * pow10(bPlaces + MAX_PLACES), b * pow10(aPlaces));
  return quotient(t, [a, aPlaces], [b, bPlaces], text(answer, MAX_PLACES));
}

/** Returns a multiple of `step` from `low` to `high`. It isn't `step` itself if there is another one. */
function multiple(random: Random, step: bigint, low: bigint, high: bigint): bigint {
  const first = ceil(low, step);
  const last = high / step;
  return step * between(random, first === 1n && last > 1n ? 2n : first, last);
}

function exact(random: Random, t: Sort, ask: Ask): Made {
  const [dividend, divisor] = operands(random, ask);
  if (dividend.digits < divisor.digits) throw new Refusal('被除数的位数不能少于除数的位数 !');
  // The divisor is at most half of the largest dividend, so that the quotient is more than 1.
  const by = factor(random, divisor, most(dividend) / 2n);
  const value = multiple(random, by, least(dividend), most(dividend));
  return quotient(t, [value, 0], [by, 0], text(value / by));
}

/** Makes a division whose quotient has one or two decimals, such as 7 / 4. */
function terminating(random: Random, ask: Ask): Made {
  const [dividend, divisor] = operands(random, ask);
  for (let tries = 0; tries < 40; tries++) {
    const by = factor(random, divisor);
    const shared = gcd(by, 100n);
    const step = by / shared;
    if (shared === 1n || step > most(dividend)) continue;
    const value = multiple(random, step, least(dividend), most(dividend));
    if (value % by !== 0n) return quotient('divide', [value, 0], [by, 0], text((value * 100n) / by, 2));
  }
  return exact(random, 'divide', ask);
}

/** Makes a division whose quotient never ends and has to be rounded. */
function endless(random: Random, ask: Ask): Made {
  const [dividend, divisor] = operands(random, ask);
  for (;;) {
    const value = draw(random, dividend);
    const by = factor(random, divisor);
    let rest = by / gcd(value, by);
    while (rest % 2n === 0n) rest /= 2n;
    while (rest % 5n === 0n) rest /= 5n;
    if (rest > 1n) return rounded('divide', [value, 0], [by, 0]);
  }
}

function divide(random: Random, ask: Ask): Made {
  if (ask.byFactors) return divideBack(random, { ...ask, op1: ask.op2, op2: ask.op1 }, 'divide');
  if (!ask.decimal1 && !ask.decimal2) {
    if (ask.divisible === '0') return terminating(random, ask);
    return ask.divisible === '-1' ? endless(random, ask) : exact(random, 'divide', ask);
  }
  const [dividend, divisor] = operands(random, ask);
  return rounded('divide', [draw(random, dividend), dividend.places], [factor(random, divisor), divisor.places]);
}

/** Makes a division from the digits of its divisor and its quotient. */
function divideBack(random: Random, ask: Ask, t: Sort = 'divide2'): Made {
  const [divisor, answer] = operands(random, ask);
  const by = factor(random, divisor);
  const value = factor(random, answer);
  const places = divisor.places + answer.places;
  return quotient(t, [by * value, places], [by, divisor.places], text(value, answer.places));
}

function oneDigitDivide(random: Random, ask: Ask): Made {
  const [dividend] = operands(random, ask);
  const by = BigInt(pick(random, oneDigits(ask)));
  let value = multiple(random, by, least(dividend), most(dividend));
  // A decimal that ends in 0 would have one place too few.
  if (dividend.places && value % 10n === 0n) value += value + by > most(dividend) ? -by : by;
  return quotient('a_clear_divide', [value, dividend.places], [by, 0], text(value / by, dividend.places));
}

/**
 * Makes a question whether a number can be divided by another: "E" for yes, "N" for no. Pupils may think of the
 * remainder or of the first digits. The numbers are chosen so that both lead to the same answer.
 */
export function divisibility(random: Random, digits: number): Made {
  const shape: Shape = { digits, places: 0 };
  const [low, high] = [least(shape) + 1n, most(shape)];
  const isDivisible = random() < 0.5;
  const by = between(random, low, isDivisible ? high / 2n : high);
  const value = isDivisible ? multiple(random, by, low, high) : between(random, least(shape), by - 1n);
  return quotient('divide', [value, 0], [by, 0], isDivisible ? 'E' : 'N');
}

/** Makes a division that asks only for the first digit of the quotient. */
function firstDigit(random: Random, ask: Ask): Made {
  const [dividend, divisor] = operands(random, ask);
  const value = draw(random, dividend);
  const by = factor(random, divisor);
  const digits = (value * pow10(divisor.digits + divisor.places + 1)) / by;
  return quotient('divide3', [value, dividend.places], [by, divisor.places], digits.toString()[0]!);
}

function base(random: Random, ask: Ask): bigint {
  return factor(random, { digits: ask.place, places: 0 });
}

/**
 * Draws a root for the wanted first pair of digits in its square. That pair is 25 or more exactly when the root begins
 * with 5 or more.
 */
function rootBase(random: Random, ask: Ask): bigint {
  const high = ask.limit.includes('ge25');
  if (high === ask.limit.includes('lt25')) return base(random, ask);
  const half = 5n * pow10(ask.place - 1);
  if (high) return between(random, half, 2n * half - 1n);
  return between(random, ask.place === 1 ? 2n : pow10(ask.place - 1), half - 1n);
}

function roundOff(random: Random, ask: Ask): Made {
  const shape: Shape = { digits: ask.op1, places: ask.ansDecimal + 1 + below(random, 2) };
  for (;;) {
    const value = draw(random, shape);
    const answer = round(value, shape.places, ask.ansDecimal);
    // 3.98 rounded to one place is 4.0. Pupils would need an explanation why "4" is wrong or right.
    if (ask.ansDecimal && answer % 10n === 0n) continue;
    return { t: 'up,down', terms: [text(value, shape.places)], a: text(answer, ask.ansDecimal) };
  }
}

/** Moves the last digit of each number behind the point. */
const tenths = (ask: Ask): Ask => ({
  ...ask,
  op1: Math.max(0, ask.op1 - 1),
  op2: Math.max(0, ask.op2 - 1),
  decimal1: 1,
  decimal2: 1,
});

export type ProductKind = Exclude<Sort, SumKind>;

export const productKinds: Readonly<Record<ProductKind, (random: Random, ask: Ask) => Made>> = {
  multiply,
  a_clear_multiply: oneDigitMultiply,
  more_multiply: chain,
  decimal_multiply: (random, ask) => ({ ...multiply(random, tenths(ask)), t: 'decimal_multiply' }),
  divide,
  divide2: divideBack,
  divide3: firstDigit,
  a_clear_divide: oneDigitDivide,
  decimal_divide: (random, ask) => ({ ...divide(random, { ...tenths(ask), byFactors: true }), t: 'decimal_divide' }),
  'up,down': roundOff,
  pow2: (random, ask) => power('pow2', base(random, ask), 2n),
  pow3: (random, ask) => power('pow3', base(random, ask), 3n),
  sqrt2: (random, ask) => root('sqrt2', rootBase(random, ask), 2n),
  sqrt3: (random, ask) => root('sqrt3', base(random, ask), 3n),
};

const power = (t: Sort, value: bigint, by: bigint): Made => ({ t, terms: [text(value)], a: text(value ** by) });
const root = (t: Sort, value: bigint, by: bigint): Made => ({ t, terms: [text(value ** by)], a: text(value) });
