import { randomInt } from 'node:crypto';
import { rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { now } from './operation';
import { isPassword } from './passwords';
import { givenPasswords, pupilWithGiven } from './pupils-password';
import { setPassword } from './sessions';
import type { Store } from './store';

/** Characters for passwords. None looks like another, because passwords are read from a screen and typed on a phone. */
const signs = 'abcdefghjkmnpqrstuvwxyz23456789';
const newPassword = () => Array.from({ length: 10 }, () => signs[randomInt(signs.length)]).join('');

/** Key of the setting that says that this teacher has a password which no pupil was given. */
const keyOf = (id: number) => `teacher ${id}`;

/**
 * File with a teacher's new password. It exists until the teacher has logged in, because nobody may be reading the
 * server's output.
 */
const noticeOf = (store: Store, id: number) => path.join(store.folder, `teacher-password-${id}.txt`);
export const dropNotice = (store: Store, id: number): void => rmSync(noticeOf(store, id), { force: true });

/**
 * Returns whether a teacher has a password of their own. In older schools teachers were given the pupils' password, and
 * not all have changed it.
 */
async function hasOwn(store: Store, password: string): Promise<boolean> {
  if (!password) return false;
  for (const given of givenPasswords(store)) if (await isPassword(given, password)) return false;
  // The pupils may once have been given a password that isn't known any more. That can't be if one of them still has a
  // known one.
  return !!(await pupilWithGiven(store));
}

/**
 * Gives a new password to teachers who have none, or may still have the pupils'. Otherwise pupils could log in as their
 * teacher. Returns messages with these passwords for the operator, because the data file only has their hashes.
 * `chosen`: a password that the operator has chosen.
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
          `TEACHER_PASSWORD is ignored, because the teacher "${name}" already has a password. To set a new one, run "npm run password -- ${name}".`,
        );
      continue;
    }
    const own = chosen || newPassword();
    const why = password ? ' It replaces the old password, because pupils may know that one.' : '';
    const notice = `The teacher "${name}" logs in with the password "${own}".${why}`;
    writeFileSync(noticeOf(store, id), `${notice}\n`, { mode: 0o600 });
    await setPassword(store, id, own, { more: settle });
    told.push(`${notice} Write it down. Until the first login it is also in ${noticeOf(store, id)}.`);
  }
  return told;
}

/** Sets and returns a new password for an account whose password was lost. The account is logged out everywhere. */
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
