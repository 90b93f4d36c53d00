/*
 * Checks the clock that makes pupils rest, first through the pure `goOn` with hand-made states,
 * then through the running timer with a fake clock and the real stores. The stubs, the stored
 * states, `stage` and `company` are shared by the tests, so each test uses its own user ids and
 * the order of the steps matters.
 */
import { createPinia, setActivePinia } from 'pinia';
import { expect, test, vi } from 'vitest';

const store = new Map<string, string>();
vi.stubGlobal('window', {});
vi.stubGlobal('document', { hidden: false });
vi.stubGlobal('localStorage', {
  getItem: (key: string) => store.get(key) ?? null,
  setItem: (key: string, value: string) => void store.set(key, value),
  removeItem: (key: string) => void store.delete(key),
});
setActivePinia(createPinia());
/**
 * Loaded only after the stubs and the active Pinia are in place, because static imports would run
 * before them.
 */
const { clockText, company, goOn, pauseMinute, PLAY_MINUTES, rest, startRestTimer } = await import('./rest');
const { stage } = await import('./stage');
const { useUser } = await import('./stores/user');
const MINUTE = 60_000;

test('a rest begins after the current round and lasts its full time, and a long pause replaces it', () => {
  const tired = { played: PLAY_MINUTES * MINUTE, last: 1000, until: 0 };
  const round = goOn(tired, 2000, true, true);
  expect(round).toEqual({ played: PLAY_MINUTES * MINUTE + 1000, last: 2000, until: 0 });
  const resting = goOn(round, 3000, true, false);
  expect(resting.until).toBe(3000 + pauseMinute * MINUTE);
  expect(goOn(resting, resting.until - 1, true, false)).toEqual(resting);
  expect(goOn(resting, resting.until, true, false)).toEqual({ played: 0, last: resting.until, until: 0 });
  // The phone's date is set back.
  expect(goOn(resting, 3000 - MINUTE, true, false).until).toBe(0);

  expect(goOn(tired, 1000 + MINUTE, false, false).played).toBe(tired.played);
  for (const isPlaying of [false, true])
    expect(goOn(tired, 1000 + pauseMinute * MINUTE, isPlaying, false)).toMatchObject({ played: 0, until: 0 });
  // Part of a second counts as a whole one: 271,001 ms become 272 seconds, which is 04:32.
  expect([271_001, 0].map(clockText)).toEqual(['04:32', '00:00']);
});

test('three hours of rounds cause four rests, only for the child who has played', () => {
  vi.useFakeTimers();
  // An earlier version has started a rest.
  const now = Date.now();
  // The key has no user id, so the first pupil who is looked up takes this state over.
  store.set('play-time', JSON.stringify({ played: 40 * MINUTE, last: now, until: now + MINUTE }));
  startRestTimer();
  const user = useUser();
  user.set({ userId: 1 });
  stage.covered = true;
  expect(rest.show).toBe(true);
  vi.advanceTimersByTime(MINUTE);
  const rests: number[] = [];
  let played = 0;
  while (played < 180) {
    // The next round begins immediately.
    user.set({ antiAddictionStopped: true });
    expect(rest.show).toBe(false);
    vi.advanceTimersByTime(3 * MINUTE);
    played += 3;
    user.set({ antiAddictionStopped: false });
    if (!rest.show) continue;
    rests.push(played);
    // The app's own screens stay usable, and a sister may play.
    stage.covered = false;
    expect(rest.show).toBe(false);
    stage.covered = true;
    user.set({ userId: 2 });
    expect([rest.show, rest.left > 39 * MINUTE]).toEqual([false, true]);
    user.set({ userId: 1 });
    expect(rest.show).toBe(true);
    vi.advanceTimersByTime(pauseMinute * MINUTE);
  }
  // A rest waits for the end of a round, and the 14th round is the first to end past 40 minutes:
  // 14 × 3 = 42. Each rest sets the count back to zero.
  expect(rests).toEqual([42, 84, 126, 168]);
  vi.useRealTimers();
});

test('in contests, waiting isn’t play time, and neither awaited pupils nor teachers have to rest', () => {
  vi.useFakeTimers();
  startRestTimer();
  const user = useUser();
  user.set({ userId: 3 });
  stage.covered = true;
  vi.advanceTimersByTime(39 * MINUTE);
  company.waits = company.isAwaited = true;
  // Four minutes are less than `pauseMinute`, so they neither count as play nor erase the 39
  // minutes. One minute is left.
  vi.advanceTimersByTime(4 * MINUTE);
  expect(rest.left).toBeGreaterThan(50_000);
  // From now on a rest is due.
  company.waits = false;
  vi.advanceTimersByTime(2 * MINUTE);
  expect(rest.show).toBe(false);
  // The watcher is synchronous, so the overdue rest appears without another tick.
  company.isAwaited = false;
  expect(rest.show).toBe(true);
  user.set({ userId: 4, identity: 'teacher' });
  vi.advanceTimersByTime(3 * PLAY_MINUTES * MINUTE);
  expect(rest.show).toBe(false);
  vi.useRealTimers();
});
