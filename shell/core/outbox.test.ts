/*
 * Checks on a fake clock what becomes of finished papers when the connection is slow, lossy or
 * refused by the server. Each test sets a pupil, finishes a paper through the paper store and
 * advances the clock, while a stub of `fetch` plays the server. The results are read from the
 * outbox's size, the paper's state or `papersSince`. Storage, stores and outbox are shared by all
 * tests here.
 */
import { createPinia, setActivePinia } from 'pinia';
import { expect, test, vi } from 'vitest';
import { Outbox } from '../../protocol/outbox';
import { randomFrom } from '../../server/questions/chance';

const stored = new Map<string, string>();
vi.stubGlobal('localStorage', {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => void stored.set(key, value),
});
vi.stubGlobal('location', new URL('http://school.test/'));
setActivePinia(createPinia());
/**
 * Imported only after the stubs above, because the outbox reads `localStorage` as soon as its
 * module is evaluated. Static imports would run before the stubs.
 */
const { outbox, startOutbox } = await import('./outbox');
const { papersSince, usePaper } = await import('./stores/paper');
const { useUser } = await import('./stores/user');

const paper = { kind: 'homework' as const, refId: 5, partId: 1, name: '', templates: [], questions: [] };

test.each([
  ['is only slow, papers arrive in their order', 0],
  ['also loses requests and replies, all papers arrive', 0.5],
])('on a connection that %s', async (_, loss) => {
  for (const name of ['debug', 'warn'] as const) vi.spyOn(console, name).mockReturnValue();
  vi.useFakeTimers();
  // Called after the fake clock is installed, so that the five-second retry runs on that clock.
  startOutbox();
  for (let seed = 1; seed <= 40; seed++) {
    const random = randomFrom(seed);
    let arrived: string[] = [];
    let isBad = true;
    vi.stubGlobal('fetch', (_: string, { body, signal }: RequestInit) => {
      const moment = new URLSearchParams(String(body)).get('timestamp')!;
      // A lost request never reaches the server. An unanswered one does, but its reply gets lost,
      // so the sender can't tell the two apart. A loss of 0 makes both false.
      const [isLost, isUnanswered] = [0, 1].map(() => isBad && random() < loss);
      return new Promise((resolve, reject) => {
        // Without this, a request that gets no reply would stay pending forever, and its paper
        // could not be retried.
        signal!.addEventListener('abort', () => reject(new Error('no answer')));
        const arrive = () => {
          // The set keeps the place of the first arrival, so a paper that is sent again counts
          // once and doesn't move back.
          if (!isLost) arrived = [...new Set([...arrived, moment])];
          if (!isLost && !isUnanswered) resolve(Response.json({ err: 0, paper: { id: 1 } }));
        };
        setTimeout(arrive, isBad ? random() * 15_000 : 50);
      });
    });
    useUser().set({ userId: seed });
    const made: string[] = [];
    for (let i = 0; i < 4; i++) {
      usePaper().finish({ paper, replies: [], usetime: 9 }, seed);
      made.push(String(usePaper().result!.timestamp));
      await vi.advanceTimersByTimeAsync(1000 + random() * 20_000);
    }
    // From here each request is answered after 50 ms, so two minutes are enough to empty the
    // outbox.
    isBad = false;
    await vi.advanceTimersByTimeAsync(120_000);
    // Retries may change the order, so it is only compared when nothing is lost.
    expect([loss ? arrived.sort() : arrived, outbox.size]).toEqual([made, 0]);
  }
  vi.useRealTimers();
});

test.each([
  ['stored', 0, 'saved'],
  ['refused', 1, 'refused'],
])('a paper that a page sends first is known to be %s', async (_, err, state) => {
  for (const name of ['debug', 'warn'] as const) vi.spyOn(console, name).mockReturnValue();
  vi.useFakeTimers();
  useUser().set({ userId: 98 + err });
  vi.stubGlobal('fetch', () => Promise.reject(new Error('offline')));
  usePaper().finish({ paper, replies: [], usetime: 9 }, 98 + err);
  await vi.advanceTimersByTimeAsync(500);
  // A second outbox on the same storage and for the same pupil, as a page would have. It handles
  // the paper before the app's own outbox gets through.
  const page = new Outbox({ storage: localStorage, pupil: () => 98 + err, send: async () => ({ err }) });
  for (let i = 0; i < 5; i++) await page.flush();
  expect(outbox.size).toBe(0);
  vi.stubGlobal('fetch', async () => Response.json({ err, paper: { id: 1 } }));
  await vi.advanceTimersByTimeAsync(20_000);
  expect([usePaper().result!.state, papersSince(Date.now())]).toEqual([state, []]);
  vi.useRealTimers();
});

test('after an evening of games, a paper still counts as stored', async () => {
  vi.useFakeTimers();
  useUser().set({ userId: 97 });
  vi.stubGlobal('fetch', async () => Response.json({ err: 0, paper: { id: 1 } }));
  usePaper().finish({ paper, replies: [], usetime: 9 }, 97);
  await vi.advanceTimersByTimeAsync(1000);
  for (let timestamp = 1; timestamp <= 60; timestamp++) await outbox.send('/game', { timestamp });
  expect(papersSince(Date.now())).toEqual([]);
  vi.useRealTimers();
});

test('a paper that the server refuses for good is no longer waiting, and the pupil learns about it', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.useFakeTimers();
  useUser().set({ userId: 99 });
  let requests = 0;
  // Counts the request and answers with error 1, since the count is at least 1 by then.
  vi.stubGlobal('fetch', async () => Response.json({ err: ++requests && 1 }));
  usePaper().finish({ paper, replies: [], usetime: 9 }, 99);
  await vi.advanceTimersByTimeAsync(10_000);
  expect([usePaper().result!.state, outbox.size]).toEqual(['refused', 0]);
  // Another minute must not bring a sixth request.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(requests).toBe(5);
  vi.useRealTimers();
});
