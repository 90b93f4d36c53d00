import type { Ask } from './ask';

/** Level 1 is the highest. Digits and number of terms; digits of the factors, which also make the divisions. */
const levels = [
  { maxBit: 4, ncount: 10, op1: 4, op2: 3 },
  { maxBit: 4, ncount: 7, op1: 4, op2: 2 },
  { maxBit: 3, ncount: 10, op1: 3, op2: 3 },
  { maxBit: 3, ncount: 7, op1: 3, op2: 2 },
  { maxBit: 3, ncount: 5, op1: 2, op2: 2 },
  { maxBit: 2, ncount: 10, op1: 4, op2: 1 },
  { maxBit: 2, ncount: 7, op1: 3, op2: 1 },
  { maxBit: 2, ncount: 5, op1: 2, op2: 1 },
  { maxBit: 1, ncount: 10, op1: 2, op2: 1 },
  { maxBit: 1, ncount: 5, op1: 1, op2: 1 },
  { maxBit: 1, ncount: 3, op1: 1, op2: 1 },
] as const;

export function levelAsk(levelId: number): Partial<Ask> {
  const level = levels[Math.min(Math.max(levelId, 1), levels.length) - 1]!;
  return { ...level, byFactors: true, minBit: Math.max(1, level.maxBit - 1) };
}
