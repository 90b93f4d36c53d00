import { randomInt } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { isPassword } from './passwords';
import type { Store } from './store';

/** Password that earlier versions gave to the pupils of every school. These schools keep it. */
const EARLIER = 'abacus123';

/**
 * Characters for the password, which children read from a board and type on a phone. No letter looks like a digit, and
 * without vowels they can't spell a word. All letters come first, so that a child changes the phone's keyboard only once.
 */
const signs = [...Array<string>(4).fill('cdfhjkmnprtvwx'), ...Array<string>(4).fill('23456789')];

/** File with the password, because the data file only has hashes. */
const fileOf = (store: Store) => path.join(store.folder, 'pupils-password.txt');
const kept = (store: Store) => (existsSync(fileOf(store)) ? readFileSync(fileOf(store), 'utf8').trim() : '');

/** Returns all known passwords that pupils may have been given. */
export const givenPasswords = (store: Store): string[] =>
  [process.env.DEMO_PASSWORD, kept(store), EARLIER].filter((password) => !!password) as string[];

/**
 * Returns a pupil who still has a password that the server has given, or `undefined` if there is none. Only checks the
 * first twelve pupils, or the `newest` twelve, because each one takes time.
 */
export async function pupilWithGiven(
  store: Store,
  newest = false,
): Promise<{ name: string; password: string } | undefined> {
  const pupils = store.all<{ name: string; password: string }>(
    `select name, password from users where identity = 'student' order by id ${newest ? 'desc' : ''} limit 12`,
  );
  for (const { name, password: stored } of pupils)
    for (const password of givenPasswords(store)) if (await isPassword(password, stored)) return { name, password };
  return undefined;
}

/** Returns the password for new pupils. It is the same as that of their class, or a new one for a new school. */
export async function pupilsPassword(store: Store): Promise<string> {
  const known = process.env.DEMO_PASSWORD || (await pupilWithGiven(store))?.password || kept(store);
  if (known) return known;
  const password = signs.map((some) => some[randomInt(some.length)]).join('');
  writeFileSync(fileOf(store), `${password}\n`, { mode: 0o600 });
  return password;
}
