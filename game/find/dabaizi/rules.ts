import { randomInt } from '../../../engine/random';
import { splitQ } from '../../../protocol/writing';

export type Order = 'up' | 'down' | 'odd' | 'even';

/** What a round is made of, as the settings screens leave it. */
export interface DrillParams {
  /** The hundred numbers, or one number again and again. */
  from: 'baizi' | 'dingshu';
  type: 'plus' | 'minus';
  mode: 'listen' | 'watch';
  /** How fast the voice speaks, from 1. */
  speed: number;
  /** Seconds that a number can be seen, and until the next one. */
  stay: number;
  interval: number;
  /** The hundred numbers: what they are added to or taken from, the first and the last one, and their order. */
  baseNumber: number;
  startNumber: number;
  endNumber: number;
  order: Order;
  /** One number: what the chain begins with, the number, and how often. */
  startValue: number;
  fixNumber: number;
  times: number;
}

/** Part of a chain that is answered at once. */
export interface ChainSegment {
  /** How many terms were meant for it. */
  n: number;
  /** Its terms: "+7+8+9". */
  q: string;
  /** The whole chain's total after it. */
  a: number;
  /** Place of its first term in the chain. */
  s: number;
}

export interface ChainQuestion {
  /** All terms with their signs. */
  q: string;
  rangs: ChainSegment[];
  /** The segment that is played. */
  i: number;
  /** A spoken clip for each term. */
  urls?: string[];
}

const sumOf = (from: number, to: number) => ((from + to) * (to - from + 1)) / 2;

/** The least number from which the chain can be taken away. */
export const loopNum = ({ from, startNumber, endNumber, fixNumber, times }: DrillParams): number =>
  from === 'baizi' ? sumOf(startNumber, endNumber) : fixNumber * times;

/** At least five numbers, and a start from which no total falls below 0. */
export function checkParams(params: DrillParams): void {
  if (params.endNumber - params.startNumber <= 4) params.endNumber = params.startNumber + 4;
  const field = params.from === 'baizi' ? 'baseNumber' : 'startValue';
  if (params.type === 'minus') params[field] = Math.max(params[field], loopNum(params));
}

const terms = (first: number, type: DrillParams['type'], rest: readonly number[]) => {
  const sign = type === 'plus' ? '+' : '-';
  const text = rest.map((number) => sign + number).join('');
  // An empty abacus needs no 0 to begin with.
  return first ? first + text : text.replace(/^\+/, '');
};

export function createBaiziQ({ type, baseNumber, order, startNumber, endNumber }: DrillParams): ChainQuestion {
  const run = Array.from({ length: endNumber - startNumber + 1 }, (_, i) => startNumber + i);
  const [odd, even] = [run.filter((number) => number % 2), run.filter((number) => number % 2 === 0)];
  const ordered = { up: run, down: [...run].reverse(), odd: [...odd, ...even], even: [...even, ...odd] }[order];
  return chainOf(terms(baseNumber, type, ordered));
}

export const createFixedQ = ({ type, startValue, fixNumber, times }: DrillParams): ChainQuestion =>
  chainOf(terms(startValue, type, Array<number>(times).fill(fixNumber)));

const chainOf = (q: string): ChainQuestion => ({ q, rangs: getRangs(q), i: 0 });

const sizeOf = (count: number) => (count <= 6 ? count : count < 10 ? 10 : count < 16 ? 5 : 6);

/** Cuts a chain into segments; terms that are left over make some of them longer, by chance. */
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

/** The total before a segment. */
export const totalBefore = ({ rangs }: ChainQuestion, i: number): number => rangs[i - 1]?.a ?? 0;

/** A segment by itself: it goes on from the total before it. */
export function questionOf(chain: ChainQuestion, i: number): { q: string; a: string } {
  const { q, a } = chain.rangs[i]!;
  return { q: i ? totalBefore(chain, i) + q : q, a: String(a) };
}
