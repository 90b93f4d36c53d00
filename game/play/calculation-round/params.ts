/** Settings of the next round: what it asks and how it is shown. */
export interface GameParams {
  /** `pass`: three hearts, and a wrong answer costs one. `practice`: mistakes cost nothing. */
  study: 'pass' | 'practice';
  /** Source of the questions: "custom", "round", or a name with "level" or "formula" in it. */
  from: string;
  /** Question type, or several separated by commas. */
  type: string;
  /** Sent instead of `type`, if set. */
  types?: string;
  levelId: number;
  /** How many terms have 0, 1, 2 ... 8 digits. */
  place0: number;
  place1: number;
  place2: number;
  place3: number;
  place4: number;
  place5: number;
  place6: number;
  place7: number;
  place8: number;
  /** Fewest and most digits of a term. */
  minBit: number;
  maxBit: number;
  placeFirst: number;
  /** Number of terms in a question. */
  ncount: number;
  /** Decimal places: 0, 1 or 2, or 9 for random. -1 stands for numbers like "0.#", -2 for "0.0#". */
  decimal: number;
  /** Digits and decimal forms of the operands of products, quotients and rounding. */
  op1: number;
  op2: number;
  decimal1: number;
  decimal2: number;
  /** The digits of a one-pass operand, separated by commas. */
  nums?: string;
  /** 2 swaps the operands of a one-pass product. */
  qorder: number;
  op1SameNumber: 'T' | '';
  op2SameNumber: 'T' | '';
  /** Result of a division: "-3" whole, "0" a terminating decimal, "-1" rounded to two places. */
  divisible?: string;
  /** Decimal places in the answer of a rounding question. */
  ansDecimal: number;
  /** Name of a mode, from `modes/index.ts` or the page's own `modes`. Other names can't be played. */
  mode: string;
  /** Speed of speech, 1 (slow) to 4. */
  speed: number;
  /** Seconds for which a flashed term is shown, or the pause between two spoken terms. */
  interval: number;
  /** Seconds without a number after each flashed term. */
  pause: number;
  // Seconds in which a question scrolls across the screen.
  scroll: number;
  // Seconds for which a product stays visible.
  stay: number;
  /** Layout of a question: 1 column, 2 line. */
  isScroll: number;
  /** Disturbance of flashed numbers: 0 none, 1 digits, 2 obstacles, 3 inner reflection, 4 outer reflection. */
  disturb: number;
  /** How far a reflected term moves: 0 random, 1 short, 2 medium, 3 long. */
  distance: number;
  qcount: number;
  /** Whether the round is a race against the clock, with its own number of questions and minutes. */
  isSports: boolean;
  qcount_sp: number;
  time_sp: number;
  /** For powers and roots: digits of the base or root, and the chosen limits. */
  place?: number;
  limit?: string;
  /** Direction in which a matrix moves. Without a direction it stays. */
  display?: string;
  /** Seconds after which a matrix that stays is hidden. 0: it can be answered immediately, and stays until then. */
  displayTime: number;
}

const start: GameParams = {
  study: 'pass',
  from: 'custom',
  type: 'plus,minus',
  levelId: 0,
  place0: 0,
  place1: 0,
  place2: 0,
  place3: 0,
  place4: 0,
  place5: 0,
  place6: 0,
  place7: 0,
  place8: 0,
  minBit: 1,
  maxBit: 1,
  placeFirst: 0,
  ncount: 2,
  decimal: 0,
  op1: 0,
  op2: 0,
  decimal1: 0,
  decimal2: 0,
  qorder: 1,
  op1SameNumber: '',
  op2SameNumber: '',
  ansDecimal: 1,
  mode: 'light',
  speed: 2,
  interval: 0.8,
  pause: 0,
  scroll: 4,
  stay: 3,
  isScroll: 1,
  disturb: 0,
  distance: 0,
  qcount: 12,
  isSports: false,
  qcount_sp: 20,
  time_sp: 3,
  displayTime: 0,
};

/** Settings that all settings screens of a page share until it is closed. Each round plays with a copy. */
export const GameParams: GameParams = { ...start };

export const defaultParams = (): GameParams => ({ ...start });

const whole = (from: number, to: number) => (value: unknown) => clamp(Math.trunc(Number(value)), from, to);
const seconds = (from: number) => (value: unknown) => clamp(Number(value), from, 600);
const clamp = (value: number, from: number, to: number) =>
  Number.isNaN(value) ? undefined : Math.min(to, Math.max(from, value));
const text = (value: unknown) => (/^(string|number)$/.test(typeof value) ? String(value).slice(0, 200) : undefined);
const flag = (value: unknown) => (value === 'T' || value === true ? 'T' : '');
const count = whole(0, 500);
const form = whole(-2, 9);

/** Convert a value from outside to a valid one for its field, or to `undefined` if that is impossible. */
const readers: { [K in keyof GameParams]-?: (value: unknown) => GameParams[K] | undefined } = {
  study: (value) => (value === 'pass' || value === 'practice' ? value : undefined),
  from: text,
  type: text,
  types: text,
  levelId: whole(0, 999_999),
  place0: count,
  place1: count,
  place2: count,
  place3: count,
  place4: count,
  place5: count,
  place6: count,
  place7: count,
  place8: count,
  minBit: whole(0, 15),
  maxBit: whole(0, 15),
  placeFirst: whole(0, 15),
  ncount: whole(1, 500),
  decimal: form,
  op1: whole(0, 10),
  op2: whole(0, 10),
  decimal1: form,
  decimal2: form,
  nums: text,
  qorder: whole(1, 2),
  op1SameNumber: flag,
  op2SameNumber: flag,
  divisible: text,
  ansDecimal: whole(0, 4),
  mode: text,
  speed: whole(1, 4),
  interval: seconds(0),
  pause: seconds(0),
  scroll: seconds(0.1),
  stay: seconds(0.1),
  isScroll: whole(0, 2),
  disturb: whole(0, 4),
  distance: whole(0, 3),
  qcount: whole(1, 1000),
  isSports: (value) => value === true || value === 'true' || value === 'T',
  qcount_sp: whole(1, 1000),
  time_sp: whole(0, 600),
  place: whole(1, 10),
  limit: text,
  display: text,
  displayTime: seconds(0),
};

const names = Object.keys(readers) as (keyof GameParams)[];

/**
 * Copies settings from outside, such as the page's address or the page that opened this one. Empty, invalid and unknown
 * values are ignored. `only` restricts the fields.
 */
export function setParams(
  params: GameParams,
  values: Readonly<Record<string, unknown>>,
  only: readonly (keyof GameParams)[] = names,
): void {
  for (const name of only) {
    if (!Object.hasOwn(values, name)) continue;
    const given = values[name];
    const value = given === undefined || given === null || given === '' ? undefined : readers[name](given);
    if (value !== undefined) Object.assign(params, { [name]: value });
  }
}

// The functions below are for other pages that use this player. The pages of this app don't need them.
const placeOf = (params: GameParams, digits: number) => params[`place${digits}` as 'place1'];

/** Returns the most digits that a number of the round has. */
export function maxPlace(params = GameParams): number {
  let most = 8;
  while (most && !placeOf(params, most)) most--;
  return Math.max(most, params.op1, params.op2, params.maxBit);
}

export const maxDecimal = ({ decimal, decimal1, decimal2 } = GameParams): number =>
  Math.max(decimal, decimal1, decimal2);

/** Returns the number of terms, as the sum of the fields `place0` to `place8`. */
export const getNcount = (params = GameParams): number =>
  [0, 1, 2, 3, 4, 5, 6, 7, 8].reduce((sum, digits) => sum + placeOf(params, digits), 0);
