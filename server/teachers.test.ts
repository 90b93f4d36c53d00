import { expect, onTestFinished, test } from 'vitest';
import { seedContests } from './contest/seed';
import { isPassword } from './passwords';
import { seed } from './seed';
import { beginSession, whoseToken } from './sessions';
import { IN_MEMORY, Store } from './store';
import { protectTeachers, resetPassword } from './teachers';

test('the teacher of an older school gets a password that no pupil knows, once; a lost one is set anew', async () => {
  const store = new Store(IN_MEMORY);
  onTestFinished(() => store.close());
  await seed(store);
  await seedContests(store, 'abacus123');
  const stored = () => store.one<{ id: number; password: string }>(`select * from users where name = 'wang'`)!;
  // A pupil who has found the door open.
  beginSession(store, stored().id, 'intruder', 'phone', () => {});

  const [told] = await protectTeachers(store, 'abacus123', 'abacus123');
  const own = /password "(.*?)"/.exec(told!)![1]!;
  expect(own).not.toBe('abacus123');
  expect(await isPassword(own, stored().password)).toBe(true);
  expect(whoseToken(store, 'intruder')).toBeUndefined();
  expect(await protectTeachers(store, 'abacus123')).toEqual([]);

  const next = await resetPassword(store, 'wang');
  expect([await isPassword(own, stored().password), await isPassword(next, stored().password)]).toEqual([false, true]);
  await expect(resetPassword(store, 'nobody')).rejects.toThrow(/no account/);
});
