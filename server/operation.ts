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
  /** Who asks. The operations in `withoutLogin` may find nobody (id 0). */
  user: User;
  /** The login that came with the request; empty without one. */
  token: string;
  /** Where the request came from. */
  address: string;
  /** The line was cut: nobody hears the answer. */
  isGone(): boolean;
}

/** Every field arrives as text, whatever form the request had. */
type Fields<Request> = { [Key in keyof Request]?: string };

export type Handler<Name extends OperationName> = (
  request: Fields<RequestOf<Name>>,
  context: Context,
) => FieldsOf<Name> | Promise<FieldsOf<Name>>;

/**
 * To add an operation: describe it in `protocol/operations.ts`, write its function in a file of `operations/`.
 * It returns the reply's fields, or throws a `Refusal`.
 */
export type Handlers = { [Name in OperationName]: Handler<Name> };

export const badRequest = () => new Refusal('请求的内容有误');

/** A whole number within bounds, or `other` when the field is absent or no number. */
export function whole(text: string | undefined, other: number, from = 0, to = Number.MAX_SAFE_INTEGER): number {
  const value = Number(text?.trim() || NaN);
  return Number.isFinite(value) ? Math.min(to, Math.max(from, Math.round(value))) : other;
}

export const flag = (yes: unknown) => (yes ? 'T' : 'F');

const two = (value: number) => String(value).padStart(2, '0');

export const day = (date = new Date()) => `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;

/** Local time as records carry it: "2024-12-20 18:05:09". */
export const now = (date = new Date()) =>
  `${day(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;

const YEAR = 365 * 86_400_000;

/**
 * A result may have waited for days on a phone whose clock is wrong: that one only says for how long. Nothing waits for
 * years: then its date was set right meanwhile.
 */
export function doneAt({ timestamp, sentAt }: { timestamp?: string; sentAt?: string }): Date {
  const waited = Number(sentAt) - Number(timestamp);
  return new Date(Date.now() - (waited > 0 && waited < YEAR ? waited : 0));
}

/** A list out of JSON text; refuses anything else. */
export function list<Entry>(text: string | undefined): Entry[] {
  try {
    const value: unknown = JSON.parse(text ?? '');
    if (Array.isArray(value)) return value as Entry[];
  } catch {
    // Refused below.
  }
  throw badRequest();
}

/** Numbers joined by commas, each once; no screen shows more of them at a time. */
export const numbersIn = (text = ''): number[] =>
  [...new Set(text.slice(0, 2000).split(',', 100))].map((number) => whole(number, 0));
