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

/** How much homework isn't done yet, and how much of it should be by today. */
export interface Undone {
  open: number;
  due: number;
}

interface UserState extends Partial<UserDetails> {
  token: string;
  /** The columns open to the pupil. */
  accessConfig?: AccessConfig;
  /** Column keys that the school has switched off; unset: nothing is. */
  columnLimit?: string[];
  /** As it was counted last; unset until it is known. */
  undone?: Undone;
  /** Contest points and beads, and props, as the server said last; unset until it has. */
  accountBalance?: Record<'b1' | 'b2' | 'b3' | 'b4', number>;
  propStock?: PropStock;
  /** When an exchange was sent that hasn't got an answer, by the account to receive. */
  exchanging: Map<number, number>;
  /** A game round is running: the rest timer waits. */
  antiAddictionStopped: boolean;
  /** Feature switches of the server, "" until known. */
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
    /** Whether the details are loaded, not just the token. */
    isKnown: (state) => Boolean(state.token && state.userId),
    /** What the app calls the pupil: Chinese names without the family name. */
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
     * Forgets the session here and in the cookie: a half-made one must not come back at the next start. A cookie with
     * the login of another tab stays.
     */
    clear() {
      if (readCookie() === this.token) writeCookie('', 0);
      this.$patch(blank() as never);
      sessionStorage.removeItem(pupilKey);
    },
    /** Token in the store and the cookie, then the pupil's details. */
    async login(data: { account: string; password: string }) {
      const reply = await Api.login({ ...data, deviceUuid: phone.uuid });
      if (reply.err !== 0) throw reply;
      try {
        this.set({ token: reply.token });
        // The server's own lives longer on some phones; an app from elsewhere gets none.
        if (readCookie() !== reply.token) writeCookie(reply.token, 365 * 86_400);
        console.info('[store user.login] set cookie _tv_token');
        return await this.info();
      } catch (error) {
        this.clear();
        throw error;
      }
    },
    /** Takes the session of an earlier start; false when there is none. */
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
    /** The columns that are open. Without them no game opens. */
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
/** Administrators are told what goes wrong. */
export const isAdmin = (): boolean => admins.includes(String(useUser().userId));
