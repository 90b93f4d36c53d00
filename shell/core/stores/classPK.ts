import type { ReplyOf } from '../../../protocol/operations';
import { recordStore } from './record';

/** The class contest that is being played. */
export const useClassPK = recordStore('classPK', () => ({
  roomId: 0,
  questionInfo: undefined as ReplyOf<'start'>['room'] | undefined,
}));
