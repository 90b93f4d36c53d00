import { randomInt } from 'node:crypto';
import { rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { now } from './operation';
import { isPassword } from './passwords';
import { demoPassword } from './seed';
import { setPassword } from './sessions';
import type { Store } from './store';

/** Nothing that looks like something else: it is read from a screen and typed on a phone. */
const signs = 'abcdefghjkmnpqrstuvwxyz23456789';
const newPassword = () => Array.from({ length: 10 }, () => signs[randomInt(signs.length)]).join('');

/** A teacher whose password no pupil was given. */
const keyOf = (id: number) => `teacher ${id}`;

/** A service's output is read by nobody: what it says of a new password also lies here, until that teacher has logged in. */
const noticeOf = (store: Store, id: number) => path.join(store.folder, `teacher-password-${id}.txt`);
export const dropNotice = (store: Store, id: number): void => rmSync(noticeOf(store, id), { force: true });

/** In older schools teachers had the pupils' password, and changed it or not. */
async function hasOwn(store: Store, password: string): Promise<boolean> {
  const given = demoPassword();
  if (!password || (await isPassword(given, password))) return false;
  // Perhaps the pupils were given another one than today's setting; not as long as one of them still has that.
  const pupils = store.all<{ password: string }>(
    `select password from users where identity = 'student' order by id limit 12`,
  );
  for (const pupil of pupils) if (await isPassword(given, pupil.password)) return true;
  return false;
}

/**
 * Whoever sees and leads the class has a password that no pupil knows: who has none yet, or may still have the pupils',
 * gets one. Gives what the operator has to read: the data file holds only its hash. `chosen`: the operator's own choice.
 */
export async function protectTeachers(store: Store, chosen = ''): Promise<string[]> {
  const told: string[] = [];
  const teachers = store.all<{ id: number; name: string; password: string }>(
    `select id, name, password from users where identity = 'teacher'`,
  );
  for (const { id, name, password } of teachers) {
    const settle = () => store.add('settings', { key: keyOf(id), val: now() });
    const isSettled = !!store.one('select 1 from settings where key = ?', keyOf(id));
    if (isSettled || (await hasOwn(store, password))) {
      if (!isSettled) settle();
      if (chosen && !(await isPassword(chosen, password)))
        told.push(
          `TEACHER_PASSWORD isn't used: the teacher "${name}" has a password already. "npm run password -- ${name}" sets a new one.`,
        );
      continue;
    }
    const own = chosen || newPassword();
    const why = password ? ' It is new: the old one, which pupils may know, has ended.' : '';
    const notice = `The teacher "${name}" logs in with the password "${own}".${why}`;
    writeFileSync(noticeOf(store, id), `${notice}\n`, { mode: 0o600 });
    await setPassword(store, id, own, { more: settle });
    told.push(`${notice} Write it down. Until the first login it also stands in ${noticeOf(store, id)}.`);
  }
  return told;
}

/** For a lost password: a new one for an account, which is logged out everywhere. */
export async function resetPassword(store: Store, account: string): Promise<string> {
  const user = store.one<{ id: number }>(
    `select id from users where (name = ?1 or mobile = ?1) and identity <> ''`,
    account,
  );
  if (!user) throw new Error(`there is no account "${account}"`);
  const password = newPassword();
  await setPassword(store, user.id, password);
  dropNotice(store, user.id);
  return password;
}
