import { random, randomInt, shuffle } from '../../../engine/random';
import type { SpeechSpeed } from '../../kit/speech';
import type { Asked } from '../../play/drill/round';

/**
 * Digits are set as beads (watch), beads are written as digits (write), spoken numbers are set (listen), the places of a
 * number are counted (wsrs), and spoken beads are written (tzys).
 */
export const modeNames = {
  watch: '看数拨珠',
  write: '看珠写数',
  listen: '听数拨珠',
  wsrs: '位数认识',
  tzys: '听珠译数',
} as const;
export type Mode = keyof typeof modeNames;

export interface TranslateParams {
  mode: Mode | '';
  minBit: number;
  maxBit: number;
  /** 1 (slowest) to 5. */
  speed: number;
  /** Digit by digit, or the number as a whole. */
  readType: 'singleRead' | 'continueRead';
  /** Spoken beads: from the highest place down (0), from the units up (1), or either way (2). */
  order: number;
  /** All digits come equally often. */
  isBalanced: boolean;
}

export const startParams = (): TranslateParams => ({
  mode: 'watch',
  minBit: 1,
  maxBit: 2,
  speed: 2,
  readType: 'continueRead',
  order: 0,
  isBalanced: true,
});

interface Pace {
  /** Milliseconds that digits or beads can be seen. */
  shown: number;
  voice: SpeechSpeed;
  /** Seconds between two spoken digits, or two rods. */
  interval: number;
}

const paces: readonly Pace[] = [
  { shown: 3000, voice: 'slow', interval: 1 },
  { shown: 2000, voice: 'slow', interval: 0.4 },
  { shown: 1000, voice: 'medium', interval: 0.2 },
  { shown: 400, voice: 'fast', interval: 0 },
  { shown: 200, voice: 'x-fast', interval: 0 },
];
export const paceOf = ({ speed }: TranslateParams): Pace => paces[speed - 1]!;

export const isSpoken = ({ mode }: TranslateParams): boolean => mode === 'listen' || mode === 'tzys';

const COUNT = 12;
/** There are buttons for so many places, and names for so many columns. */
const FEW = 10;
const MOST = 15;
/** Different numbers of places that make counting them a question. */
const KINDS = 3;

export const mostDigits = ({ mode }: TranslateParams): number => (mode === 'wsrs' || mode === 'tzys' ? FEW : MOST);

export function chooseMode(params: TranslateParams, mode: Mode): void {
  params.mode = mode;
  const most = mostDigits(params);
  params.minBit = Math.min(most, params.minBit);
  params.maxBit = Math.min(most, params.maxBit);
}

/** Why a round can't start, in the order in which it is told. */
export function refusal({ mode, maxBit, speed }: TranslateParams): { text: string; at: string } | undefined {
  if (maxBit <= 0) return { text: '请选择练习的位数!', at: 'maxBitBox' };
  if (!mode) return { text: '请选择练习的模式!', at: 'modeBox' };
  if (speed <= 0) return { text: '请选择练习的速度!', at: 'speedBox' };
  return undefined;
}

/** The same range, made wider up and down by turns where all numbers would be about as long. */
function widened(min: number, max: number): [number, number] {
  for (let goesUp = true; max - min + 1 < KINDS; goesUp = !goesUp) {
    if (goesUp && max < FEW) max++;
    else if (!goesUp && min > 1) min--;
  }
  return [min, max];
}

/** How many digits each number has: they grow, unless that is the question. */
function lengths({ mode, minBit, maxBit }: TranslateParams): number[] {
  const isAsked = mode === 'wsrs';
  const least = Math.max(1, minBit);
  const [min, max] = isAsked ? widened(least, maxBit) : [least, maxBit];
  const all = Array.from({ length: COUNT }, (_, i) => min + Math.floor((i * (max - min + 1)) / COUNT));
  return isAsked ? shuffle(all) : all;
}

/** Gives digits, each as often as any other. */
class Bag {
  private digits: number[] = [];

  take(isFirst: boolean): number {
    if (!this.digits.length) this.digits = shuffle([...'01234567890123456789'].map(Number));
    const { digits } = this;
    // A 0 can't lead: it changes places with the next other digit.
    const at = isFirst ? digits.findIndex((digit) => digit > 0) : 0;
    if (at >= 0) return digits.splice(at, 1)[0]!;
    this.digits = [];
    return this.take(isFirst);
  }
}

/** Twelve numbers, none twice running. */
export function createNumbers(params: TranslateParams): Asked[] {
  const bag = new Bag();
  const digit = (isFirst: boolean) => (params.isBalanced ? bag.take(isFirst) : randomInt(isFirst ? 1 : 0, 9));
  let last = '';
  return lengths(params).map((length) => {
    let q: string;
    do q = Array.from({ length }, (_, i) => digit(i === 0)).join('');
    while (q === last);
    last = q;
    return { q };
  });
}

/** Spoken in one go: the rods of a number, its digits, or all of it. */
export function stepsOf(
  { q }: Asked,
  { mode, order, readType }: TranslateParams,
  moves: (number: number, order: number) => readonly string[],
): string[][] {
  if (mode === 'listen') return readType === 'continueRead' ? [[q]] : [...q].map((digit) => [digit]);
  const steps: string[][] = [];
  for (const move of moves(Number(q), order === 2 ? Number(random() < 0.5) : order)) {
    if (move.startsWith('column')) steps.push([]);
    steps.at(-1)!.push(move);
  }
  return steps;
}
