import { defineStore } from 'pinia';
import type { LangCode } from '../../../protocol/records';
import { useUser } from './user';

export interface UserUse {
  userId?: number;
  langType?: LangCode;
  audioIncludePlus?: boolean;
  audioTypeShi?: boolean;
  audioNotUnit?: boolean;
  /** The chosen level standard. */
  levelStandard?: { id: number };
}

/** What each pupil of this phone has set. */
export const useUserUses = defineStore('userUses', {
  state: (): { uses: Record<string, UserUse> } => ({ uses: {} }),
  getters: {
    getUserUse: (state): UserUse => state.uses[String(useUser().userId)] ?? {},
  },
  actions: {
    /** Names the pupil and the fields to change. */
    setUserUse(use: UserUse) {
      const key = String(use.userId);
      this.uses[key] = { ...this.uses[key], ...use };
    },
  },
});
