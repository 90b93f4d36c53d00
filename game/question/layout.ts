// Layouts of questions that are written over several lines.
import { thousandSeparator } from '../kit/format';

/** The free area: the whole player, or the part that the keypad leaves. */
export interface Area {
  width: number;
  height: number;
}

/** A part of the screen. */
export interface Room extends Area {
  x: number;
  y: number;
}

export interface Layout {
  /** Size before scaling. */
  width: number;
  height: number;
  scale: number;
  x: number;
  y: number;
}

/** A short column that stays is drawn up to `scale` times as large. It then keeps `edge` more pixels free. */
const LARGE = { scale: 1.6, edge: 100 };

/** Returns the scale at which something fits, rounded down to hundredths. */
const fit = (width: number, height: number, room: Area, largest = 1): number =>
  Math.min(largest, Math.floor((100 * room.height) / height) / 100, Math.floor((100 * room.width) / width) / 100);

export interface Column extends Layout {
  terms: string[];
  fontSize: number;
  /** Distance from one line to the next. */
  step: number;
}

export interface Columns extends Column {
  /** Number of terms in each column. */
  rows: number;
  /** Distance from one column to the next. */
  pitch: number;
  /** Positions of the vertical lines between the columns. */
  lines: readonly number[];
}

/** Pixels between two columns, so that neighbouring numbers don't look like one. */
const GAP = 150;
/** A sum is only split into columns if it would be drawn smaller than this scale. */
const SMALL = 0.5;

/** Returns the real width of a term, in which points and commas are narrow. */
const widthOf = (term: string, fontSize: number): number =>
  fontSize * [...term].reduce((sum, sign) => sum + (/[.,]/.test(sign) ? 0.28 : 0.6), 0);

/**
 * Returns the layout of a sum. A long one that stays visible is split into several columns, if that makes its digits
 * clearly larger.
 */
export function columnsLayout(q: string, area: Area, stays: boolean): Columns {
  const one = columnLayout(q, area, stays);
  const { terms, fontSize, step } = one;
  const pitch = Math.max(...terms.map((term) => widthOf(term, fontSize))) + GAP;
  let best: Columns = { ...one, rows: terms.length, pitch, lines: [] };
  if (one.scale >= SMALL) return best;
  for (const columns of [2, 3]) {
    const rows = Math.ceil(terms.length / columns);
    const width = columns * pitch - GAP + 20;
    const height = step * rows + 30;
    const scale = fit(width, height, roomFor(area));
    if (scale <= 1.2 * best.scale) continue;
    const { y } = placeFor(width, height, scale, area);
    const lines = Array.from({ length: columns - 1 }, (_, i) => 10 + (i + 1) * pitch - GAP / 2);
    best = { ...best, rows, lines, width, height, scale, x: (area.width - width * scale) / 2, y };
  }
  return best;
}

const roomFor = (area: Area): Area => ({ width: area.width - 50, height: area.height - 140 });

const placeFor = (width: number, height: number, scale: number, area: Area) => ({
  x: Math.max(10, (area.width - width * scale) / 2 - 50),
  y: (area.height - 140 - height * scale) / 2 + 110,
});

/**
 * Returns the layout of a sum as a column of terms above a line. A sum that stays visible is scaled to fit. One that
 * scrolls keeps its size.
 */
export function columnLayout(q: string, area: Area, stays: boolean): Column {
  const terms = q.split(',').map(thousandSeparator);
  const longest = Math.max(...terms.map((term) => term.length));
  const fontSize = terms.length <= 5 ? 100 : 90;
  const step = fontSize + 20;
  const width = 50 + (5 + fontSize / 2) * (longest + 1) + 10;
  const height = step * terms.length + 30;
  const room = roomFor(area);
  const inner = { width: room.width - LARGE.edge, height: room.height - LARGE.edge };
  const scale = stays ? Math.max(fit(width, height, room), fit(width, height, inner, LARGE.scale)) : 1;
  return {
    terms,
    fontSize,
    step,
    width,
    height,
    scale,
    ...placeFor(width, height, scale, area),
  };
}

export interface TwoFactors extends Layout {
  first: string;
  second: string;
}

const PITCH = 100;
const operands = (q: string): [string, string] => {
  const [first = '', second = ''] = q.split(',');
  return [thousandSeparator(first), thousandSeparator(second.slice(1))];
};

/** Returns the layout of a product, with its two factors below each other. */
export function productLayout(q: string, area: Area, stays: boolean): TwoFactors {
  const [first, second] = operands(q);
  const width = 130 + PITCH * (Math.max(first.length, second.length) + 1) + 10;
  const height = 484;
  const room = { width: area.width - (stays ? 150 : 300), height: area.height - 300 };
  const scale = fit(width, height, room);
  return {
    first,
    second,
    width,
    height,
    scale,
    x: Math.max(10, (room.width - width * scale) / 2 + (stays ? 65 : 100)),
    y: (room.height - height * scale) / 2 + 120,
  };
}

export interface Division extends TwoFactors {
  /** Width of the bracket with its bar. */
  bracket: number;
}

/** Returns the layout of a quotient, with the divisor left of the bracket and the dividend below its bar. */
export function divisionLayout(q: string, area: Area, stays: boolean): Division {
  const [first, second] = operands(q);
  const width = 130 + PITCH * (first.length + second.length + 1) + 10;
  const height = 266;
  let bracket = PITCH * (first.length + 1) + 50;
  if (first.includes('.')) {
    bracket -= 50;
    if (first.includes(',')) bracket += 10;
    if (first.length >= 8) bracket -= 10;
  } else if (first.length >= 7) bracket += 10;
  const room = { width: area.width - (stays ? 100 : 300), height: area.height - 300 };
  const scale = fit(width, height, room);
  return {
    first,
    second,
    bracket,
    width,
    height,
    scale,
    x: Math.max(10, (room.width - width * scale) / 2 + (stays ? -30 : 100)),
    y: (room.height - height * scale) / 2 + 120,
  };
}
