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

/** Fields of a request, one level deep; what has no value isn't sent. */
export type Form = Readonly<Record<string, unknown>>;

/** With the page's identity, as far as the record doesn't say it already. */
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
  // An address is written into logs: there the login travels as a header.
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
    if (!response.ok) throw new Error(`Status ${response.status}`);
    const reply = (await response.json()) as Reply;
    const { err, msg } = (reply ?? {}) as { err?: number; msg?: string };
    console.debug('[$_http completeHandler]', address, err, msg);
    return reply;
  } catch (error) {
    // An answer that doesn't come in time is no fault of the page, and may be asked for again.
    const tell = limit.signal.aborted ? console.warn : console.error;
    tell('[$_http errorHandler]', address, error);
    throw new Error(NETWORK_ERROR, { cause: error });
  } finally {
    clearTimeout(timer);
  }
}

const LIMIT = 100_000;

/** Requests of any address. A refusal of the server resolves, too: callers look at `err`. */
export const $_http = {
  get: <Reply>(url: string, data: Form = {}, timeout = LIMIT): Promise<Reply> => send('GET', url, data, timeout),
  post: <Reply>(url: string, data: Form = {}, timeout = LIMIT): Promise<Reply> => send('POST', url, data, timeout),
};

export const onLogout = {
  /** What a reply "logged out" does: callers get it, or the shell lets the pupil log in and comes back here. */
  login: false,
};

/** Operations that only ask are asked again when no answer comes: nothing happens twice. */
const SILENCE = 6000;
const isQuestion = (name: OperationName): boolean =>
  operations[name].method === 'GET' || ['levelQuestions', 'genOptions', 'onlineTts'].includes(name);

async function ask<Name extends OperationName>(name: Name, address: string, request: Form): Promise<ReplyOf<Name>> {
  const { method } = operations[name];
  const began = performance.now();
  try {
    return await send(method, address, request, isQuestion(name) ? SILENCE : LIMIT);
  } catch (error) {
    // What failed at once is told at once.
    if (!isQuestion(name) || performance.now() - began < SILENCE) throw error;
    return send(method, address, request, LIMIT);
  }
}

/** The server has refused what it was asked. The message is its word for the pupil. */
export class Refusal extends Error {
  constructor({ msg }: Pick<Refused, 'msg'>) {
    super(msg || NETWORK_ERROR);
  }
}

/** What a child is told of a failure. Errors that aren't ours have no words for one, nor has the network made them. */
export const reasonOf = (error: unknown): string =>
  error instanceof Error && error.name === 'Error' && error.message ? error.message : '出错了，请重试';

/** A refused reply is a failure like any other. */
export function granted<Reply extends { err?: number; msg?: string }>(reply: Reply): Exclude<Reply, Refused> {
  if (reply.err) throw new Refusal({ msg: reply.msg ?? '' });
  return reply as Exclude<Reply, Refused>;
}

/** One of the server's operations. Rejects with what the pupil should be told, also when the server refuses. */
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
  // Nothing goes on here: the shell opens the page again.
  return new Promise(() => {});
}
