import { recordStore } from './record';

export const useAiTest = recordStore('aiTest', () => ({
  /** An adaptive test was set up, and its kind. */
  isInit: false,
  type: '',
}));
