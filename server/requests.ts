import type { FastifyReply, FastifyRequest } from 'fastify';
import {
  errFailed,
  errIsLogout,
  errOk,
  errRefused,
  operations,
  type AnswerOf,
  type OperationName,
} from '../protocol/operations';
import type { Failures } from './failures';
import { type Context, type Handler, type Handlers } from './operation';
import { accounts } from './operations/accounts';
import { analysis } from './operations/analysis';
import { contests } from './operations/contests';
import { homework } from './operations/homework';
import { papers } from './operations/papers';
import { practice } from './operations/practice';
import { questions } from './operations/questions';
import { results } from './operations/results';
import { schools } from './operations/school';
import { tests } from './operations/tests';
import { values } from './operations/values';
import { Refusal } from './refusal';
import { cookieToken, nobody, whoseToken } from './sessions';
import { inTurn } from './fair-use';
import type { Store } from './store';
import { logError, patiently, messageFor } from './errors';
import { Later } from './turns';

const handlers: Handlers = {
  ...accounts,
  ...analysis,
  ...schools,
  ...values,
  ...homework,
  ...papers,
  ...tests,
  ...practice,
  ...contests,
  ...questions,
  ...results,
};

export const loggedOut = { err: errIsLogout, msg: '登录已失效，请重新登录' };

/** Operations that need no login, because the app is opened and closed without one. */
const withoutLogin: readonly OperationName[] = ['login', 'recordAccess'];

type Fields = Record<string, string>;

/** Returns the fields of query and form. If the query repeats a field, the first one counts. */
function fieldsOf({ query, body }: FastifyRequest): Fields {
  const fields = { ...(query as Record<string, string | string[]>), ...(body as Fields | undefined) };
  return Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, [value].flat()[0] ?? '']));
}

/**
 * Returns the token of a request's login, which may be a field, a header or a cookie. A field or header overrides the
 * cookie. So a result that is sent with its own pupil's login is never stored for a pupil who has logged in since.
 * Browsers send the cookie even for a link on another site, so it can't be used to write with such a link.
 */
function tokenOf(name: OperationName, { headers, method }: FastifyRequest, field?: string): string {
  const given = field || headers.token;
  if (given) return String(given);
  return method !== 'POST' && operations[name].method === 'POST' ? '' : cookieToken(headers);
}

/** Returns the user whose login a request shows before its form is read, or 0. */
export const senderOf = (store: Store, { headers }: FastifyRequest): number =>
  whoseToken(store, String(headers.token || cookieToken(headers)))?.id ?? 0;

const YEAR = 365 * 86_400;

/**
 * Stores the login in a cookie. The server does this at each start of the app, because some phones delete cookies
 * within a week if a script has set them. Scripts can read it, because pages that run outside the app find out from it
 * who their pupil is.
 */
function keepLogin(reply: FastifyReply, { headers }: FastifyRequest, token: string): void {
  const isSecure = /^https:/.test(headers.origin ?? headers.referer ?? '');
  void reply.header(
    'set-cookie',
    `_tv_token=${token}; Path=/; Max-Age=${YEAR}; SameSite=Lax${isSecure ? '; Secure' : ''}`,
  );
}

export interface Services extends Pick<Context, 'store' | 'clips' | 'contests'> {
  failures?: Failures;
}

/** Answers a request to an operation. */
export async function answer(
  name: OperationName,
  { failures, ...services }: Services,
  request: FastifyRequest,
  reply: FastifyReply,
): Promise<object | FastifyReply> {
  const failure = failures?.take(name);
  if (failure === 'refuse') return { err: errRefused, msg: '服务器拒绝了请求' };
  if (failure) {
    if (failure === 'fail') request.raw.socket.destroy();
    return reply.hijack();
  }
  const { token: field, ...fields } = fieldsOf(request);
  const token = tokenOf(name, request, field);
  try {
    const user = whoseToken(services.store, token);
    if (!user && !withoutLogin.includes(name)) return loggedOut;
    const context: Context = {
      ...services,
      user: user ?? nobody,
      token: user ? token : '',
      address: request.ip,
      isGone: () => request.raw.socket.destroyed,
    };
    const work = () => (handlers[name] as Handler<OperationName>)(fields, context);
    // Pupils take turns, because a whole class may start the app together.
    const fieldsOfReply = await patiently(() => (withoutLogin.includes(name) ? work() : inTurn(context.user.id, work)));
    if (name === 'login') keepLogin(reply, request, (fieldsOfReply as AnswerOf<'login'>).token);
    // Another pupil may have logged in in a second tab.
    if (name === 'userInfo' && token === cookieToken(request.headers)) keepLogin(reply, request, token);
    return { err: errOk, msg: '', ...fieldsOfReply };
  } catch (error) {
    if (error instanceof Refusal) return { err: errRefused, msg: error.message };
    if (!(error instanceof Later)) logError(`server ${operations[name].path}`, error);
    return { err: errFailed, msg: messageFor(error) };
  }
}
