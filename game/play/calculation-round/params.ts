/** What the next round asks and how it is shown. */
export interface GameParams {
  /** pass: three hearts, a wrong answer costs one; practice: mistakes cost nothing. */
  study: 'pass' | 'practice';
  /** Source of the questions: "custom", "round", or a name with "level" or "formula" in it. */
  from: string;
  /** Question type, or several joined by commas. */
  type: string;
  /** Sent in place of `type`. */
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
  /** Digits of a term. */
  minBit: number;
  maxBit: number;
  placeFirst: number;
  /** Terms of one question. */
  ncount: number;
  /** -2 "0.0#", -1 "0.#", 0 whole, 1 and 2 that many places, 9 random. */
  decimal: number;
  /** Digits and decimal forms of the operands of products, quotients and rounding. */
  op1: number;
  op2: number;
  decimal1: number;
  decimal2: number;
  /** The digits of a one-pass operand, joined by commas. */
  nums?: string;
  /** 2: the operands of a one-pass product are swapped. */
  qorder: number;
  op1SameNumber: 'T' | '';
  op2SameNumber: 'T' | '';
  /** "-3" exact, "0" terminating, "-1" rounded to two places. */
  divisible?: string;
  /** Places that the answer of a rounding question keeps. */
  ansDecimal: number;
  /** A name of the table of modes; anything else can't be played. */
  mode: string;
  /** Speech, 1 (slow) to 4. */
  speed: number;
  /** Seconds: of a flashed term, between spoken terms; a question scrolls; a product stays. */
  interval: number;
  /** Seconds of darkness behind each flashed term. */
  pause: number;
  scroll: number;
  stay: number;
  /** 1: in a column, 2: in a line. */
  isScroll: number;
  /** 0 none, 1 digits, 2 obstacles, 3 inner reflection, 4 outer reflection. */
  disturb: number;
  /** How far a reflected term moves: 0 random, 1 short to 3 long. */
  distance: number;
  qcount: number;
  /** A race against the clock, with a number of questions and minutes of its own. */
  isSports: boolean;
  qcount_sp: number;
  time_sp: number;
  /** Powers and roots: digits of the base or of the root, and chosen limits. */
  place?: number;
  limit?: string;
  /** Direction in which a matrix comes. */
  display?: string;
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
};

/** The settings that a page's settings screens share. They stay as long as the page; a round plays with a copy. */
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

/** Makes a value from outside fit its field; nothing when it can't. */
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
};

const names = Object.keys(readers) as (keyof GameParams)[];

/**
 * Takes settings from outside (the page's address, a page that opened this one). Empty and unreadable values change
 * nothing, and neither do names that aren't ours. `only` restricts the fields.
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

// What follows is for pages that are written to this player; this app's own ask the server for questions that fit.
const placeOf = (params: GameParams, digits: number) => params[`place${digits}` as 'place1'];

/** The most digits that a number of the round has. */
export function maxPlace(params = GameParams): number {
  let most = 8;
  while (most && !placeOf(params, most)) most--;
  return Math.max(most, params.op1, params.op2, params.maxBit);
}

export const maxDecimal = ({ decimal, decimal1, decimal2 } = GameParams): number =>
  Math.max(decimal, decimal1, decimal2);

/** The number of terms that the place counts describe. */
export const getNcount = (params = GameParams): number =>
  [0, 1, 2, 3, 4, 5, 6, 7, 8].reduce((sum, digits) => sum + placeOf(params, digits), 0);
