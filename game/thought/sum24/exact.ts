export const GOAL = 24;
export const signs = ['+', '-', '×', '÷'] as const;
export type Sign = (typeof signs)[number];

/** The exact result of a calculation, as a fraction, with its text. */
export interface Value {
  top: number;
  under: number;
  text: string;
  /** The weakest operation in the text: 0 is a single number, 1 a product or quotient, 2 a sum or difference. */
  rank: 0 | 1 | 2;
  /** Number of steps that resulted in a fraction. */
  fractions: number;
}

export const whole = (number: number): Value => ({
  top: number,
  under: 1,
  text: String(number),
  rank: 0,
  fractions: 0,
});

const divisor = (one: number, other: number): number => (other ? divisor(other, one % other) : Math.abs(one));

/** Calculates with two values. Returns `undefined` for a division by zero. */
export function combine(one: Value, sign: Sign, other: Value): Value | undefined {
  const isSum = sign === '+' || sign === '-';
  let [top, under] = {
    '+': [one.top * other.under + other.top * one.under, one.under * other.under],
    '-': [one.top * other.under - other.top * one.under, one.under * other.under],
    '×': [one.top * other.top, one.under * other.under],
    '÷': [one.top * other.under, one.under * other.top],
  }[sign] as [number, number];
  if (!under) return undefined;
  if (under < 0) [top, under] = [-top, -under];
  const shared = divisor(top, under);
  const rank = isSum ? 2 : 1;
  // After a minus or division sign, an operation of the same rank needs brackets, too.
  const isStrict = sign === '-' || sign === '÷';
  const left = one.rank > rank ? `(${one.text})` : one.text;
  const right = other.rank > rank || (isStrict && other.rank === rank) ? `(${other.text})` : other.text;
  const fractions = one.fractions + other.fractions + (under === shared ? 0 : 1);
  return { top: top / shared, under: under / shared, text: `${left} ${sign} ${right}`, rank, fractions };
}

export const isGoal = ({ top, under }: Value): boolean => top === GOAL * under;

/** Returns the value as text, for example "24" or "8/3". */
export const written = ({ top, under }: Value): string => (under === 1 ? String(top) : `${top}/${under}`);

/** Tries all ways in which the numbers, each used once, make 24. Stops when `found` returns true. */
export function search(values: readonly Value[], found: (way: Value) => boolean): boolean {
  if (values.length === 1) return isGoal(values[0]!) && found(values[0]!);
  return values.some((one, i) =>
    values.some((other, j) => {
      if (i === j) return false;
      const rest = values.filter((_, at) => at !== i && at !== j);
      return signs.some((sign) => {
        // Skips swapped sums and products, because their results are the same.
        if ((sign === '+' || sign === '×') && i > j) return false;
        const value = combine(one, sign, other);
        return !!value && value.top >= 0 && search([...rest, value], found);
      });
    }),
  );
}

/** Returns how hard a calculation is to follow. Fractions count most, then divisions, then brackets. */
const effort = ({ fractions, text }: Value): number =>
  100 * fractions + 3 * (text.split('÷').length - 1) + 2 * (text.split('(').length - 1);

/** Returns the simplest way to make 24, or `undefined` if there is none. */
export function findWay(numbers: readonly number[]): Value | undefined {
  let best: Value | undefined;
  search(numbers.map(whole), (way) => {
    if (!best || effort(way) < effort(best)) best = way;
    return false;
  });
  return best;
}
