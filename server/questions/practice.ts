import { formulaList } from '../../protocol/rhymes';
import type { Ask, Made } from './ask';
import { below, pick, type Random } from './chance';

interface Practice {
  name: string;
  /** Kinds of question. The `type` of a request may name a practice or a kind. */
  kinds: readonly string[];
  /** The easiest level of the beginners' course that offers it. Harder levels have lower numbers. */
  since: number;
}

const rhymes = (test: RegExp) => formulaList.types.map(({ type }) => type).filter((type) => test.test(type));

/** Practices that a level offers, by their name in a request's `type`. */
export const practices: Readonly<Record<string, Practice>> = {
  plus_minus_direct: { name: '直加直减', kinds: ['+', '-'], since: 10 },
  plus_five: { name: '满五加', kinds: rhymes(/^\+\d=\+5/), since: 10 },
  minus_five: { name: '破五减', kinds: rhymes(/^-\d=-5/), since: 10 },
  plus_ten: { name: '进位加', kinds: rhymes(/^\+\d=\+10/), since: 9 },
  minus_ten: { name: '退位减', kinds: rhymes(/^-\d=-10/), since: 9 },
  minus: { name: '加减混合', kinds: ['minus'], since: 8 },
  multiply: { name: '乘法', kinds: ['multiply'], since: 7 },
  divide: { name: '除法', kinds: ['divide'], since: 6 },
  decimal_multiply: { name: '小数乘法', kinds: ['decimal_multiply'], since: 3 },
  decimal_divide: { name: '小数除法', kinds: ['decimal_divide'], since: 2 },
};

/** Replaces the names of practices in a request's types with the kinds that they ask. */
export const kindsAsked = (type: string): string =>
  type
    .split(',')
    .flatMap((name) => (Object.hasOwn(practices, name) ? practices[name]!.kinds : [name]))
    .join();

interface Prone {
  name: string;
  /** Returns a number of this kind. `before` is the number in front of it. */
  number: (random: Random, digits: number, before: string | undefined) => string;
  /** True if only numbers with two or more digits can be mixed up like this. */
  long?: boolean;
}

const digitsOf = (random: Random, digits: number, from: string) =>
  Array.from({ length: digits }, () => from[below(random, from.length)]).join('');
const any = (random: Random, digits: number) =>
  `${1 + below(random, 9)}${digits > 1 ? digitsOf(random, digits - 1, '0123456789') : ''}`;

const swapped: Prone['number'] = (random, digits, before) => {
  const turned = before && [...before].reverse().join('');
  if (turned && turned !== before && !turned.startsWith('0') && turned.length === digits) return turned;
  // Uses two different digits, because otherwise there is nothing to mix up.
  const first = 1 + below(random, 9);
  const last = 1 + ((first + below(random, 8)) % 9);
  return `${first}${digits > 2 ? digitsOf(random, digits - 2, '0123456789') : ''}${last}`;
};
const withZeros: Prone['number'] = (random, digits) => {
  const zero = 1 + below(random, digits - 1);
  return [...any(random, digits)].map((digit, i) => (i === zero ? '0' : digit)).join('');
};
const besideRound: Prone['number'] = (random, digits) => {
  const round = Number(any(random, digits - 1)) * 10;
  const beside = random() < 0.5 ? round + 1 : round - 1;
  return String(beside < 10 ** (digits - 1) ? round + 1 : beside);
};
const alike =
  (from: string): Prone['number'] =>
  (random, digits) =>
    digitsOf(random, digits, from);

/** Kinds of numbers that are easily misread, misheard or set on the wrong rod. */
export const prones: Readonly<Record<string, Prone>> = {
  p_69: { name: '六和九', number: alike('69') },
  p_17: { name: '一和七', number: alike('17') },
  p_38: { name: '三和八', number: alike('38') },
  p_ts: { name: '颠倒的数', number: swapped, long: true },
  p_sz: { name: '带零的数', number: withZeros, long: true },
  p_tssz: {
    name: '颠倒和带零',
    number: (random, ...rest) => pick(random, [swapped, withZeros])(random, ...rest),
    long: true,
  },
  p_d1s1j: { name: '整十多一少一', number: besideRound, long: true },
  p_d9s9: {
    name: '带九的数',
    number: (random, digits) => (random() < 0.5 ? `9${any(random, digits - 1)}` : `${any(random, digits - 1)}9`),
    long: true,
  },
};
export const isProne = (kind: string) => Object.hasOwn(prones, kind);

/** Makes an addition or subtraction of numbers of one such kind. The total never falls below 0. */
export function makeProne(random: Random, kind: string, ask: Ask): Made {
  const { number, long } = prones[kind]!;
  const lengths =
    ask.terms ?? Array.from({ length: ask.ncount }, () => ask.minBit + below(random, ask.maxBit - ask.minBit + 1));
  let total = 0n;
  let before: string | undefined;
  let last = 0n;
  const terms = lengths.map((length, i) => {
    before = number(random, Math.max(length, long ? 2 : 1), before);
    const value = BigInt(before);
    // A number that comes twice keeps its sign, because 9-9 needs no calculating.
    const isTaken = value === last || value === -last ? last < 0n : random() < 0.5;
    last = i && value <= total && isTaken ? -value : value;
    total += last;
    return String(last);
  });
  return { t: terms.some((term) => term.startsWith('-')) ? 'minus' : 'plus', terms, a: String(total) };
}
