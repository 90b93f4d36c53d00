import type { IncomingHttpHeaders } from 'node:http';
import { hashToken } from './passwords';
import type { Store } from './store';

export interface User {
  id: number;
  schoolId: number;
  identity: 'student' | 'teacher';
}

export const nobody: User = { id: 0, schoolId: 0, identity: 'student' };

/** Whose login this is; nobody's when it is empty or no longer valid. */
export const whoseToken = (store: Store, token: string): User | undefined =>
  store.one<User & object>(
    'select u.id, schoolId, identity from sessions s join users u on u.id = userId where token = ?',
    hashToken(token),
  );

/** The login that a browser sends by itself; none when another site is behind the request. */
export const cookieToken = (headers: IncomingHttpHeaders): string =>
  (headers['sec-fetch-site'] !== 'cross-site' && /(?:^|;\s*)_tv_token=([\w-]+)/.exec(headers.cookie ?? '')?.[1]) || '';
