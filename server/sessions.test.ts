/*
 * Makes every transaction of an in-memory store fail, to check that logins held only in memory
 * replace the stored ones until writing works again.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { seed } from './seed';
import { beginSession, endSession, whoseToken } from './sessions';
import { IN_MEMORY, Store } from './store';

test('pupils can log in and out while the disk is full, and only the latest login is valid', async () => {
  const store = new Store(IN_MEMORY);
  onTestFinished(() => store.close());
  await seed(store);
  const [{ id }] = store.all<{ id: number }>(`select id from users where name = 'xiaoyu'`) as [{ id: number }];
  const login = (token: string) => beginSession(store, id, token, 'phone', () => {});
  const valid = () => ['first', 'second', 'third'].filter((token) => whoseToken(store, token)?.id === id);
  login('first');

  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  // `write` rethrows errors that neither `isFull` nor `isHeld` accepts, so this one has to look
  // like a full disk.
  const full = vi.spyOn(store, 'together').mockImplementation(() => {
    throw Object.assign(new Error('database or disk is full'), { rawCode: 13 });
  });
  login('second');
  expect(valid()).toEqual(['second']);
  endSession(store, id);
  expect(valid()).toEqual([]);
  login('second');
  full.mockRestore();
  log.mockRestore();

  // The table still holds 'first', but the pupil's unwritten login overrides it. Writing 'third'
  // then clears that entry.
  expect(valid()).toEqual(['second']);
  login('third');
  expect(valid()).toEqual(['third']);
});
