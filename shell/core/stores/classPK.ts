import type { AnswerOf } from '../../../protocol/operations';
import { recordStore } from './record';

/** The class contest that the pupil plays. */
export const useClassPK = recordStore('classPK', () => ({
  roomId: 0,
  questionInfo: undefined as AnswerOf<'start'>['room'] | undefined,
}));
