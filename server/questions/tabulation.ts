import type { Question } from '../../protocol/records';
import { mostDivisorDigits } from '../../protocol/limits';
import { Refusal } from '../refusal';
import { below, between, pick, shuffle, type Random } from './chance';
import { divideRounded, pow10, text } from './exact';

/** In "plus,minus" tables each column header has its own sign. */
const types = ['plus', 'minus', 'plus,minus', 'multiply', 'divide'] as const;
export const isTableType = (type: string): type is TableAsk['type'] => types.some((one) => one === type);

/** An operation table, which combines every row header with every column header. */
export interface TableAsk {
  type: (typeof types)[number];
  rows: number;
  cols: number;
  /** Smallest and largest number of digits in the row headers, and in the column headers. */
  op1: readonly [number, number];
  op2: readonly [number, number];
  /**
   * Where multiplications have zeros: "process" in the factors, "result" in the products, "exclude" in neither factor.
   */
  multiplyZero?: string;
  divisible?: string;
}

type Cell = (row: bigint, col: bigint) => string;

const low = ([digits]: readonly [number, number]) => (digits === 1 ? 2n : pow10(digits - 1));
const high = ([, digits]: readonly [number, number]) => pow10(digits) - 1n;

/** Returns different headers. If there aren't enough, some come twice. */
function headers(random: Random, count: number, next: () => bigint): bigint[] {
  const list = new Set<bigint>();
  for (let tries = 0; list.size < count && tries < count * 20; tries++) list.add(next());
  const found = [...list];
  while (found.length < count) found.push(found[below(random, found.length)]!);
  return found;
}

const gcd = (a: bigint, b: bigint): bigint => (b === 0n ? a : gcd(b, a % b));

/** Attempts at a table of exact quotients. The first ones ask for many different headers, the later ones for fewer. */
const TRIES = 300;

/**
 * Returns dividends as rows and divisors as columns, so that every dividend can be divided by every divisor. With
 * `scale` 100 the quotients may have two decimals.
 */
function division(random: Random, ask: TableAsk, scale: bigint): [rows: bigint[], cols: bigint[]] {
  const lowest = low(ask.op1);
  const highest = high(ask.op1);
  const [least, most] = [ask.op2[0], Math.min(ask.op2[1], mostDivisorDigits(ask.op1[1], scale > 1n))];
  for (let tries = 0; tries < TRIES && least <= most; tries++) {
    // With few digits some headers come twice, but never one number in all rows or columns.
    const enough = (count: number) => Math.max(Math.min(2, count), Math.ceil(count * (1 - (4 * tries) / TRIES)));
    const digits = least + below(random, most - least + 1);
    // Takes all divisors from one number with small prime factors (24, 60, 72, ...), because its multiples can be
    // divided by each of them.
    const target = between(random, 1n, highest / BigInt(enough(ask.rows))) * scale;
    const divisors = new Set(scale > 1n ? [1n, 2n, 4n, 5n, 10n, 20n, 25n, 50n, 100n] : [1n]);
    for (let whole = scale, by = 2n; whole * by <= target; by = pick(random, [2n, 2n, 2n, 3n, 3n, 5n])) {
      whole *= by;
      for (const one of [...divisors]) divisors.add(one * by);
    }
    const range = [digits, digits] as const;
    const fitting = [...divisors].filter((one) => one >= low(range) && one <= high(range));
    const cols = shuffle(random, fitting).slice(0, ask.cols);
    const step = cols.reduce((all, col) => {
      const own = col / gcd(col, scale);
      return (all / gcd(all, own)) * own;
    }, 1n);
    const multiples = highest / step - (lowest - 1n) / step;
    if (cols.length < enough(ask.cols) || multiples < enough(ask.rows)) continue;
    const rows = headers(random, ask.rows, () => step * between(random, (lowest + step - 1n) / step, highest / step));
    return [
      rows,
      shuffle(
        random,
        Array.from({ length: ask.cols }, (_, i) => cols[i % cols.length]!),
      ),
    ];
  }
  throw new Refusal('被除数的位数太少，排不出这样的表格 !');
}

function make(random: Random, ask: TableAsk): [rows: bigint[], cols: bigint[], cell: Cell] {
  const any = (range: readonly [number, number]) => () => {
    const digits = range[0] + below(random, range[1] - range[0] + 1);
    return between(random, low([digits, digits]), high([digits, digits]));
  };
  switch (ask.type) {
    case 'multiply': {
      const zero = ask.multiplyZero;
      const fit = (next: () => bigint, last: bigint) => () => {
        const value = next();
        if (zero === 'exclude') return BigInt(value.toString().replaceAll('0', '5'));
        if (zero === 'result') return value < last * 2n ? last : value - (value % last);
        if (zero !== 'process') return value;
        // Puts a zero behind the first digit, or turns a single digit into tens.
        const digits = value.toString();
        return BigInt(digits.length < 2 ? `${digits}0` : `${digits[0]}0${digits.slice(2)}`);
      };
      const rows = headers(random, ask.rows, fit(any(ask.op1), 2n));
      const cols = headers(random, ask.cols, fit(any(ask.op2), 5n));
      return [rows, cols, (row, col) => text(row * col)];
    }
    case 'divide': {
      if (ask.divisible === '-1') {
        const longest = Math.max(ask.op2[0], Math.min(ask.op2[1], mostDivisorDigits(ask.op1[1], true)));
        const quotient = (row: bigint, col: bigint) => divideRounded(row * 100n, col);
        for (let tries = 1; ; tries++) {
          const rows = headers(random, ask.rows, any(ask.op1));
          const cols = headers(random, ask.cols, any([ask.op2[0], longest]));
          const isNothing = rows.every((row) => cols.every((col) => !quotient(row, col)));
          if (!isNothing || tries === 20) return [rows, cols, (row, col) => text(quotient(row, col), 2)];
        }
      }
      const [rows, cols] = division(random, ask, ask.divisible === '0' ? 100n : 1n);
      return [rows, cols, (row, col) => text((row * 100n) / col, 2)];
    }
    default: {
      const cols = headers(random, ask.cols, any(ask.op2));
      const signed = ask.type === 'plus,minus' ? cols.map((col, i) => (i % 2 ? -col : col)) : cols;
      const taken = ask.type === 'plus' ? 0n : cols.reduce((most, col) => (col > most ? col : most));
      const top = high(ask.op1) > taken ? high(ask.op1) : taken + 9n;
      const rows = headers(random, ask.rows, () => {
        const row = any(ask.op1)();
        return row >= taken ? row : between(random, taken, top);
      });
      return [rows, signed, (row, col) => text(ask.type === 'minus' ? row - col : row + col)];
    }
  }
}

export function makeTabulation(random: Random, ask: TableAsk): Omit<Question, 'id'> {
  const [rows, cols, cell] = make(random, ask);
  return {
    t: ask.type,
    q: '',
    col: cols.join(','),
    row: rows.join(','),
    a: rows.flatMap((row) => cols.map((col) => cell(row, col))).join(','),
  };
}
