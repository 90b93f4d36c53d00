import { rhymeLevels, stageCounts, stages } from '../../protocol/levels/ai-test';
import type { QuestionTemplate } from '../../protocol/records';
import { formulaList } from '../../protocol/rhymes';

export const aiTypes = ['watch', 'listen', 'light'] as const;
export type AiType = (typeof aiTypes)[number];
export const aiModes = ['normal', 'normal2', 'formula', 'formula2', 'multiply', 'divide'] as const;
export type AiMode = (typeof aiModes)[number];
export type AiScores = Record<'scoreWatch' | 'scoreListen' | 'scoreLight', number>;

const suffixes: Partial<Record<AiMode, string>> = {
  formula: '_f',
  formula2: '_f',
  multiply: '_multiply',
  divide: '_divide',
};

/** Returns the address of a test. Adaptive tests start from the pupil's current score. */
export function aiTestRoute(typeId: AiType, modeId: AiMode, scores: AiScores): string {
  const aitestmode = typeId + (suffixes[modeId] ?? '');
  const rule = modeId === 'formula2' || modeId === 'normal2' ? 'order' : 'fast';
  const route = `/aiTest/exam/?aitestmode=${aitestmode}&aitestrule=${rule}`;
  const score = { watch: scores.scoreWatch, listen: scores.scoreListen, light: scores.scoreLight }[aitestmode];
  return score === undefined ? route : `${route}&score=${score}`;
}

export const AI_TEST_COUNT = 20;

const timing: Record<AiType, Partial<QuestionTemplate>> = {
  watch: { time: -1 },
  listen: { time: 600, speed: 2 },
  light: { time: 1000 },
};

/** The rhymes of the tests, short ones first. */
const rhymes = formulaList.types.map(({ type }) => type).filter((type) => /^([+-]|[+-]\d=.*|6-9:.*)$/.test(type));

/**
 * The steps of a test: how many terms the question has, and how many digits each term has. `place2 5` is five terms of
 * two digits.
 */
const ladder = ['place1 3', 'place1 5', 'place2 3', 'place2 5', 'place2 8', 'place3 5', 'place3 8', 'place4 5'].map(
  (step) => ({ [step.split(' ')[0]!]: [Number(step.split(' ')[1])] }),
);
/** Returns the step to begin with. The required score doubles every two steps. */
const stepOf = (score: number) =>
  Math.max(
    0,
    ladder.findLastIndex((_, step) => score >= 700 * 2 ** (step / 2)),
  );

/** A part of a test. `qparams` has the sizes of its numbers if its slots can't store them. */
export interface AiTestPart {
  templates: QuestionTemplate[];
  qparams?: Record<string, string>;
}

/** Returns the parts of a test. In adaptive tests, the question player changes the questions during the test. */
export function aiTestParts(aitestmode: string, rule: string, score: number): AiTestPart[] {
  const [group = 'watch', kind] = aitestmode.split('_') as [AiType, string?];
  const slots = (count: number, asked: (i: number) => Partial<QuestionTemplate>) =>
    Array.from({ length: count }, (_, i): QuestionTemplate => ({ group, type: 'fill', ...timing[group], ...asked(i) }));
  /** Returns the i-th question's entry of a list that is spread over the whole test. */
  const inOrder = <T>(list: readonly T[], i: number) => list[Math.floor((i * list.length) / AI_TEST_COUNT)]!;

  if (kind === 'multiply' || kind === 'divide')
    return stages[kind].map(({ op1, op2 }, i) => ({
      templates: slots(stageCounts[i]!, () => ({ queType: kind })),
      qparams: { type: kind, op1: `${op1}`, op2: `${op2}` },
    }));
  if (kind === 'f') {
    // Tests in another order begin with the easiest rhymes.
    const queType = (i: number) => (rule === 'order' ? inOrder(rhymes, i) : rhymeLevels.at(-1)!.join(','));
    return [{ templates: slots(AI_TEST_COUNT, (i) => ({ place1: [3], queFrom: 'formula', queType: queType(i) })) }];
  }
  const size = (i: number) => (rule === 'order' ? inOrder(ladder, i) : ladder[stepOf(score)]!);
  return [{ templates: slots(AI_TEST_COUNT, (i) => ({ queFrom: 'custom', queType: 'plus,minus', ...size(i) })) }];
}
