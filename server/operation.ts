import type { FieldsOf, OperationName, RequestOf } from '../protocol/operations';
import { Refusal } from './refusal';
import type { Contests } from './contest/sockets';
import type { User } from './sessions';
import type { Clips } from './speech/clips';
import type { Store } from './store';

export interface Context {
  store: Store;
  clips: Clips;
  contests: Contests;
  /** The user who sends the request. Operations in `withoutLogin` may get `nobody` (id 0). */
  user: User;
  /** Token of the login that came with the request, or "" without one. */
  token: string;
  /** IP address of the sender. */
  address: string;
  /** Returns whether the connection was closed, so that nobody gets the answer. */
  isGone(): boolean;
}

/** Fields of a request. Every field arrives as text, whatever form the request had. */
type Fields<Request> = { [Key in keyof Request]?: string };

export type Handler<Name extends OperationName> = (
  request: Fields<RequestOf<Name>>,
  context: Context,
) => FieldsOf<Name> | Promise<FieldsOf<Name>>;

/**
 * All operations. To add one, describe it in `protocol/operations.ts` and write its function in a file of
 * `operations/`. The function returns the reply's fields, or throws a `Refusal`.
 */
export type Handlers = { [Name in OperationName]: Handler<Name> };

export const badRequest = () => new Refusal('请求的内容有误');

/** Returns a whole number within bounds, or `other` if the field is missing or isn't a number. */
export function whole(text: string | undefined, other: number, from = 0, to = Number.MAX_SAFE_INTEGER): number {
  const value = Number(text?.trim() || NaN);
  return Number.isFinite(value) ? Math.min(to, Math.max(from, Math.round(value))) : other;
}

export const flag = (yes: unknown) => (yes ? 'T' : 'F');

const two = (value: number) => String(value).padStart(2, '0');

export const day = (date = new Date()) => `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;

/** Returns local time as records store it: "2024-12-20 18:05:09". */
export const now = (date = new Date()) =>
  `${day(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;

const YEAR = 365 * 86_400_000;

/**
 * Returns when a result was achieved. It may have waited for days on a phone whose clock is wrong, so only the time
 * between `timestamp` and `sentAt` is used. If that is more than a year, the phone's date was corrected meanwhile and
 * the result counts as new.
 */
export function doneAt({ timestamp, sentAt }: { timestamp?: string; sentAt?: string }): Date {
  const waited = Number(sentAt) - Number(timestamp);
  return new Date(Date.now() - (waited > 0 && waited < YEAR ? waited : 0));
}

/** Returns a list from JSON text. Refuses anything else. */
export function list<Entry>(text: string | undefined): Entry[] {
  try {
    const value: unknown = JSON.parse(text ?? '');
    if (Array.isArray(value)) return value as Entry[];
  } catch {
    // Refused below.
  }
  throw badRequest();
}

/**
 * Returns the numbers in a text, where they are joined by commas. Each comes once, and there are at most 100, because
 * no screen shows more at a time.
 */
export const numbersIn = (text = ''): number[] =>
  [...new Set(text.slice(0, 2000).split(',', 100))].map((number) => whole(number, 0));
