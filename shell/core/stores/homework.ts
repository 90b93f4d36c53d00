import type { HomeworkPart, UserHomework } from '../../../protocol/records';
import { recordStore } from './record';

export const useHomework = recordStore('homework', () => ({
  news: [] as UserHomework[],
  history: [] as UserHomework[],
  /** The part being done, and the homework it belongs to. */
  part: null as HomeworkPart | null,
  userHomework: null as UserHomework | null,
  /** Indexes of the questions to do again. */
  redoIndexs: [] as number[],
  shareTimeCount: 0,
  shareKeepDay: 0,
  shareKeepLastTime: '',
}));
