/*
 * Checks how teachers come to passwords that no pupil knows, using a real data folder in the
 * system's temporary directory. The helper seeds a school and returns functions that read the
 * teacher's row and the text files afresh at each call, so they show what the last step changed.
 * The first test takes one account through start, login and reset, and each step relies on the one
 * before. The table of cases begins with a password that is already set.
 */
import { mkdtempSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { seedContests } from './contest/seed';
import { accounts } from './operations/accounts';
import { isPassword } from './passwords';
import { seed } from './seed';
import { beginSession, setPassword, whoseToken } from './sessions';
import { Store } from './store';
import { protectTeachers, resetPassword } from './teachers';

/** Opens a school whose teacher has no password yet. */
async function openSchool() {
  const folder = mkdtempSync(path.join(tmpdir(), 'teachers-'));
  const store = new Store(folder);
  onTestFinished(() => {
    vi.unstubAllEnvs();
    store.close();
  });
  await seed(store);
  await seedContests(store);
  const stored = () => store.one<{ id: number; password: string }>(`select * from users where name = 'wang'`)!;
  const notices = () => readdirSync(folder).filter((name) => name.endsWith('.txt'));
  return {
    store,
    stored,
    has: (password: string) => isPassword(password, stored().password),
    notice: () => {
      const [file] = notices().map((name) => path.join(folder, name));
      // Owner-only mode 0o600 masked with 0o077 gives 0, while 0o644 would give 0o044. Windows has
      // no such bits for group and others.
      if (process.platform !== 'win32') expect(statSync(file!).mode & 0o077).toBe(0);
      return readFileSync(file!, 'utf8');
    },
    notices,
  };
}

/**
 * The teacher's name is quoted earlier in the same sentence, so the pattern needs the word before
 * the quote. Text without a password makes this throw.
 */
const passwordIn = (text = '') => /password "(.*?)"/.exec(text)![1]!;

test('the first start prints the teacher’s password and keeps it in a text file until the first login', async () => {
  const { store, stored, has, notice, notices } = await openSchool();
  // Nobody can log in as the teacher before there is a password.
  expect(await has('abacus123')).toBe(false);
  const [told] = await protectTeachers(store);
  const password = passwordIn(told);
  expect([await has(password), passwordIn(notice())]).toEqual([true, password]);
  expect(told).not.toContain('replaces the old');
  expect(await protectTeachers(store)).toEqual([]);
  const context = { store, contests: { loginChanged: () => {} }, address: '', isGone: () => false };
  await accounts.login({ account: 'wang', password, deviceUuid: '' }, context as never);
  expect(notices()).toEqual([]);

  // A password that is set afterwards isn't used. The operator is told so, unless it is the same one.
  expect(await protectTeachers(store, password)).toEqual([]);
  expect(await protectTeachers(store, 'another one')).toEqual([expect.stringContaining('TEACHER_PASSWORD')]);
  // A login that waits for its turn fails if the password is changed meanwhile.
  const late = accounts.login({ account: 'wang', password, deviceUuid: '' }, context as never);
  // The login above has started but isn't awaited, so this synchronous write comes before its
  // result is seen.
  store.run(`update users set password = '' where name = 'wang'`);
  await expect(late).rejects.toThrow('密码错误');
  const next = await resetPassword(store, 'wang');
  expect([await has(password), await has('another one'), await has(next)]).toEqual([false, false, true]);
  await expect(resetPassword(store, 'nobody')).rejects.toThrow(/no account/);
  expect(stored().password).not.toContain(next);
});

test.each([
  ['the pupils’ password', 'abacus123', '', false],
  ['a password of their own', 'blackboard7', '', true],
  ['a password that pupils may have had earlier', 'abacus123', 'sunflower7', false],
])('after an update, a teacher with %s keeps it only if no pupil can know it', async (_, own, given, isKept) => {
  const { store, stored, has, notice, notices } = await openSchool();
  await setPassword(store, stored().id, own);
  beginSession(store, stored().id, 'before', 'phone', () => {});
  // Set only after seeding, so the pupils' stored passwords were made without this value.
  vi.stubEnv('DEMO_PASSWORD', given);
  const told = await protectTeachers(store);
  // A kept password leaves the session alive and yields neither message nor file. A replaced one
  // ends the session and yields one of each.
  expect([await has(own), !!whoseToken(store, 'before'), told.length, notices().length]).toEqual(
    isKept ? [true, true, 0, 0] : [false, false, 1, 1],
  );
  if (!isKept) expect(notice()).toMatch(/replaces the old password/);
});
