import { errIsLogout } from '../../protocol/operations';
import { getLang, langType } from './texts';

export interface RequestOptions {
  URL: string;
  method: 'GET' | 'POST';
  data?: Record<string, unknown>;
  /** The operation's name in Chinese, for error texts. */
  keyWord: string;
  mode?: 'same-origin' | 'cors';
  credentials?: RequestCredentials;
  /** Resolves with one field of the reply, or with the default if the reply doesn't have it. */
  result?: { key: string; default: unknown };
  /** Time limit in milliseconds. */
  limit?: number;
  /** Whether the browser still sends the request if the app is closed meanwhile. */
  keepalive?: boolean;
}

/** Set at start-up, because this module doesn't import the stores or the router. */
export const hooks = {
  token: () => '',
  isOwn: (_url: string) => false,
  /** `game`: the page to open again after the login. */
  logoutHandler: (_game?: string) => {},
};

const secret = /password|token|uuid|deviceinfo|^val$/i;
/** Replaces secret values, so that the data can be logged. */
export const masked = (data: object | undefined) =>
  data && Object.fromEntries(Object.entries(data).map(([key, value]) => [key, secret.test(key) ? '***' : value]));

/** Writes a text as character codes in plain ASCII, so that error reports from abroad still identify the operation. */
export const hanziToUnicode = (text: string) => Array.from(text, (sign) => sign.codePointAt(0)!.toString(16)).join('-');

const network = '网络错误，请确认手机已打开网络，并允许“Numivo学生端”访问网络后重试。';
export function networkError(keyWord: string) {
  return langType.value === 'CN'
    ? // not translated
      `${network}（${keyWord}失败）`
    : `${getLang(network)} code:${hanziToUnicode(keyWord)}`;
}
export function parseError(keyWord: string) {
  return langType.value === 'CN'
    ? // not translated
      `数据解析错误，${keyWord}失败，请稍后重试或联系管理员`
    : `${getLang('数据解析错误，请稍后重试或联系管理员')} code:${hanziToUnicode(keyWord)}`;
}

/** Longest request with `keepalive`, in bytes. Browsers refuse these if they exceed 64 KB together. */
const MOST_KEPT_ALIVE = 30_000;

const form = (data: Record<string, unknown> = {}) => {
  const fields = new URLSearchParams();
  for (const [key, value] of Object.entries(data))
    if (value !== undefined && value !== null) fields.set(key, String(value));
  return fields;
};

export const core = {
  /** Adds the options that depend on the address. The caller's own options take precedence. */
  assign(defaults: RequestOptions, extra: Partial<RequestOptions> = {}): RequestOptions {
    const opts = { ...defaults, ...extra };
    const own = new URL(opts.URL, location.href).origin === location.origin;
    if (!opts.mode) {
      opts.mode = own ? 'same-origin' : 'cors';
      const token = hooks.token();
      if (!own && token && hooks.isOwn(opts.URL)) opts.data = { ...opts.data, token };
    }
    opts.credentials ??= 'same-origin';
    console.debug('[core.assign] opts:', { ...opts, data: masked(opts.data) });
    return opts;
  },

  /**
   * Resolves with the reply whatever its `err` is, so callers must check it. Rejects with a text for the pupil, or with
   * the reply itself if the login is no longer valid.
   */
  async send<Reply extends { err: number }>(opts: RequestOptions): Promise<Reply> {
    // A token must never be part of a URL.
    const inAddress = opts.method === 'GET' && !('token' in (opts.data ?? {}));
    const fields = form(opts.data).toString();
    const headers: Record<string, string> = {};
    if (!inAddress) headers['Content-Type'] = 'application/x-www-form-urlencoded;charset=utf-8';
    // Sent in addition to the cookie, because another pupil may have logged in in a second tab. The cookie is then
    // theirs, but this tab's data isn't.
    const token = hooks.token();
    if (token && opts.mode === 'same-origin') headers.token = token;
    const given = new AbortController();
    const timer = setTimeout(() => given.abort(), opts.limit ?? 20_000);
    let text: string;
    try {
      const response = await fetch(opts.URL + (inAddress && fields ? `?${fields}` : ''), {
        method: inAddress ? 'GET' : 'POST',
        mode: opts.mode,
        credentials: opts.credentials,
        headers,
        body: inAddress ? undefined : fields,
        keepalive: opts.keepalive && fields.length < MOST_KEPT_ALIVE,
        signal: given.signal,
      });
      text = await response.text();
      // A gateway that can't reach its server answers with its own page.
      if (response.status >= 502 && response.status <= 504) throw new Error(`status ${response.status}`);
    } catch (error) {
      console.warn(`[core.send] ${opts.keyWord}`, error);
      throw networkError(opts.keyWord);
    } finally {
      clearTimeout(timer);
    }
    let reply: Reply;
    try {
      reply = JSON.parse(text);
      if (typeof reply?.err !== 'number') throw new Error('no envelope');
    } catch {
      throw parseError(opts.keyWord);
    }
    if (reply.err === errIsLogout) {
      // Another pupil may have logged in here in the meantime, and must stay logged in.
      if (token === hooks.token()) hooks.logoutHandler();
      throw reply;
    }
    if (!opts.result) return reply;
    return ((reply as Record<string, unknown>)[opts.result.key] ?? opts.result.default) as Reply;
  },
};
