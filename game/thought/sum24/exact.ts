export const GOAL = 24;
export const signs = ['+', '-', '×', '÷'] as const;
export type Sign = (typeof signs)[number];

/** What numbers and signs have come to: exactly, as a fraction, and as it is written. */
export interface Value {
  top: number;
  under: number;
  text: string;
  /** What binds weakest in the text: nothing, a product, or a sum. */
  rank: 0 | 1 | 2;
  /** Fractions on the way to it. */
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

/** Nothing where it would divide by zero. */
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
  // After a minus or a division sign an equal rank needs brackets, too.
  const isStrict = sign === '-' || sign === '÷';
  const left = one.rank > rank ? `(${one.text})` : one.text;
  const right = other.rank > rank || (isStrict && other.rank === rank) ? `(${other.text})` : other.text;
  const fractions = one.fractions + other.fractions + (under === shared ? 0 : 1);
  return { top: top / shared, under: under / shared, text: `${left} ${sign} ${right}`, rank, fractions };
}

export const isGoal = ({ top, under }: Value): boolean => top === GOAL * under;

/** "24", or "8/3". */
export const written = ({ top, under }: Value): string => (under === 1 ? String(top) : `${top}/${under}`);

/** All ways in which the numbers, each used once, make the goal; it stops when `found` says so. */
export function search(values: readonly Value[], found: (way: Value) => boolean): boolean {
  if (values.length === 1) return isGoal(values[0]!) && found(values[0]!);
  return values.some((one, i) =>
    values.some((other, j) => {
      if (i === j) return false;
      const rest = values.filter((_, at) => at !== i && at !== j);
      return signs.some((sign) => {
        // Sums and products are the same the other way round.
        if ((sign === '+' || sign === '×') && i > j) return false;
        const value = combine(one, sign, other);
        return !!value && value.top >= 0 && search([...rest, value], found);
      });
    }),
  );
}

/** How hard a way is to follow: fractions most of all, then divisions, then brackets. */
const effort = ({ fractions, text }: Value): number =>
  100 * fractions + 3 * (text.split('÷').length - 1) + 2 * (text.split('(').length - 1);

/** The simplest way to the goal, if there is any. */
export function findWay(numbers: readonly number[]): Value | undefined {
  let best: Value | undefined;
  search(numbers.map(whole), (way) => {
    if (!best || effort(way) < effort(best)) best = way;
    return false;
  });
  return best;
}
