/*
 * Keeps homework share values in one store, whose `set` skips undefined fields.
 */
import { recordStore } from './record';

export const useHomework = recordStore('homework', () => ({
  shareTimeCount: 0,
  shareKeepDay: 0,
  shareKeepLastTime: '',
}));
