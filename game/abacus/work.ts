import { fractionOf, isRounded, scaled } from '../../protocol/rounding';
import { decimalText, exactSum } from '../../protocol/sums';
import { splitQ } from '../../protocol/writing';

/** A number that is set on the rods or taken away from them. */
export interface Move {
  /** Signed whole number, as the rods count it. */
  value: string;
  /** Index of the term to which it belongs. */
  t: number;
  /** Index of the rod that shows its units. */
  unit: number;
  /** Digits whose product it is, for example "20×3". */
  factors?: string;
  /** Name of the step, if it isn't just adding or taking away. */
  rule?: string;
  /** Set for parts of a quotient. They are on this rod and on those to its left. */
  quotient?: number;
}

/** How to work a question, term by term. */
export interface Work {
  terms: string[];
  /** Number on the rods after each term: the total, or what is left of a dividend. */
  totals: string[];
  answer: string;
  moves: Move[];
}

const ONLY = '算盘示范只会加减和两个数的乘除';
const NO_DIVISOR = '不能除以0';
const TOO_LARGE = '算盘放不下这么大的数';
const BELOW_ZERO = '算到一半比0还小，算盘拨不出来';

/** Decimal places to which endless results are rounded. */
const PLACES = 2;

/** Splits a question into its numbers with their signs. It may contain × and ÷, or * and /. */
export const termsOf = (question: string): string[] => splitQ(question.replaceAll('×', '*').replaceAll('÷', '/'));
const ten = (places: number) => 10n ** BigInt(places);

/** Returns a positive fraction, rounded to two decimals. Halves are rounded up. */
const rounded = (above: bigint, below: bigint) =>
  decimalText((2n * above * ten(PLACES) + below) / (2n * below), PLACES);

/** Returns the answer to a sum, product or quotient, with at most two decimal places. */
export function calA(question: string): string {
  const terms = termsOf(question);
  if (terms.some((term) => /^[*/]/.test(term))) return rounded(...fractionOf(terms));
  const sum = exactSum(terms);
  return sum.startsWith('-') ? sum : rounded(...fractionOf([sum]));
}

/** A term of the chain. `value` counts in the last decimal place of the whole chain. */
interface Link extends Pick<Move, 'factors' | 'rule'> {
  sign?: '+' | '-';
  value: bigint;
  /** Digit of a quotient, which is set before the value is taken away. */
  digit?: Omit<Move, 't'>;
}

function workWith(links: readonly Link[], unit: number, answer: string): Work {
  let total = 0n;
  const work: Work = { terms: [], totals: [], answer, moves: [] };
  links.forEach(({ sign = '+', value, digit, ...how }, t) => {
    total += sign === '+' ? value : -value;
    if (total < 0n) throw new Error(BELOW_ZERO);
    work.terms.push(`${t || sign === '-' ? sign : ''}${decimalText(value, unit)}`);
    work.totals.push(decimalText(total, unit));
    if (digit) work.moves.push({ ...digit, t });
    if (value || !digit) work.moves.push({ value: sign + value, t, unit, ...how });
  });
  return work;
}

function sum(terms: readonly string[], answer: string): Work {
  const numbers = terms.map((term) => scaled(term.replace(/^[+-]/, '')));
  const places = Math.max(...numbers.map(([, own]) => own));
  const links = numbers.map(([value, own], i): Link => ({
    sign: terms[i]!.startsWith('-') ? '-' : '+',
    value: value * ten(places - own),
  }));
  return workWith(links, places, answer);
}

/** Returns the digits other than 0 with their place values: 305 gives 300 and 5. */
const digitsOf = (number: bigint): bigint[] =>
  [...String(number)].map((digit, i, { length }) => BigInt(digit) * ten(length - 1 - i)).filter(Boolean);

/** Multiplies digit by digit, from the highest digit or from the last one. */
function product(first: string, second: string, answer: string, order: 'high' | 'low'): Work {
  const [[one, places], [other, more]] = [scaled(first), scaled(second)];
  const turned = (digits: bigint[]) => (order === 'high' ? digits : digits.reverse());
  const links = turned(digitsOf(other)).flatMap((by) =>
    turned(digitsOf(one)).map((digit): Link => ({
      factors: `${decimalText(digit, places)}×${decimalText(by, more)}`,
      value: digit * by,
    })),
  );
  return workWith(links.length ? links : [{ value: 0n }], places + more, answer);
}

/**
 * Divides digit by digit. Each digit of the quotient is set at the left, one rod away from the remainder. Its product
 * is then taken away from the remainder.
 *
 * A divisor with decimals is made whole first. Endless results are rounded.
 */
function quotient(first: string, second: string, answer: string): Work {
  const [[dividend, places], [divisor, moved]] = [scaled(first), scaled(second)];
  const kept = isRounded([first, `/${second}`], answer) ? PLACES : scaled(answer)[1];
  const unit = Math.max(kept, places - moved);
  const size = String(divisor).length;
  const quotientUnit = unit + size + 1;
  let rest = dividend * ten(moved + unit - places);
  const links: Link[] = [{ value: rest, ...(moved && { rule: '小数点一起右移' }) }];
  for (let place = String(rest).length; place >= -kept; place--) {
    const by = divisor * ten(place + unit);
    const times = rest / by;
    if (!times) continue;
    const rod = place + quotientUnit;
    rest -= times * by;
    links.push({
      sign: '-',
      value: times * by,
      factors: `${decimalText(times * ten(place + kept), kept)}×${divisor}`,
      digit: { value: `+${times * ten(rod)}`, unit: quotientUnit, rule: '上商', quotient: rod },
    });
  }
  if (rest) {
    const rod = quotientUnit - kept;
    const isUp = 2n * rest >= divisor * ten(unit - kept);
    const digit = { value: `+${ten(rod)}`, unit: quotientUnit, rule: '够一半，进一', quotient: rod };
    links.push({ sign: '-', value: rest, rule: isUp ? '清掉余数' : '不到一半，舍去', ...(isUp && { digit }) });
  }
  return workWith(links, unit, answer);
}

/** Whether the rods have room for all numbers that are on them at the same time. */
function fits(moves: readonly Move[], rods: number): boolean {
  let board = 0n;
  return moves.every(({ value, unit }) => {
    board += BigInt(value);
    return unit < rods && value.length - 1 <= rods && String(board).length <= rods;
  });
}

/**
 * Returns how to work a question on an abacus with this many rods: "21+7-8", "24,*3" or "7/2". If the beads can't show
 * it, throws an error whose message is shown to the pupil.
 */
export function workOf(question: string, rods: number, order: 'high' | 'low' = 'high'): Work {
  const terms = termsOf(question);
  const [first, second = ''] = terms;
  const number = second.slice(1);
  const isSum = terms.every((term, i) => (i ? /^[-+]?\d+(\.\d+)?$/ : /^\d+(\.\d+)?$/).test(term));
  const isPair = terms.length === 2 && /^\d+(\.\d+)?$/.test(first!) && /^[*/]\d+(\.\d+)?$/.test(second);
  if (!first || (!isSum && !isPair)) throw new Error(ONLY);
  if (second.startsWith('/') && !Number(number)) throw new Error(NO_DIVISOR);
  const answer = calA(question);
  const work = isSum
    ? sum(terms, answer)
    : second.startsWith('*')
      ? product(first, number, answer, order)
      : quotient(first, number, answer);
  if (!fits(work.moves, rods)) throw new Error(TOO_LARGE);
  return work;
}
