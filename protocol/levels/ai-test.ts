/** Number of questions in each stage of an adaptive test of multiplication or division. */
export const stageCounts = [7, 7, 6] as const;

/** Number of digits of both operands, and which of them adapt to the pupil between `least` and `most`. */
export interface Stage {
  op1: number;
  op2: number;
  /** With `place`, only the first operand grows, digit by digit. Otherwise the operands named here grow. */
  follows?: 'place' | readonly ('op1' | 'op2')[];
  least?: number;
  most?: number;
}

/** The stages are the times tables, then an operand of one digit, then larger ones. */
export const stages = {
  multiply: [
    { op1: 1, op2: 1 },
    { op1: 3, op2: 1, follows: 'place', least: 2, most: 5 },
    { op1: 2, op2: 2, follows: ['op1', 'op2'], least: 1, most: 4 },
  ],
  divide: [
    { op1: 2, op2: 1 },
    { op1: 4, op2: 1, follows: 'place', least: 3, most: 6 },
    { op1: 4, op2: 2, follows: ['op1'], least: 3, most: 7 },
  ],
} as const satisfies Record<string, readonly Stage[]>;

/** Returns the operation if a test has stages. */
export const stageKind = (mode: string) => /_(multiply|divide)$/.exec(mode)?.[1] as keyof typeof stages | undefined;

/** Returns the stage of a question. Both count from 0. */
export const stageAt = (question: number): 0 | 1 | 2 =>
  question < stageCounts[0] ? 0 : question < stageCounts[0] + stageCounts[1] ? 1 : 2;

/**
 * Levels of an adaptive test of rhymes, the hardest first. The hardest rhymes need both the next rod and the upper
 * bead.
 */
export const rhymeLevels = [
  ['6-9:-6', '6-9:-7', '6-9:-8', '6-9:-9'],
  ['6-9:+6', '6-9:+7', '6-9:+8', '6-9:+9'],
  [1, 2, 3, 4, 5, 6, 7, 8, 9].map((n) => `-${n}=-10+${10 - n}`),
  [1, 2, 3, 4, 5, 6, 7, 8, 9].map((n) => `+${n}=+10-${10 - n}`),
  [1, 2, 3, 4].map((n) => `-${n}=-5+${5 - n}`),
  [1, 2, 3, 4].map((n) => `+${n}=+5-${5 - n}`),
  ['+', '-'],
] as const satisfies readonly (readonly string[])[];
