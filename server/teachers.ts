import { randomInt } from 'node:crypto';
import { now } from './operation';
import { setPassword } from './sessions';
import type { Store } from './store';

/** Nothing that looks like something else: it is read from a screen and typed on a phone. */
const signs = 'abcdefghjkmnpqrstuvwxyz23456789';
const newPassword = () => Array.from({ length: 10 }, () => signs[randomInt(signs.length)]).join('');

/** A teacher whose password was set here once. */
const keyOf = (id: number) => `teacher ${id}`;

/**
 * Whoever sees and leads the class has a password that no pupil knows: each teacher gets one, once. In older schools it
 * may still be the pupils', whatever that is by now. Gives what the operator has to read: the data file holds only its
 * hash. `chosen`: the operator's own choice.
 */
export async function protectTeachers(store: Store, chosen = ''): Promise<string[]> {
  const told: string[] = [];
  const teachers = store.all<{ id: number; name: string }>(`select id, name from users where identity = 'teacher'`);
  for (const { id, name } of teachers) {
    if (store.one('select 1 from settings where key = ?', keyOf(id))) continue;
    const own = chosen || newPassword();
    await setPassword(store, id, own, { more: () => store.add('settings', { key: keyOf(id), val: now() }) });
    told.push(`The teacher "${name}" logs in with the password "${own}". Write it down: it isn't shown again.`);
  }
  return told;
}

/** For a lost password: a new one for an account, which is logged out everywhere. */
export async function resetPassword(store: Store, account: string): Promise<string> {
  const user = store.one<{ id: number }>('select id from users where name = ?1 or mobile = ?1', account);
  if (!user) throw new Error(`there is no account "${account}"`);
  const password = newPassword();
  await setPassword(store, user.id, password);
  return password;
}
