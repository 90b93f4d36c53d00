/*
 * Checks how answers are counted by stage and how those counts name a question.
 */
import { expect, test } from 'vitest';
import { getQuestionType, stagesOf } from './aiTest';

test('questions are named by the stage in which they were asked', () => {
  // Replies 0, 4, 8, 12 and 16 are wrong. Stage 1 takes replies 0 to 6, hence 5 right and 2 wrong.
  const result = stagesOf(Array.from({ length: 20 }, (_, i) => ({ u: '1', r: i % 4 ? 'T' : 'F', m: 1 })));
  expect(result).toMatchObject({ rightCount: 15, wrongCount: 5, rightCountStage1: 5, wrongCountStage1: 2 });
  // Stages 1 and 2 now have 8 + 2 questions each, so index 10 begins the second and 20 the third.
  const ten = { ...result, rightCountStage1: 8, rightCountStage2: 8, wrongCountStage2: 2 };
  expect([9, 10, 19, 20].map((index) => getQuestionType('multiply', ten, index))).toEqual([
    '乘法口诀',
    '一口清',
    '一口清',
    '乘法综合',
  ]);
  expect([getQuestionType('divide', ten, 0), getQuestionType('watch', ten, 0)]).toEqual(['估商', '综合']);
});
