import type { Words } from '../../ui';
import type { Stepper } from './controls';

/** The parts of a stepper that depend on its kind of value. The screen adds name and caption. */
export type Steps = Pick<Stepper, 'value' | 'step' | 'by' | 'ends' | 'note'>;

/** Names of the fields that hold values of type `V`. */
type FieldOf<P, V> = { [K in keyof P]-?: NonNullable<P[K]> extends V ? K : never }[keyof P];
type Bound = number | (() => number);

const now = (bound: Bound) => (typeof bound === 'number' ? bound : bound());
const round = (value: number, places: number) => Math.round(value * 10 ** places) / 10 ** places;

export interface Range {
  min: Bound;
  max?: Bound;
  /** Change with each step. Decimals stay exact. */
  by?: number;
  /** Number of decimals that are kept. */
  places?: number;
  text?: (value: number) => Words;
  /** Called after each change, to adjust other settings. */
  after?: () => void;
}

/**
 * Returns a stepper for a number between two bounds. If the current value is outside them, it is shown as it is, and
 * can only move towards them.
 */
export function number<P extends object>(params: P, field: FieldOf<P, number>, range: Range): Steps {
  const { min, max = Infinity, by = 1, places = by < 1 ? 1 : 0, text = (value) => value, after } = range;
  const get = () => (params[field] as number | undefined) ?? 0;
  return {
    by,
    value: () => text(get()),
    step(direction) {
      const value = get();
      const next = round(value + direction * by, places);
      const held =
        direction > 0 ? Math.max(value, Math.min(next, now(max))) : Math.min(value, Math.max(next, now(min)));
      Object.assign(params, { [field]: held });
      after?.();
    },
    ends: () => ({ min: get() <= now(min), max: get() >= now(max) }),
  };
}

/** Returns the value, or the bound that it has passed. */
export const hold = (value: number, min: number, max = Infinity): number => Math.min(max, Math.max(min, value));

/** Returns a stepper for one value of a list. With `wraps`, the first value follows after the last one. */
export function cycle<P extends object, K extends keyof P>(
  params: P,
  field: K,
  choices: readonly (readonly [value: P[K], words: Words])[],
  { wraps = true, after }: { wraps?: boolean; after?: () => void } = {},
): Steps {
  const last = choices.length - 1;
  const index = () =>
    Math.max(
      0,
      choices.findIndex(([value]) => value === params[field]),
    );
  return {
    value: () => choices[index()]![1],
    step(direction) {
      let next = index() + Math.sign(direction);
      if (next < 0) next = wraps ? last : 0;
      if (next > last) next = wraps ? 0 : last;
      params[field] = choices[next]![0];
      after?.();
    },
    ends: wraps ? undefined : () => ({ min: index() === 0, max: index() === last }),
  };
}

export const seconds = (value: number): Words => ({ text: '【-x1-】秒', values: [value] });

/** Speeds at which a question is read aloud. */
export const speeds = [
  [1, '慢'],
  [2, '中'],
  [3, '快'],
  [4, '特快'],
] as const;

export const layouts = [
  [1, '竖式'],
  [2, '横式'],
] as const;

/** Disturbances that make a flashed question harder to read. */
export const disturbances = [
  [0, '无'],
  [1, '数字'],
  [2, '障碍'],
  [3, '内反射'],
  [4, '外反射'],
] as const;

/** Disturbances from this one on move the number, by one of these distances. */
export const REFLECTION = 3;
const distances = [
  [0, { text: '随机', short: true }],
  [1, '短'],
  [2, '中'],
  [3, '长'],
] as const;

/** Returns the stepper for how far a reflected number moves. */
export const distanceBox = (params: { mode: string; disturb: number; distance: number }): Stepper => ({
  name: 'distanceBox',
  tip: '移动距离',
  ...cycle(params, 'distance', distances, { wraps: false }),
  shown: () => params.mode === 'light' && params.disturb >= REFLECTION,
});

const forms = [
  [-2, '0.0#'],
  [-1, '0.#'],
  [0, '整'],
  [1, 1],
  [2, 2],
] as const;
const anyForm = [...forms, [9, '随机']] as const;

const examples: Record<number, string> = { [-1]: '0.#小数, 如:0.1, 0.5', [-2]: '0.0#小数, 如:0.01, 0.05' };

/**
 * Returns a stepper for decimal places.
 *
 * Numbers like 0.1 and 0.05 have no digits before the point. While they are chosen, the fields in `digits` are 0.
 * Afterwards they get their old values back.
 */
export function decimals<P extends object>(
  params: P,
  field: FieldOf<P, number>,
  digits: readonly FieldOf<P, number>[] = [],
  { random = false, after }: { random?: boolean; after?: () => void } = {},
): Steps {
  const record = params as Record<FieldOf<P, number>, number>;
  const aside = new Map<FieldOf<P, number>, number>();
  const settle = () => {
    for (const digit of digits) {
      if (record[field] < 0) {
        if (record[digit]) aside.set(digit, record[digit]);
        record[digit] = 0;
      } else if (!record[digit] && aside.has(digit)) {
        record[digit] = aside.get(digit)!;
        aside.delete(digit);
      }
    }
    after?.();
  };
  return {
    ...cycle(record, field, random ? anyForm : forms, { after: settle }),
    note: () => examples[record[field]],
  };
}

/**
 * Returns buttons for the digits 1 to 9, of which any number can be chosen. The digits are stored in rising order,
 * separated by commas.
 */
export function digitSet(params: { nums?: string }, name: string) {
  const chosen = () => (params.nums ?? '').split(',').filter((digit) => /^[1-9]$/.test(digit));
  return {
    name,
    items: Array.from({ length: 9 }, (_, i) => ({ name: String(i + 1), label: i + 1 })),
    isOn: (digit: string) => chosen().includes(digit),
    press(digit: string) {
      const others = chosen().filter((one) => one !== digit);
      params.nums = (others.length < chosen().length ? others : [...others, digit]).sort().join(',');
    },
  };
}

/**
 * Returns steppers for the fewest and the most digits of a term. When one passes the other limit, that limit moves
 * along.
 */
export const digitRange = (
  params: { minBit: number; maxBit: number },
  max: Bound,
  after?: () => void,
): [Stepper, Stepper] => [
  {
    name: 'minBitBox',
    tip: '最小位',
    ...number(params, 'minBit', {
      min: 0,
      max,
      after() {
        params.maxBit = Math.max(params.maxBit, params.minBit);
        after?.();
      },
    }),
  },
  {
    name: 'maxBitBox',
    tip: '最大位',
    ...number(params, 'maxBit', {
      min: 0,
      max,
      after() {
        params.minBit = Math.min(params.minBit, params.maxBit);
        after?.();
      },
    }),
  },
];
