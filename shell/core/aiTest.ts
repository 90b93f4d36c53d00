import type { Reply } from '../../protocol/records';
import { stageAt, stageKind } from '../../protocol/levels/ai-test';

/** Right and wrong answers, in total and for each stage. */
export type StageResult = Record<`${'right' | 'wrong'}Count${'' | 'Stage1' | 'Stage2' | 'Stage3'}`, number>;

/** Data stored with an adaptive test in addition to its answers. */
export interface AiTestMsg {
  finishTime: string;
  mode: string;
  setAiTestMsg?: { result: StageResult; stage: number };
  score?: number;
}

export function stagesOf(replies: readonly Reply[]): StageResult {
  const result: StageResult = {
    rightCount: 0,
    wrongCount: 0,
    rightCountStage1: 0,
    wrongCountStage1: 0,
    rightCountStage2: 0,
    wrongCountStage2: 0,
    rightCountStage3: 0,
    wrongCountStage3: 0,
  };
  replies.forEach(({ r }, i) => {
    const side = r === 'T' ? 'right' : 'wrong';
    result[`${side}Count`]++;
    result[`${side}CountStage${([1, 2, 3] as const)[stageAt(i)]}`]++;
  });
  return result;
}

const stageNames = {
  multiply: ['乘法口诀', '一口清', '乘法综合'],
  divide: ['估商', '一口清', '除法综合'],
} as const;

/** Returns the kind of a test's question, from the stage in which it was asked. `index` counts from 0. */
export function getQuestionType(type: string, result: StageResult, index: number): string {
  if (type !== 'multiply' && type !== 'divide') return '综合';
  const first = result.rightCountStage1 + result.wrongCountStage1;
  const second = first + result.rightCountStage2 + result.wrongCountStage2;
  return stageNames[type][index < first ? 0 : index < second ? 1 : 2];
}

export const aiTestMsg = (mode: string, replies: readonly Reply[], score?: number): AiTestMsg => ({
  finishTime: new Date().toISOString(),
  mode,
  // Left out if it is unknown or 0, so that the last known score still counts.
  score: score || undefined,
  ...(stageKind(mode) && { setAiTestMsg: { result: stagesOf(replies), stage: 3 } }),
});
