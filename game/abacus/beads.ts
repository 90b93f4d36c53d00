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

/** One sign for each rod; a sign in front of the number has none. */
export const rodsOf = (text: string): string[] => [...text.replace(/^[+-]/, '')];
