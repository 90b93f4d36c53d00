/** Beads of a rod are counted in lines: 0 is the upper bead, 1 to 4 are the lower ones from the beam down. */
export const LINES = [0, 1, 2, 3, 4] as const;

/** Whether the bead stands at the beam when the rod shows the digit. */
export const isSet = (digit: number, line: number): boolean => (line === 0 ? digit >= 5 : digit % 5 >= line);

/** What the rod shows after a tap on the bead. Lower beads go together: none can pass another. */
export function tapBead(digit: number, line: number): number {
  if (line === 0) return digit >= 5 ? digit - 5 : digit + 5;
  const upper = digit >= 5 ? 5 : 0;
  return upper + (isSet(digit, line) ? line - 1 : line);
}

/**
 * What the rod shows after a finger has slid a bead to the beam or away from it. `before` is what it showed when the
 * finger came: a press may have moved the bead already.
 */
export function slideBead(digit: number, line: number, toBeam: boolean, before: number): number {
  if (line === 0) return (digit % 5) + (toBeam ? 5 : 0);
  const lower = toBeam ? Math.max(before % 5, line) : Math.min(before % 5, line - 1);
  return lower + (digit >= 5 ? 5 : 0);
}

/** One sign for each rod; a sign in front of the number has none. */
export const rodsOf = (text: string): string[] => [...text.replace(/^[+-]/, '')];

/** The rods' digits without the point, and how many are decimals: a single one is written as two. */
export function places(text: string): { digits: string; decimals: number } {
  const [whole = '', fraction = ''] = text.split('.');
  const decimals = fraction.length === 1 ? `${fraction}0` : fraction;
  return { digits: whole + decimals, decimals: decimals.length };
}
