import { fractionOf, isRounded, scaled } from '../../protocol/rounding';
import { decimalText, exactSum } from '../../protocol/sums';
import { splitQ } from '../../protocol/writing';

/** Something that is set on the rods or taken off them. */
export interface Move {
  /** A signed whole number, as the rods count it. */
  value: string;
  /** Which number of the chain it belongs to. */
  t: number;
  /** The rod on which its units stand. */
  unit: number;
  /** Which digits give it: "20×3". */
  factors?: string;
  /** What is done, where it isn't just adding or taking away. */
  rule?: string;
  /** It is part of a quotient, which stands on this rod and those left of it. */
  quotient?: number;
}

/** How a question is worked, number by number. */
export interface Work {
  terms: string[];
  /** What is there after each term: the total, or what a division has left. */
  totals: string[];
  answer: string;
  moves: Move[];
}

const ONLY = '算盘示范只会加减，或两个数乘除';
const NO_DIVISOR = '不能除以0';
const TOO_LARGE = '算盘放不下这么大的数';
const BELOW_ZERO = '算到一半比0还小，算盘拨不出来';

/** What doesn't end is rounded to so many places. */
const PLACES = 2;

/** A question's numbers with their signs, however those are written. */
export const termsOf = (question: string): string[] => splitQ(question.replaceAll('×', '*').replaceAll('÷', '/'));
const ten = (places: number) => 10n ** BigInt(places);

/** A fraction above 0 with two decimals, halves upwards. */
const rounded = (above: bigint, below: bigint) =>
  decimalText((2n * above * ten(PLACES) + below) / (2n * below), PLACES);

/** The answer of a sum, of a product or of a quotient: decimals and quotients have two places at most. */
export function calA(question: string): string {
  const terms = termsOf(question);
  if (terms.some((term) => /^[*/]/.test(term))) return rounded(...fractionOf(terms));
  const sum = exactSum(terms);
  return sum.startsWith('-') ? sum : rounded(...fractionOf([sum]));
}

/** A number of the chain: what it adds or takes away, in the last place that the chain has. */
interface Link extends Pick<Move, 'factors' | 'rule'> {
  sign?: '+' | '-';
  value: bigint;
  /** A quotient's digit that is set before. */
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

/** The digits that count, each with its place: 305 gives 300 and 5. */
const digitsOf = (number: bigint): bigint[] =>
  [...String(number)].map((digit, i, { length }) => BigInt(digit) * ten(length - 1 - i)).filter(Boolean);

/** Digit by digit, from the highest or from the last one. */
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
 * Digit by digit: how often the divisor goes in is set left of what is left, one rod apart, and taken away there. A
 * divisor's decimals are made whole first. What doesn't end is rounded.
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
    const digit = { value: `+${ten(rod)}`, unit: quotientUnit, rule: '过半进一', quotient: rod };
    links.push({ sign: '-', value: rest, rule: isUp ? '清掉余数' : '不到一半，舍去', ...(isUp && { digit }) });
  }
  return workWith(links, unit, answer);
}

/** Whether the rods have room for all that stands on them at once. */
function fits(moves: readonly Move[], rods: number): boolean {
  let board = 0n;
  return moves.every(({ value, unit }) => {
    board += BigInt(value);
    return unit < rods && value.length - 1 <= rods && String(board).length <= rods;
  });
}

/**
 * How a question is worked on an abacus with so many rods: "21+7-8", "24,*3", "7/2". Throws what the pupil should be told
 * when the beads can't show it.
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
