import { recordStore } from './record';

export const useAiTest = recordStore('aiTest', () => ({
  /** Whether an adaptive test is open. `type` is its kind. */
  isInit: false,
  type: '',
}));
