/** Lines of the beads on a rod: 0 is the upper bead, 1 to 4 are the lower ones from the beam down. */
export const LINES = [0, 1, 2, 3, 4] as const;

/** Whether the bead is at the beam when the rod shows this digit. */
export const isSet = (digit: number, line: number): boolean => (line === 0 ? digit >= 5 : digit % 5 >= line);

/** Returns the digit of a rod after a tap on a bead. Lower beads move together, because none can pass another. */
export function tapBead(digit: number, line: number): number {
  if (line === 0) return digit >= 5 ? digit - 5 : digit + 5;
  const upper = digit >= 5 ? 5 : 0;
  return upper + (isSet(digit, line) ? line - 1 : line);
}

/**
 * Returns the digit of a rod after a finger has slid a bead to the beam or away from it. `before` is the digit when the
 * finger came down, because the press may have moved the bead already.
 */
export function slideBead(digit: number, line: number, toBeam: boolean, before: number): number {
  if (line === 0) return (digit % 5) + (toBeam ? 5 : 0);
  const lower = toBeam ? Math.max(before % 5, line) : Math.min(before % 5, line - 1);
  return lower + (digit >= 5 ? 5 : 0);
}

/** Splits a number into one character for each rod. A sign before the number has no rod. */
export const rodsOf = (text: string): string[] => [...text.replace(/^[+-]/, '')];

/** Returns the digits without the point, and the number of decimals. A single decimal gets a 0 behind it. */
export function places(text: string): { digits: string; decimals: number } {
  const [whole = '', fraction = ''] = text.split('.');
  const decimals = fraction.length === 1 ? `${fraction}0` : fraction;
  return { digits: whole + decimals, decimals: decimals.length };
}
