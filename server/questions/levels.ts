import type { Ask } from './ask';

interface Level {
  /** Most digits in a term, and number of terms. */
  maxBit: number;
  ncount: number;
  /** Digits of the factors, from which divisions are made, too. */
  op1: number;
  op2: number;
}

/** Levels from the hardest (1) to the easiest. */
const levels: readonly Level[] = [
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
];

const harder = (count: number, least: number): Level[] =>
  Array.from({ length: count }, (_, i) => {
    const step = count - 1 - i;
    const digits = least + Math.floor(step / 2);
    return { maxBit: digits, ncount: 5 + step * 2, op1: digits, op2: Math.max(1, digits - 1 - (step % 2 ? 0 : 1)) };
  });

export const beginners = 'level_cnzs2020';

/** Courses by the catalogue's id. The last level is the easiest. */
export const courses: Readonly<Record<string, readonly Level[]>> = {
  [beginners]: levels.slice(0, 10),
  level_expert2020: harder(8, 2),
  level_rank2020: harder(8, 3),
};

export function levelAsk(from: string, levelId: number): Partial<Ask> {
  const course = courses[from] ?? levels;
  const level = course[Math.min(Math.max(levelId, 1), course.length) - 1]!;
  return { ...level, byFactors: true, minBit: Math.max(1, level.maxBit - 1) };
}
