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

/** The settings of every pupil who uses this phone. */
export const useUserUses = defineStore('userUses', {
  state: (): { uses: Record<string, UserUse> } => ({ uses: {} }),
  getters: {
    getUserUse: (state): UserUse => state.uses[String(useUser().userId)] ?? {},
  },
  actions: {
    /** Changes the given fields of the pupil that `use.userId` names. */
    setUserUse(use: UserUse) {
      const key = String(use.userId);
      this.uses[key] = { ...this.uses[key], ...use };
    },
  },
});
