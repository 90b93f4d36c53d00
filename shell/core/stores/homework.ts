import type { UserHomework } from '../../../protocol/records';
import { recordStore } from './record';

export const useHomework = recordStore('homework', () => ({
  /** Everything that isn't put away. */
  news: [] as UserHomework[],
  shareTimeCount: 0,
  shareKeepDay: 0,
  shareKeepLastTime: '',
}));
