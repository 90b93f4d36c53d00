import { expect, onTestFinished, test } from 'vitest';
import { seedContests } from './contest/seed';
import { isPassword } from './passwords';
import { seed } from './seed';
import { beginSession, setPassword, whoseToken } from './sessions';
import { IN_MEMORY, Store } from './store';
import { protectTeachers, resetPassword } from './teachers';

test('the teacher of an older school gets a password that no pupil knows, once; a lost one is set anew', async () => {
  const store = new Store(IN_MEMORY);
  onTestFinished(() => store.close());
  await seed(store);
  await seedContests(store, 'abacus123');
  const stored = () => store.one<{ id: number; password: string }>(`select * from users where name = 'wang'`)!;
  // Nobody gets in before the password is told.
  expect(await isPassword('abacus123', stored().password)).toBe(false);
  // The pupils' password may be another one by now.
  await setPassword(store, stored().id, 'abacus123');
  beginSession(store, stored().id, 'intruder', 'phone', () => {});

  const [told] = await protectTeachers(store);
  const own = /password "(.*?)"/.exec(told!)![1]!;
  expect(await isPassword(own, stored().password)).toBe(true);
  expect(whoseToken(store, 'intruder')).toBeUndefined();
  expect(await protectTeachers(store, 'another one')).toEqual([]);

  const next = await resetPassword(store, 'wang');
  expect([await isPassword(own, stored().password), await isPassword(next, stored().password)]).toEqual([false, true]);
  await expect(resetPassword(store, 'nobody')).rejects.toThrow(/no account/);
});
