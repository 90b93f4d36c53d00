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

/**
 * Returns dividends as rows and divisors as columns, so that every dividend can be divided by every divisor. With
 * `scale` 100 the quotients may have two decimals.
 */
function division(random: Random, ask: TableAsk, scale: bigint): [rows: bigint[], cols: bigint[]] {
  const lowest = low(ask.op1);
  const highest = high(ask.op1);
  const [least, most] = [ask.op2[0], Math.min(ask.op2[1], mostDivisorDigits(ask.op1[1], scale > 1n))];
  for (let tries = 0; tries < 40 && least <= most; tries++) {
    const digits = least + below(random, most - least + 1);
    // With few digits there may not be enough different headers. Then some come twice.
    const different = tries < 20;
    let step = 1n;
    const cols = new Set<bigint>();
    for (let draws = 0; draws < 60 && cols.size < ask.cols; draws++) {
      // Draws numbers with small prime factors (2, 3, 4, 6, 8, 9, 12, 15, ...), because these have more common
      // multiples.
      const target = between(random, low([digits, digits]), high([digits, digits]));
      let col = 1n;
      for (let by = 1n; col * by <= target; by = pick(random, [2n, 2n, 2n, 3n, 3n, 5n])) col *= by;
      const divisor = col / gcd(col, scale);
      const next = (step / gcd(step, divisor)) * divisor;
      const multiples = highest / next - (lowest - 1n) / next;
      if (col < low([digits, digits]) || multiples < (different ? ask.rows : 1)) continue;
      step = next;
      cols.add(col);
    }
    if (!cols.size || (different && cols.size < ask.cols)) continue;
    const rows = headers(random, ask.rows, () => step * between(random, (lowest + step - 1n) / step, highest / step));
    const found = [...cols];
    return [
      rows,
      shuffle(
        random,
        Array.from({ length: ask.cols }, (_, i) => found[i % found.length]!),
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
        const rows = headers(random, ask.rows, any(ask.op1));
        const cols = headers(random, ask.cols, any(ask.op2));
        return [rows, cols, (row, col) => text(divideRounded(row * 100n, col), 2)];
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
