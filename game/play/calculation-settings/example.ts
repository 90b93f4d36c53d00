import { sortOf } from '../../../protocol/sorts';
import { writeLine } from '../../../protocol/writing';
import type { GameParams } from '../calculation-round';

const DIGITS = '83527461';

/** Returns a number with this many digits. `form` is the setting of its decimals. */
function numberOf(digits: number, form: number, at: number): string {
  const places = form === 9 ? 1 : Math.abs(form);
  const whole = form < 0 ? 0 : Math.max(digits, places ? 0 : 1);
  const text = Array.from({ length: whole + places }, (_, i) => DIGITS[(at + i) % DIGITS.length]).join('');
  return places ? `${text.slice(0, whole) || 0}.${text.slice(whole)}` : text;
}

function sum({ type, minBit, maxBit, placeFirst, ncount, decimal }: GameParams): string[] {
  let total = 0;
  return Array.from({ length: ncount }, (_, i) => {
    const term = numberOf((!i && placeFirst) || (i % 2 ? minBit : maxBit), decimal, i);
    const isTaken = type === 'continue_minus' || (type !== 'plus' && i % 2 === 1 && Number(term) <= total);
    const signed = isTaken && i ? `-${term}` : term;
    total += Number(signed);
    return signed;
  });
}

/** Returns a dividend with this many digits that leaves this remainder. */
function dividend(digits: number, divisor: bigint, rest: bigint): string {
  const number = BigInt(numberOf(digits, 0, 0));
  const found = number - (number % divisor) + rest;
  return String(String(found).length > digits ? found - divisor : found);
}

/**
 * Returns dividend and divisor, or `undefined` if there is no example. Quotients below 1 have none, because such
 * settings are refused.
 */
function quotient(p: GameParams): [dividend: string, divisor: string] | undefined {
  const { type, op1, op2, decimal1, decimal2, divisible } = p;
  const { size, isBegun } = sortOf(type)!;
  if (size === 'digit') {
    const by = p.nums?.[0] ?? '2';
    return [decimal1 ? numberOf(op1, decimal1, 0) : dividend(op1, BigInt(by), 0n), by];
  }
  if (type === 'divide2') {
    if (decimal1 || decimal2) return undefined;
    const by = BigInt(numberOf(op1, 0, 1));
    return [`${by * BigInt(numberOf(op2, 0, 0))}`, `${by}`];
  }
  if (decimal1 || decimal2 || isBegun) return [numberOf(op1, decimal1, 0), numberOf(op2, decimal2, 1)];
  if (op1 < op2) return divisible === '-1' ? [numberOf(op1, 0, 0), numberOf(op2, 0, 1)] : undefined;
  // A remainder of half the divisor makes the quotient end in .5, a remainder of 1 makes it endless.
  const by = divisible === '0' ? 4n * 10n ** BigInt(Math.max(0, op2 - 1)) : BigInt(numberOf(op2, 0, 1));
  return [dividend(op1, by, { '0': by / 2n, '-1': 1n }[divisible ?? ''] ?? 0n), `${by}`];
}

function termsOf(p: GameParams): readonly string[] {
  const { type, op1, op2, decimal1, decimal2, nums = '' } = p;
  const { family, size } = sortOf(type) ?? { family: 'plus' };
  if (family === 'plus') return sum(p);
  if (size === 'terms')
    return Array.from({ length: p.ncount }, (_, i) => numberOf(i % 2 ? p.minBit : p.maxBit, p.decimal, i));
  const isClear = size === 'digit';
  if (size === 'number' || (!op1 && !decimal1) || !(isClear ? nums : op2 || decimal2)) return [];
  if (family === 'divide') return quotient(p) ?? [];
  const factors = [numberOf(op1, decimal1, 0), isClear ? nums[0]! : numberOf(op2, decimal2, 1)];
  return isClear && p.qorder === 2 ? factors.reverse() : factors;
}

/**
 * Returns an example question for these settings. Its digits are fixed, so that a changed setting shows only its own
 * effect.
 */
export function exampleOf(p: GameParams): string {
  const sign = { multiply: '*', divide: '/' }[String(sortOf(p.type)?.family)] ?? '';
  const q = termsOf(p).map((term, i) => (i ? sign : '') + term);
  return writeLine({ t: '', q: q.join() });
}
