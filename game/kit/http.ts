import {
  errIsLogout,
  operations,
  type AnswerOf,
  type OperationName,
  type Refused,
  type ReplyOf,
  type RequestOf,
} from '../../protocol/operations';
import { GApi } from './GApi';
import { platform } from './platform';
import { $_configs } from './records';

export const NETWORK_ERROR = '网络出错了，请稍后重试或联系管理员';

/** Fields of a request, without nested objects. Fields without a value aren't sent. */
export type Form = Readonly<Record<string, unknown>>;

/** Encodes a request. Adds the login token, device, game name and time, unless the request already contains them. */
export function encodeForm(form: Form, token?: string, now = Date.now()): string {
  const { deviceUuid, name } = $_configs;
  const all = { ...form };
  for (const [key, value] of Object.entries({ token, deviceUuid, gameName: name, timestamp: now })) {
    if (value) all[key] ??= value;
  }
  return Object.entries(all)
    .filter(([key, value]) => key && value !== null && value !== undefined)
    .map((pair) => pair.map((part) => encodeURIComponent(String(part))).join('='))
    .join('&');
}

const absolute = (address: string) => (address.startsWith('http') ? address : `http://${address}`);

async function send<Reply>(method: 'GET' | 'POST', address: string, form: Form, timeout: number): Promise<Reply> {
  const { token } = $_configs;
  // In a GET request the token is only sent as a header, because URLs are written to logs.
  const text = encodeForm(form, method === 'POST' ? token : undefined);
  const url = absolute(address);
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(), timeout);
  try {
    const response = await platform.fetch(method === 'GET' ? url + (url.includes('?') ? '&' : '?') + text : url, {
      method,
      signal: limit.signal,
      ...(method === 'POST' && { body: text }),
      headers: {
        ...(method === 'POST' && { 'Content-Type': 'application/x-www-form-urlencoded' }),
        ...(token && { token }),
      },
    });
    if (!response.ok) throw new Error(`The server replied with status ${response.status}`);
    const reply = (await response.json()) as Reply;
    const { err, msg } = (reply ?? {}) as { err?: number; msg?: string };
    console.debug('[$_http completeHandler]', address, err, msg);
    return reply;
  } catch (error) {
    // A time-out isn't an error of the page, and the request may be repeated.
    const tell = limit.signal.aborted ? console.warn : console.error;
    tell('[$_http errorHandler]', address, error);
    throw new Error(NETWORK_ERROR, { cause: error });
  } finally {
    clearTimeout(timer);
  }
}

const LIMIT = 100_000;

/** Sends requests to any address. They resolve even if the server refuses, so callers must check `err`. */
export const $_http = {
  get: <Reply>(url: string, data: Form = {}, timeout = LIMIT): Promise<Reply> => send('GET', url, data, timeout),
  post: <Reply>(url: string, data: Form = {}, timeout = LIMIT): Promise<Reply> => send('POST', url, data, timeout),
};

export const onLogout = {
  /**
   * Whether a "logged out" reply makes the shell ask for the login and reopen the page. Otherwise the caller gets the
   * reply.
   */
  login: false,
};

/**
 * Milliseconds without an answer after which a request is repeated. This is only done for operations that change
 * nothing on the server.
 */
const SILENCE = 6000;
const isQuestion = (name: OperationName): boolean =>
  operations[name].method === 'GET' || ['levelQuestions', 'genOptions', 'onlineTts'].includes(name);

async function ask<Name extends OperationName>(name: Name, address: string, request: Form): Promise<ReplyOf<Name>> {
  const { method } = operations[name];
  const began = performance.now();
  try {
    return await send(method, address, request, isQuestion(name) ? SILENCE : LIMIT);
  } catch (error) {
    // A request that failed earlier isn't repeated, so that the caller learns of it immediately.
    if (!isQuestion(name) || performance.now() - began < SILENCE) throw error;
    return send(method, address, request, LIMIT);
  }
}

/** Error for a request that the server refused. Its message is meant for the pupil. */
export class Refusal extends Error {
  constructor({ msg }: Pick<Refused, 'msg'>) {
    super(msg || NETWORK_ERROR);
  }
}

/**
 * Returns the text that a child sees after an error. Technical errors have no suitable message, so they get a general
 * one.
 */
export const reasonOf = (error: unknown): string =>
  error instanceof Error && error.name === 'Error' && error.message ? error.message : '出错了，请重试';

/** Returns the reply, or throws `Refusal` if the server refused. */
export function granted<Reply extends { err?: number; msg?: string }>(reply: Reply): Exclude<Reply, Refused> {
  if (reply.err) throw new Refusal({ msg: reply.msg ?? '' });
  return reply as Exclude<Reply, Refused>;
}

/** Calls one of the server's operations. Rejects with a message for the pupil, even if the server refuses. */
export async function call<Name extends OperationName>(
  name: Name,
  request: RequestOf<Name>,
  base = $_configs.domain.api,
): Promise<AnswerOf<Name>> {
  const reply = await ask(name, base + operations[name].path, request as Form);
  if (reply.err !== errIsLogout || !onLogout.login || GApi.alone) return granted(reply);
  const here = new URL(location.href);
  here.searchParams.delete('token');
  void GApi.post('login', { iframeRedirect: here.href, from: 'findIframe' });
  // Never resolves, because the shell opens the page again after the login.
  return new Promise(() => {});
}
