import { t } from '../kit/fit';
import { beadPhrases } from '../kit/speech';

/**
 * Returns the spoken text for a column or its beads. Commas are removed, because they would split it into several
 * clips.
 */
export const phrase = (key: string) => t(beadPhrases.find((one) => one.key === key)!.text).replace(/[,|]/g, ' ');

/**
 * Returns the phrases that describe the beads of a number, from the highest place down (0) or from the units up (1).
 * Zeros are left out.
 */
export function beadMoves(number: number, order: number): string[] {
  const digits = [...String(number)].map(Number);
  const places = digits.map((digit, i) => ({ digit, place: digits.length - i }));
  if (order === 1) places.reverse();
  return places.flatMap(({ digit, place }) => {
    if (!digit) return [];
    const moves = [`column_${place}`];
    if (digit >= 5) moves.push('up_5');
    if (digit % 5) moves.push(`down_${digit % 5}`);
    return moves;
  });
}
