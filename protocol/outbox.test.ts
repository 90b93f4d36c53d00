/*
 * Runs `Outbox` over an in-memory map and a `send` that notes the timestamp in `sent` and then
 * replies with whatever `answer` gives. Outboxes made by `start` share that map but nothing in
 * memory, so a new one acts as a restarted app or as another page. The tests steer them by
 * reassigning `pupil` and `answer`, which are read at the time of use, so both can change while an
 * outbox exists. Expectations on `sent` therefore show order and repeats, and `size` shows what
 * still waits for the current pupil.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { errFailed, errIsLogout } from './operations';
import { Outbox } from './outbox';

let pupil: string;
let answer: (timestamp: number) => { err: number } | Promise<{ err: number }>;
let sent: number[];
const stored = new Map<string, string>();
const storage = {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => void stored.set(key, value),
};
/** Creates an outbox as after a restart, when only the storage is left. */
const start = (makeRoom?: () => boolean) =>
  new Outbox({
    storage,
    makeRoom,
    pupil: () => pupil,
    send: async (_, { timestamp, sentAt }) => {
      // Noted before the answer, so failed attempts appear in `sent` too.
      sent.push(timestamp);
      // `sentAt` is always the current time, so the server can calculate when the result was made.
      expect(Math.abs(Number(sentAt) - Date.now())).toBeLessThan(1000);
      return answer(timestamp);
    },
  });
const offline = () => {
  throw new Error('offline');
};

beforeEach(() => {
  stored.clear();
  pupil = '7';
  sent = [];
  answer = () => ({ err: 0 });
});

test('a result that couldn’t be sent is sent with the same pupil’s next one, and only once', async () => {
  answer = offline;
  await expect(start().send('/result', { timestamp: 1, score: 3 })).rejects.toThrow('offline');

  pupil = '8';
  answer = () => ({ err: 0 });
  await start().flush();
  expect(sent).toEqual([1]);

  pupil = '7';
  const outbox = start();
  await outbox.send('/result', { timestamp: 2 });
  // `send` has already started a flush without waiting for it. This call joins that one, so result
  // 1 has arrived before the check.
  await outbox.flush();
  expect(sent).toEqual([1, 2, 1]);
  await start().flush();
  expect([sent.length, outbox.size]).toEqual([3, 0]);
});

test('a result that is sent again keeps its place before later ones', async () => {
  const outbox = start();
  answer = offline;
  // The second 1 replaces the stored one in place, so the list stays 1, 2 rather than becoming 2,
  // 1.
  for (const timestamp of [1, 2, 1]) await expect(outbox.send('/paper', { timestamp })).rejects.toThrow('offline');
  expect(await outbox.flush()).toBe(false);
  answer = () => ({ err: 0 });
  sent = [];
  expect(await outbox.flush()).toBe(true);
  expect(sent).toEqual([1, 2]);
});

test('a round that was interrupted when the app closed is sent later, unless the page has finished it', async () => {
  // Simulates that all pages are closed.
  vi.stubGlobal('BroadcastChannel', undefined);
  const outbox = start();
  outbox.begin('/result', { timestamp: 1, qright: 1 });
  // Overwrites the state of the same page, so only `qright` 2 is left to be sent.
  outbox.begin('/result', { timestamp: 2, qright: 2 });
  // Another page may send waiting results in the meantime.
  await start().flush();
  expect(sent).toEqual([]);
  const next = start();
  // Both calls find the round, but the second reads the unfinished rounds again after its wait,
  // when the first has already moved it to the waiting results.
  await Promise.all([next.closeBegun(), next.closeBegun()]);
  expect(next.waiting('/result')).toEqual([{ timestamp: 2, qright: 2, unRead: 'T' }]);
  await next.flush();
  expect(sent).toEqual([2]);
  // Three pages, one of which has finished its round.
  for (const timestamp of [3, 4, 5]) {
    const page = start();
    page.begin('/result', { timestamp });
    if (timestamp === 4) page.begin();
  }
  await start().closeBegun();
  await start().flush();
  expect(sent).toEqual([2, 3, 5]);
  vi.unstubAllGlobals();
});

// Here the channel exists: `begin` makes the page reply to the question that `closeBegun` asks, so
// this test takes about half a second.
test('a round that is still running in another tab isn’t sent by this one', async () => {
  const page = start();
  page.begin('/result', { timestamp: 1, qright: 1 });
  const other = start();
  await other.closeBegun();
  await other.flush();
  expect(sent).toEqual([]);
  page.begin();
  await page.send('/result', { timestamp: 2, qright: 9 });
  await other.closeBegun();
  expect([sent, other.size]).toEqual([[2], 0]);
});

test('if the phone’s storage is full, an unsent result is kept in memory', async () => {
  const outbox = start();
  const full = vi.spyOn(storage, 'setItem').mockImplementation(() => {
    throw new Error('full');
  });
  const log = vi.spyOn(console, 'warn').mockImplementation(() => {});
  answer = offline;
  await expect(outbox.send('/result', { timestamp: 1 })).rejects.toThrow('offline');
  answer = () => ({ err: 0 });
  await outbox.flush();
  await outbox.flush();
  // The two attempts are the failed `send` and the first flush. The second flush finds nothing,
  // although the storage never accepted a write.
  expect([sent, outbox.size]).toEqual([[1, 1], 0]);

  // Once there is room again, both results wait together: the new one and the one that didn't fit.
  answer = offline;
  await expect(outbox.send('/result', { timestamp: 2 })).rejects.toThrow('offline');
  full.mockRestore();
  await expect(start().send('/result', { timestamp: 3 })).rejects.toThrow('offline');
  sent = [];
  answer = () => ({ err: 0 });
  await outbox.flush();
  // Stored results come before those in memory, hence 3 before 2.
  expect([sent, start().size]).toEqual([[3, 2], 0]);
  log.mockRestore();
});

test('if the phone’s storage is full, unfinished papers are deleted to make room for a result', async () => {
  const begun = ['old', 'new'];
  const write = storage.setItem;
  const full = vi.spyOn(storage, 'setItem').mockImplementation((key, value) => {
    // Writing fails until `makeRoom` has removed one paper. It is then tried again at once, so
    // "new" survives.
    if (begun.length > 1) throw new Error('full');
    write(key, value);
  });
  const log = vi.spyOn(console, 'warn').mockImplementation(() => {});
  start(() => Boolean(begun.shift())).keep('/result', { timestamp: 1 });
  expect([begun, start().size]).toEqual([['new'], 1]);
  full.mockRestore();
  log.mockRestore();
});

test('a result is kept while the login is invalid or the server fails, and deleted after repeated refusals', async () => {
  for (const err of [errIsLogout, errFailed]) {
    answer = () => ({ err });
    await start().send('/result', { timestamp: 1 });
    // Neither code raises the count of refusals, so even ten more attempts leave the result in
    // place.
    for (let i = 0; i < 10; i++) await start().flush();
    expect(start().size).toBe(1);
  }

  answer = () => ({ err: 5 });
  await start().flush();
  expect(start().size).toBe(1);
  // The count is stored with the result and so survives each new outbox. One refusal came before
  // this loop, so its fourth flush makes five and drops the result.
  for (let i = 0; i < 10; i++) await start().flush();
  expect(start().size).toBe(0);
});

test('if another pupil logs in while results are sent, the earlier pupil’s other results aren’t sent', async () => {
  answer = offline;
  for (const timestamp of [1, 2])
    await start()
      .send('/result', { timestamp })
      .catch(() => {});
  sent = [];
  answer = () => {
    // The login changes during the first delivery. The flush compares the pupil again before
    // result 2 and stops.
    pupil = '8';
    return { err: 0 };
  };
  await start().flush();
  expect(sent).toEqual([1]);
});

test('each result waits until the one before is confirmed, even if that needs a retry', async () => {
  const outbox = start();
  let end = { resolve: (_: { err: number }) => {}, reject: (_: Error) => {} };
  // Result 1 stays unanswered until the test settles it through `end`. Each attempt replaces
  // `end`, so the later `resolve` belongs to the retry.
  answer = (timestamp) =>
    timestamp === 1 ? new Promise((resolve, reject) => (end = { resolve, reject })) : { err: 0 };
  outbox.send('/paper', { timestamp: 1 }).catch(() => {});
  outbox.keep('/paper', { timestamp: 2 });
  const first = outbox.flush();
  // Lets all pending promise steps run, so result 2 would have been sent by now if it didn't wait.
  await new Promise((resolve) => setTimeout(resolve));
  expect(sent).toEqual([1]);
  end.reject(new Error('offline'));
  expect([await first, sent]).toEqual([false, [1]]);

  const second = outbox.flush();
  // Added while the flush is running. It is still sent, because the flush reads the list again
  // after each result.
  outbox.keep('/paper', { timestamp: 3 });
  end.resolve({ err: 0 });
  expect([await second, sent, outbox.size]).toEqual([true, [1, 1, 2, 3], 0]);
});

test('a flush doesn’t send a result again that is already being sent', async () => {
  const outbox = start();
  // `send` registers its delivery before it first waits, so the flush finds it and awaits the same
  // promise.
  await Promise.all([outbox.send('/result', { timestamp: 1 }), outbox.flush()]);
  await outbox.flush();
  expect(sent).toEqual([1]);
});
