/** The settings: what the rows contain and how they are shown. */
export interface LeakParams {
  mode: 'number' | 'letter';
  /** "1-4" to "1-9" or "0-9" for numbers, "A-E" to "A-Z" or "a-e" to "a-z" for letters. */
  range: string;
  /** Number of items in the range. */
  quantity: number;
  /** Seconds for which the row is visible. */
  displayTime: number;
  /** Whether the row is in order or shuffled. */
  order: 'sequential' | 'random';
  missingCount: number;
  /** Whether the missing items are next to each other. */
  isConsecutive: boolean;
  letterCase: 'upper' | 'lower';
}

const LETTERS = { least: 5, most: 26 };
const MOST_MISSING = 6;
const TIME = { least: 0.01, most: 30 };

export const startParams = (): LeakParams => ({
  mode: 'number',
  range: '1-5',
  quantity: 5,
  displayTime: 3,
  order: 'sequential',
  missingCount: 1,
  isConsecutive: false,
  letterCase: 'upper',
});

export const getNumberRanges = (): string[] => ['1-4', '1-5', '1-6', '1-7', '1-8', '1-9', '0-9'];

const firstLetter = (letterCase: LeakParams['letterCase']) => (letterCase === 'lower' ? 'a' : 'A');

export function makeLetterRange(count: number, letterCase: LeakParams['letterCase']): string {
  const first = firstLetter(letterCase);
  return `${first}-${String.fromCharCode(first.charCodeAt(0) + count - 1)}`;
}

/** Returns the number of letters in a range. Returns the smallest number for an invalid range. */
export function getLetterRangeEndIndex(range: string): number {
  const count = /^a-[a-z]$/i.test(range) ? range.toLowerCase().charCodeAt(2) - 96 : 0;
  return Math.max(LETTERS.least, count);
}

export const mostMissing = ({ quantity }: LeakParams): number => Math.min(MOST_MISSING, Math.floor(quantity / 2));

/** Adapts the range to the current mode and case, and then the settings that depend on it. */
export function ensureGameParamsReady(params: LeakParams): void {
  const { mode, range, letterCase } = params;
  if (mode === 'letter') {
    params.quantity = getLetterRangeEndIndex(range);
    params.range = makeLetterRange(params.quantity, letterCase);
  } else {
    if (!getNumberRanges().includes(range)) params.range = '1-4';
    params.quantity = params.range === '0-9' ? 10 : Number(params.range[2]);
  }
  params.missingCount = Math.max(1, Math.min(mostMissing(params), params.missingCount));
}

/** Chooses the next or previous range, and starts again at the end. */
export function stepRange(params: LeakParams, way: number): void {
  if (params.mode === 'letter') {
    const { least, most } = LETTERS;
    const count = params.quantity + way;
    params.range = makeLetterRange(count < least ? most : count > most ? least : count, params.letterCase);
  } else {
    const ranges = getNumberRanges();
    params.range = ranges[(ranges.indexOf(params.range) + way + ranges.length) % ranges.length]!;
  }
  ensureGameParamsReady(params);
}

/** Changes the time. Below 0.1 seconds the steps are smaller. */
export function stepTime(params: LeakParams, way: number): void {
  const { displayTime: time } = params;
  const step = time < 0.1 || (way < 0 && time === 0.1) ? 0.01 : 0.1;
  const next = Math.round((time + way * step) * 100) / 100;
  params.displayTime = Math.min(TIME.most, Math.max(TIME.least, next));
}

export const isTimeEnd = ({ displayTime }: LeakParams) => ({
  min: displayTime <= TIME.least,
  max: displayTime >= TIME.most,
});
