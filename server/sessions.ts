import type { IncomingHttpHeaders } from 'node:http';
import { now } from './operation';
import { hashPassword, hashToken } from './passwords';
import type { Store } from './store';
import { isFull, isHeld, logError } from './errors';

export interface User {
  id: number;
  schoolId: number;
  identity: 'student' | 'teacher';
}

export const nobody: User = { id: 0, schoolId: 0, identity: 'student' };

/**
 * Logins that couldn't be written, for example because the disk is full, by pupil. The class can go on with them until
 * the server ends. "" means that the pupil has logged out. For these pupils, the logins in the data file don't count.
 */
const unwritten = new WeakMap<Store, Map<number, string>>();

function write(store: Store, userId: number, hash: string, work: () => void): void {
  let logins = unwritten.get(store);
  if (!logins) unwritten.set(store, (logins = new Map()));
  try {
    store.together(work);
    logins.delete(userId);
  } catch (error) {
    if (!isFull(error) && !isHeld(error)) throw error;
    logError('server login', error);
    logins.set(userId, hash);
  }
}

/** Starts a login. A pupil has only the newest one. `more` runs in the same transaction. */
export function beginSession(store: Store, userId: number, token: string, deviceUuid: string, more: () => void): void {
  const hash = hashToken(token);
  write(store, userId, hash, () => {
    store.run('delete from sessions where userId = ?', userId);
    store.add('sessions', { token: hash, userId, deviceUuid, createdate: now() });
    more();
  });
}

export const endSession = (store: Store, userId: number): void =>
  write(store, userId, '', () => void store.run('delete from sessions where userId = ?', userId));

/** Sets a new password and ends all logins except `token`. `more` runs in the same transaction. */
export async function setPassword(
  store: Store,
  userId: number,
  password: string,
  { token = '', more }: { token?: string; more?: () => void } = {},
): Promise<void> {
  const hash = await hashPassword(password);
  store.together(() => {
    store.run('update users set password = ? where id = ?', hash, userId);
    store.run('delete from sessions where userId = ? and token <> ?', userId, hashToken(token));
    more?.();
  });
}

/** Returns the user of a login, or `undefined` if the token is empty or no longer valid. */
export function whoseToken(store: Store, token: string): User | undefined {
  const hash = hashToken(token);
  const logins = unwritten.get(store);
  for (const [userId, known] of logins ?? [])
    if (known === hash)
      return store.one<User & object>('select id, schoolId, identity from users where id = ?', userId);
  const user = store.one<User & object>(
    'select u.id, schoolId, identity from sessions s join users u on u.id = userId where token = ?',
    hash,
  );
  return user && !logins?.has(user.id) ? user : undefined;
}

/**
 * Returns the token in the cookie, which browsers send by themselves. Returns "" if another site caused the request.
 */
export const cookieToken = (headers: IncomingHttpHeaders): string =>
  (headers['sec-fetch-site'] !== 'cross-site' && /(?:^|;\s*)_tv_token=([\w-]+)/.exec(headers.cookie ?? '')?.[1]) || '';
