// Where the parts of a question stand that is written over several lines.
import { thousandSeparator } from '../kit/format';

/** The free area: all of the player, or what the keypad leaves. */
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
  /** Before scaling. */
  width: number;
  height: number;
  scale: number;
  x: number;
  y: number;
}

/** Columns are made of digits 100 high: short ones that stay are drawn larger, and keep further from the edges. */
const LARGE = { scale: 1.6, edge: 100 };

/** The scale at which something fits, in steps of a hundredth. */
const fit = (width: number, height: number, room: Area, largest = 1): number =>
  Math.min(largest, Math.floor((100 * room.height) / height) / 100, Math.floor((100 * room.width) / width) / 100);

export interface Column extends Layout {
  terms: string[];
  fontSize: number;
  /** From one line to the next. */
  step: number;
}

/** A sum as a column of terms over a line. One that stays in view is made to fit, one that scrolls keeps its size. */
export function columnLayout(q: string, area: Area, stays: boolean): Column {
  const terms = q.split(',').map(thousandSeparator);
  const longest = Math.max(...terms.map((term) => term.length));
  const fontSize = terms.length <= 5 ? 100 : 90;
  const step = fontSize + 20;
  const width = 50 + (5 + fontSize / 2) * (longest + 1) + 10;
  const height = step * terms.length + 30;
  const room = { width: area.width - 50, height: area.height - 140 };
  const inner = { width: room.width - LARGE.edge, height: room.height - LARGE.edge };
  const scale = stays ? Math.max(fit(width, height, room), fit(width, height, inner, LARGE.scale)) : 1;
  return {
    terms,
    fontSize,
    step,
    width,
    height,
    scale,
    x: Math.max(10, (area.width - width * scale) / 2 - 50),
    y: (area.height - 140 - height * scale) / 2 + 110,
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

/** A product of two factors, one below the other. */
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

/** A quotient: the divisor left of the bracket, the dividend under its bar. */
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
