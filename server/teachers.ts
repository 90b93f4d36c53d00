import { randomInt } from 'node:crypto';
import { isPassword } from './passwords';
import { setPassword } from './sessions';
import type { Store } from './store';

/** Nothing that looks like something else: it is read from a screen and typed on a phone. */
const signs = 'abcdefghjkmnpqrstuvwxyz23456789';
const newPassword = () => Array.from({ length: 10 }, () => signs[randomInt(signs.length)]).join('');

interface Account {
  id: number;
  name: string;
  password: string;
}

/**
 * Whoever sees and leads the class has a password that no pupil knows. Gives what the operator has to read, once: the
 * data file holds only its hash. `shared`: the pupils' first one, `chosen`: the operator's own choice.
 */
export async function protectTeachers(store: Store, shared: string, chosen = ''): Promise<string[]> {
  const told: string[] = [];
  for (const { id, name, password } of store.all<Account>(`select * from users where identity = 'teacher'`)) {
    if (!(await isPassword(shared, password))) continue;
    const own = chosen && chosen !== shared ? chosen : newPassword();
    await setPassword(store, id, own);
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
