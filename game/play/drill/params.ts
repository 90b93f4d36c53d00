import { thousandSeparator } from '../../kit/format';
import { formateQues, isProduct } from '../../question';
import type { Words } from '../../ui';

/** Settings of a drill: what it asks, and how fast. */
export interface DrillParams {
  type: DrillType;
  /** Fewest and most digits of a term. */
  minBit: number;
  maxBit: number;
  /** Number of terms in a question. */
  ncount: number;
  /** Seconds for the answer, or 0 for no limit. */
  stay: number;
  /** Seconds for which each number is shown. */
  interval: number;
  qcount: number;
}

export const types = [
  ['plus', { text: '连加', short: true }],
  ['minus', { text: '加减', short: true }],
  ['plus,minus', { text: '综合', short: true }],
  ['continue_minus', { text: '连减', short: true }],
] as const;
export type DrillType = (typeof types)[number][0];

export const startParams: DrillParams = {
  type: 'plus',
  minBit: 1,
  maxBit: 1,
  ncount: 3,
  stay: 0,
  interval: 1.5,
  qcount: 10,
};

export const MOST_BITS = 5;

const between = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));
/** Returns the number at the start of a text, and ignores what follows, as in "2.5秒". */
const leading = (text: unknown) => parseFloat(String(text)) || 0;
const whole = (text: unknown) => Math.trunc(leading(text));
const tenths = (text: unknown) => between(Math.round(leading(text) * 10) / 10, 0, 10);

const readers = {
  minBit: (text) => between(whole(text), 1, MOST_BITS),
  maxBit: (text) => between(whole(text), 1, MOST_BITS),
  ncount: (text) => between(whole(text), 2, 100),
  stay: tenths,
  interval: tenths,
  qcount: (text) => between(whole(text), 1, 30),
} satisfies Partial<Record<keyof DrillParams, (text: unknown) => number>>;
export type NumberField = keyof typeof readers;

/**
 * Stores a typed or stepped value within its limits. When fewest or most digits pass the other limit, that limit moves
 * along.
 */
export function take(params: DrillParams, field: NumberField, text: unknown): void {
  params[field] = readers[field](text);
  if (field === 'minBit') params.maxBit = Math.max(params.maxBit, params.minBit);
  if (field === 'maxBit') params.minBit = Math.min(params.minBit, params.maxBit);
}

/** Returns the settings of an earlier visit, as far as they are valid. */
export function restore(kept: Partial<Record<string, unknown>>): DrillParams {
  const params = { ...startParams };
  const type = types.find(([one]) => one === kept.type);
  if (type) params.type = type[0];
  for (const field of Object.keys(readers) as NumberField[])
    if (kept[field] !== undefined) take(params, field, kept[field]);
  return params;
}

/** Returns why continuous subtraction is impossible with these settings, or `undefined` if it is possible. */
export function refusal({ type, ncount, minBit, maxBit }: DrillParams): Words | undefined {
  if (type !== 'continue_minus') return undefined;
  if (ncount > 20 && maxBit - minBit < 2) return { text: '·【-x1-】笔连减 最大位数太低', values: [ncount] };
  if (ncount > 3 && maxBit - minBit < 1) return { text: '·【-x1-】笔连减 最大位数应大于最小位数', values: [ncount] };
  return undefined;
}

/** Font sizes by the length of the text, from 1 to 31 characters. */
const SIZES = [
  460, 440, 420, 400, 380, 360, 340, 320, 300, 280, 260, 240, 225, 210, 195, 180, 170, 160, 155, 150, 145, 140, 135,
  130, 125, 120, 115, 112, 109, 106, 102,
] as const;
/** By how many pixels a text is moved up, from this length on. */
const LIFTS = [
  [22, 30],
  [17, 40],
  [12, 50],
  [10, 60],
  [8, 80],
  [1, 100],
] as const;

/** Returns one font size for all numbers of a question, and the padding that brings them to where eyes rest. */
export function numberLook(q: string): { fontSize: number; padding: string; height: number } {
  const shown = formateQues(q);
  const longest = Math.max(...q.split(',').map((term) => thousandSeparator(term).length));
  const length = isProduct(q) ? shown.length + (shown.length < 20 ? 3 : 0) : longest + 2;
  const size = SIZES[length - 1] ?? Math.max(28, 98 - 4 * (length - 32));
  const fontSize = size - (isProduct(q) ? 5 : 0);
  const lift = LIFTS.find(([from]) => length >= from)![1];
  return {
    fontSize,
    padding: `-${lift},0,0,${length < 6 ? -30 : 0}`,
    height: fontSize + (length <= 20 ? 150 : 100),
  };
}

/** Returns how many things are in the air before question `i` (from 0) of `count`: none at first, `most` at the end. */
export const thingsInAir = (i: number, count: number, most: number): number =>
  Math.round((most * i) / Math.max(1, count - 1));
