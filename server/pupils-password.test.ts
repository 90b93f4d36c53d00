/*
 * Starts schools in temporary folders and checks which password their pupils get and what the
 * login hint tells. A test passes the same folder to `start` several times, so users and the
 * password file carry over between starts while the store is opened and closed each time. The
 * password is parsed out of the hint and compared with the hash in the `users` table, because only
 * the hint shows it as text.
 */
import { mkdtempSync, readdirSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { seedContests } from './contest/seed';
import { accounts } from './operations/accounts';
import { isPassword } from './passwords';
import { demoLogin, seed } from './seed';
import { setPassword } from './sessions';
import { Store } from './store';

afterEach(() => void vi.unstubAllEnvs());

/** Starts a school in a folder, as the server does, and returns what a test asks of it. */
async function start<Answer>(folder: string, given: string, ask: (store: Store) => Answer, pupils = 0) {
  // Must come before `seed`, because `pupilsPassword` reads the environment when it is called. The
  // value stays set until `afterEach` removes it.
  vi.stubEnv('DEMO_PASSWORD', given);
  const store = new Store(folder);
  await seed(store);
  await seedContests(store, pupils);
  try {
    // Without `await`, `finally` would close the store while an asynchronous `ask` still uses it.
    return await ask(store);
  } finally {
    store.close();
  }
}
const newFolder = () => mkdtempSync(path.join(tmpdir(), 'pupils-'));
/**
 * Gives `undefined` for a hint that only names the pupil, such as `Log in as "xiaoyu"`.
 */
const passwordIn = (text: string) => /password "(.*?)"/.exec(text)?.[1];
const changed = (store: Store, name: string) =>
  setPassword(store, store.one<{ id: number }>('select id from users where name = ?', name)!.id, 'sunflower7');

test('a new school gets its own password, which each start prints while a pupil still has it', async () => {
  const [folder, other] = [newFolder(), newFolder()];
  const first = await start(folder, '', demoLogin);
  const password = passwordIn(first)!;
  expect(first).toMatch(/^Log in as "xiaoyu" with the password "[c-x]{4}[2-9]{4}"$/);
  expect(passwordIn(await start(other, '', demoLogin))).not.toBe(password);
  const [file] = readdirSync(folder).filter((name) => name.endsWith('.txt'));
  // The file is written with mode 0o600, and 0o600 & 0o077 is 0: neither group nor others have
  // access. Windows doesn't keep these bits.
  if (process.platform !== 'win32') expect(statSync(path.join(folder, file!)).mode & 0o077).toBe(0);

  await start(folder, '', async (store) => {
    const context = { store, contests: { loginChanged: () => {} }, address: '', isGone: () => false };
    await accounts.login({ account: 'xiaoyu', password, deviceUuid: '' }, context as never);
    await changed(store, 'xiaoyu');
  });
  // Later pupils get the same password. A setting that comes too late doesn't change those that exist.
  const later = await start(
    folder,
    '',
    (store) => store.one<{ password: string }>(`select * from users where name = 'pupil13'`),
    13,
  );
  expect(await isPassword(password, later!.password)).toBe(true);
  // The late setting is tried first but fits no stored hash, so the hint falls back to the
  // password from the file.
  for (const given of ['', 'blackboard7'])
    expect(await start(folder, given, demoLogin)).toBe(`Log in as "yiming" with the password "${password}"`);
});

test.each([
  ['the earlier default', 'abacus123', `Log in as "xiaoyu" with the password "abacus123"`],
  ['DEMO_PASSWORD', 'blackboard7', 'Log in as "xiaoyu"'],
])('an existing school keeps its pupils’ passwords: %s', async (_, given, told) => {
  const folder = newFolder();
  const read = (store: Store) => store.all('select name, password from users order by id');
  const before = await start(folder, given, read);
  expect(await start(folder, '', read)).toEqual(before);
  expect(await start(folder, '', demoLogin)).toBe(told);
  expect(readdirSync(folder).filter((name) => name.endsWith('.txt'))).toEqual([]);
});

test('pupils who were added after all others had changed their password can read theirs at the start', async () => {
  const folder = newFolder();
  await start(folder, 'blackboard7', () => {});
  // This start doesn't know "blackboard7", so the earlier pupils count as having changed their
  // password, and a new one is made.
  const told = await start(folder, '', demoLogin, 14);
  expect(told).toMatch(/^Log in as "pupil14" with the password "[c-x]{4}[2-9]{4}"$/);
  const stored = (store: Store) => store.one<{ password: string }>(`select * from users where name = 'pupil14'`);
  expect(await isPassword(passwordIn(told)!, (await start(folder, '', stored))!.password)).toBe(true);
});
