import { random, randomInt, shuffle } from '../../../engine/random';
import type { QuestionKind } from '../../../protocol/kinds';
import type { SpeechSpeed } from '../../kit/speech';
import type { Asked } from '../../play/drill/round';

/**
 * The exercises. watch: set a shown number on the abacus. write: type the number that the beads show. listen: set a
 * spoken number. wsrs: count the digits. tzys: type a number whose beads are spoken.
 */
export const modeNames = {
  watch: '看数拨珠',
  write: '看珠写数',
  listen: '听数拨珠',
  wsrs: '位数认识',
  tzys: '听珠译数',
} as const;
export type Mode = keyof typeof modeNames;

/** Kinds of question for which the answers count in the pupil's analysis. */
const kinds: Partial<Record<Mode, QuestionKind>> = {
  watch: 'digitDrawBead',
  write: 'beadToDigit',
  listen: 'listenPluckBead',
  tzys: 'listenBeadToDigit',
};

export interface TranslateParams {
  mode: Mode | '';
  minBit: number;
  maxBit: number;
  /** From 1 (slowest) to 5. */
  speed: number;
  /** Whether numbers are spoken digit by digit or as a whole. */
  readType: 'singleRead' | 'continueRead';
  /** Order of spoken beads: from the highest place (0), from the units (1), or random (2). */
  order: number;
  /** Whether all digits are equally common. */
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
  /** Milliseconds for which digits or beads are visible. */
  shown: number;
  voice: SpeechSpeed;
  /** Seconds between two spoken digits or rods. */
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
/**
 * Largest number of digits to count, because there are only ten buttons, and largest number of columns that have a
 * name.
 */
const FEW = 10;
const MOST = 15;
/** Smallest number of different lengths when the pupil has to count digits. */
const KINDS = 3;

export const mostDigits = ({ mode }: TranslateParams): number => (mode === 'wsrs' || mode === 'tzys' ? FEW : MOST);

export function chooseMode(params: TranslateParams, mode: Mode): void {
  params.mode = mode;
  const most = mostDigits(params);
  params.minBit = Math.min(most, params.minBit);
  params.maxBit = Math.min(most, params.maxBit);
}

/** Returns why a round can't start, with the stepper to correct. Only the first reason is returned. */
export function refusal({ mode, maxBit, speed }: TranslateParams): { text: string; at: string } | undefined {
  if (maxBit <= 0) return { text: '请选择练习的位数!', at: 'maxBitBox' };
  if (!mode) return { text: '请选择练习的模式!', at: 'modeBox' };
  if (speed <= 0) return { text: '请选择练习的速度!', at: 'speedBox' };
  return undefined;
}

/** Widens the range of lengths in both directions, until there are enough different ones. */
function widened(min: number, max: number): [number, number] {
  for (let goesUp = true; max - min + 1 < KINDS; goesUp = !goesUp) {
    if (goesUp && max < FEW) max++;
    else if (!goesUp && min > 1) min--;
  }
  return [min, max];
}

/** Returns the length of each number. They get longer, unless the question is about the length. */
function lengths({ mode, minBit, maxBit }: TranslateParams): number[] {
  const isAsked = mode === 'wsrs';
  const least = Math.max(1, minBit);
  const [min, max] = isAsked ? widened(least, maxBit) : [least, maxBit];
  const all = Array.from({ length: COUNT }, (_, i) => min + Math.floor((i * (max - min + 1)) / COUNT));
  return isAsked ? shuffle(all) : all;
}

/** Returns random digits, all of them equally often. */
class Bag {
  private digits: number[] = [];

  take(isFirst: boolean): number {
    if (!this.digits.length) this.digits = shuffle([...'01234567890123456789'].map(Number));
    const { digits } = this;
    // A number can't begin with 0, so the next other digit is used first.
    const at = isFirst ? digits.findIndex((digit) => digit > 0) : 0;
    if (at >= 0) return digits.splice(at, 1)[0]!;
    this.digits = [];
    return this.take(isFirst);
  }
}

/** Makes twelve numbers. No number comes twice in a row. */
export function createNumbers(params: TranslateParams): (Asked & { group?: QuestionKind })[] {
  const bag = new Bag();
  const digit = (isFirst: boolean) => (params.isBalanced ? bag.take(isFirst) : randomInt(isFirst ? 1 : 0, 9));
  let last = '';
  return lengths(params).map((length) => {
    let q: string;
    do q = Array.from({ length }, (_, i) => digit(i === 0)).join('');
    while (q === last);
    last = q;
    return { q, group: kinds[params.mode || 'watch'] };
  });
}

/** Returns the parts that are spoken with pauses between them: rods, digits, or the whole number. */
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
