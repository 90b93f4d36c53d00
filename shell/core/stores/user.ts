import { defineStore } from 'pinia';
import type { PropStock } from '../../../protocol/contest/props';
import { pupilKey } from '../../../protocol/outbox';
import type { AccessConfig, UserDetails } from '../../../protocol/records';
import { Api, succeeded } from '../api';
import { app } from '../app';
import { phone } from '../phone';

const cookie = '_tv_token';
const writeCookie = (value: string, age: number) => {
  const secure = location.protocol === 'https:' ? '; Secure' : '';
  document.cookie = `${cookie}=${encodeURIComponent(value)}; path=/; max-age=${age}; SameSite=Lax${secure}`;
};
const readCookie = () => {
  const found = document.cookie.split('; ').find((one) => one.startsWith(`${cookie}=`));
  return found ? decodeURIComponent(found.slice(cookie.length + 1)) : '';
};

/** How many homeworks are unfinished, and how many of them are due by today. */
export interface Undone {
  open: number;
  due: number;
}

interface UserState extends Partial<UserDetails> {
  token: string;
  /** The columns that the pupil may open. */
  accessConfig?: AccessConfig;
  /** Keys of the columns that the school has switched off. `undefined`: none. */
  columnLimit?: string[];
  /** The last count of unfinished homework. `undefined` until it is known. */
  undone?: Undone;
  /** Contest points, beads and props, as last reported by the server. `undefined` until then. */
  accountBalance?: Record<'b1' | 'b2' | 'b3' | 'b4', number>;
  propStock?: PropStock;
  /** When each unanswered exchange was sent. The key is the account that receives the beads. */
  exchanging: Map<number, number>;
  /** Whether a game round is running, during which the rest timer waits. */
  antiAddictionStopped: boolean;
  /** The server's feature switches. "" until they are known. */
  showMatch: string;
  jiangXin: string;
  yanJi: string;
  disableFn: string[];
  disableNote: string;
}

const blank = (): UserState => ({
  token: '',
  userId: undefined,
  name: undefined,
  realname: undefined,
  schoolId: undefined,
  schoolName: undefined,
  mobile: undefined,
  identity: undefined,
  sex: undefined,
  birthday: undefined,
  avatarUrl: undefined,
  verify: undefined,
  accessConfig: undefined,
  columnLimit: undefined,
  undone: undefined,
  accountBalance: undefined,
  propStock: undefined,
  exchanging: new Map(),
  antiAddictionStopped: false,
  showMatch: '',
  jiangXin: '',
  yanJi: '',
  disableFn: [],
  disableNote: '',
});

/** The logged-in pupil. */
export const useUser = defineStore('user', {
  state: blank,
  getters: {
    /** Whether the pupil's details are loaded, not just the token. */
    isKnown: (state) => Boolean(state.token && state.userId),
    /** The name by which the app addresses the pupil. Chinese names lose the family name. */
    givenName: (state) => {
      const name = state.realname || state.name || '';
      return /^[\u4e00-\u9fff]{3}$/.test(name) ? name.slice(1) : name;
    },
  },
  actions: {
    set(record: Partial<UserState>) {
      this.$patch(record as never);
    },
    /**
     * Forgets the session here and in the cookie, so that an incomplete login doesn't return at the next start. Keeps
     * the cookie if another tab has logged in since.
     */
    clear() {
      if (readCookie() === this.token) writeCookie('', 0);
      this.$patch(blank() as never);
      sessionStorage.removeItem(pupilKey);
    },
    /** Stores the token here and in the cookie, and then loads the pupil's details. */
    async login(data: { account: string; password: string }) {
      const reply = await Api.login({ ...data, deviceUuid: phone.uuid });
      if (reply.err !== 0) throw reply;
      try {
        this.set({ token: reply.token });
        // The server usually sets this cookie itself, and on some phones that one lasts longer. If the app comes from
        // another origin, the server's cookie is missing.
        if (readCookie() !== reply.token) writeCookie(reply.token, 365 * 86_400);
        console.info('[store user.login] set cookie _tv_token');
        return await this.info();
      } catch (error) {
        this.clear();
        throw error;
      }
    },
    /** Restores the session of an earlier start. Returns false if there is none. */
    restore() {
      this.set({ token: readCookie() });
      return Boolean(this.token);
    },
    async info() {
      const reply = await succeeded(Api.userInfo({ deviceUuid: phone.uuid || undefined, from: app.name }));
      const { userId, name, schoolId, schoolName, mobile, realname, identity, sex, birthday, avatarUrl, verify } =
        reply.ssoAuth;
      this.set({ userId, name, schoolId, schoolName, mobile, realname, identity, sex, birthday, avatarUrl, verify });
      sessionStorage.setItem(pupilKey, String(userId));
      return reply;
    },
    /** Loads the columns that are open to the pupil. No game opens without them. */
    async loadAccess() {
      this.set({ accessConfig: (await succeeded(Api.accessConfig())).accessConfig });
    },
    async checkMatchOpen() {
      this.set({ showMatch: '', jiangXin: '', yanJi: '', disableNote: '', disableFn: [] });
      const reply = await succeeded(Api.checkOpen({ appVer: `${app.version}.${app.release}` }));
      this.set({ showMatch: reply.show, jiangXin: reply.show2, yanJi: reply.show3 });
      if (reply.disableFn) this.disableFn = reply.disableFn.split(',');
      if (reply.disableNote) this.disableNote = reply.disableNote;
      return reply.show;
    },
  },
});

const admins: readonly string[] = (import.meta.env.VITE_ADMINS ?? '').split(',');
/** Administrators see technical error messages. */
export const isAdmin = (): boolean => admins.includes(String(useUser().userId));
