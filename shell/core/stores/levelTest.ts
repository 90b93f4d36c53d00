import type { LevelTestRecord, Question, QuestionTemplate } from '../../../protocol/records';
import { recordStore } from './record';

export const useLevelTest = recordStore('levelTest', () => ({
  userLevelTest: null as LevelTestRecord | null,
  /** The pupil's attempt, and the set it is drawn from. */
  lvUserExamId: 0,
  lvExamSetId: 0,
  id: 0,
  qcounts: [] as number[],
  qparams: {} as object,
  templates: [] as QuestionTemplate[],
  qArr: [] as Question[],
}));
