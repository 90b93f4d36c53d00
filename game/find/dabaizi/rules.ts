import { randomInt } from '../../../engine/random';
import { splitQ } from '../../../protocol/writing';

export type Order = 'up' | 'down' | 'odd' | 'even';

/** The settings of a round. */
export interface DrillParams {
  /** 'baizi' adds a range of numbers such as 1 to 100, 'dingshu' the same number again and again. */
  from: 'baizi' | 'dingshu';
  type: 'plus' | 'minus';
  mode: 'listen' | 'watch';
  /** Speed of the voice, from 1. */
  speed: number;
  /** Seconds for which a number is visible, and seconds until the next one. */
  stay: number;
  interval: number;
  /** 'baizi' only: the start value, the first and last number, and their order. */
  baseNumber: number;
  startNumber: number;
  endNumber: number;
  order: Order;
  /** 'dingshu' only: the start value, the number, and how many times it is used. */
  startValue: number;
  fixNumber: number;
  times: number;
}

/** A part of a chain, after which the pupil types the total. */
export interface ChainSegment {
  /** Number of terms. */
  n: number;
  /** The terms, for example "+7+8+9". */
  q: string;
  /** The total of the chain after this segment. */
  a: number;
  /** Index of the segment's first term in the chain. */
  s: number;
}

export interface ChainQuestion {
  /** All terms with their signs. */
  q: string;
  rangs: ChainSegment[];
  /** Index of the current segment. */
  i: number;
  /** The spoken clip of each term. */
  urls?: string[];
}

const sumOf = (from: number, to: number) => ((from + to) * (to - from + 1)) / 2;

/** Returns the sum of all numbers, which is the smallest start value for subtracting them. */
export const loopNum = ({ from, startNumber, endNumber, fixNumber, times }: DrillParams): number =>
  from === 'baizi' ? sumOf(startNumber, endNumber) : fixNumber * times;

/** Corrects the settings: at least five numbers, and a start value that prevents totals below 0. */
export function checkParams(params: DrillParams): void {
  if (params.endNumber - params.startNumber <= 4) params.endNumber = params.startNumber + 4;
  const field = params.from === 'baizi' ? 'baseNumber' : 'startValue';
  if (params.type === 'minus') params[field] = Math.max(params[field], loopNum(params));
}

const terms = (first: number, type: DrillParams['type'], rest: readonly number[]) => {
  const sign = type === 'plus' ? '+' : '-';
  const text = rest.map((number) => sign + number).join('');
  // Leaves out a start value of 0, because the abacus is already empty.
  return first ? first + text : text.replace(/^\+/, '');
};

function baiziTerms({ type, baseNumber, order, startNumber, endNumber }: DrillParams): string {
  const run = Array.from({ length: endNumber - startNumber + 1 }, (_, i) => startNumber + i);
  const [odd, even] = [run.filter((number) => number % 2), run.filter((number) => number % 2 === 0)];
  const ordered = { up: run, down: [...run].reverse(), odd: [...odd, ...even], even: [...even, ...odd] }[order];
  return terms(baseNumber, type, ordered);
}

const fixedTerms = ({ type, startValue, fixNumber, times }: DrillParams): string =>
  terms(startValue, type, Array<number>(times).fill(fixNumber));

/** Returns the whole chain as text, for example "1+2+3+4+5". */
export const chainText = (params: DrillParams): string =>
  params.from === 'baizi' ? baiziTerms(params) : fixedTerms(params);

const chainOf = (q: string): ChainQuestion => ({ q, rangs: getRangs(q), i: 0 });

export const createBaiziQ = (params: DrillParams): ChainQuestion => chainOf(baiziTerms(params));
export const createFixedQ = (params: DrillParams): ChainQuestion => chainOf(fixedTerms(params));

const sizeOf = (count: number) => (count <= 6 ? count : count < 10 ? 10 : count < 16 ? 5 : 6);

/** Splits a chain into segments. Leftover terms are added to random segments. */
export function getRangs(q: string): ChainSegment[] {
  const all = splitQ(q);
  const size = sizeOf(all.length);
  const count = Math.max(1, Math.floor(all.length / 7.5));
  const sizes = Array<number>(count).fill(size);
  for (let left = all.length - count * size; left > 0; left--) sizes[randomInt(0, count - 1)]!++;
  let [s, a] = [0, 0];
  return sizes.map((n) => {
    const own = all.slice(s, s + n);
    a = own.reduce((total, term) => total + Number(term), a);
    const segment = { n, q: own.join(''), a, s };
    s += own.length;
    return segment;
  });
}

/** Returns the total before a segment. */
export const totalBefore = ({ rangs }: ChainQuestion, i: number): number => rangs[i - 1]?.a ?? 0;

/** Returns a segment as a question of its own, which starts with the total before it. */
export function questionOf(chain: ChainQuestion, i: number): { q: string; a: string } {
  const { q, a } = chain.rangs[i]!;
  return { q: i ? totalBefore(chain, i) + q : q, a: String(a) };
}
