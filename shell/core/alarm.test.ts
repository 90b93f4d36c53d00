/*
 * Runs the countdown on fake timers through a pause, the ring, a restart and a sleep of the phone.
 */
import { expect, test, vi } from 'vitest';

vi.stubGlobal('window', {});
const play = vi.fn();
vi.mock('./sound', () => ({ play, loadSound: vi.fn() }));
vi.mock('./speech', () => ({ say: vi.fn(), hush: vi.fn() }));
/**
 * Imported only here because static imports would run before `window` and `play` exist.
 */
const { alarm, isBegun, left, setLength, startTimer, stopTimer } = await import('./alarm');
const { phone } = await import('./phone');
const { notices } = await import('./notice');

test('the countdown rings once, even on another screen, and then starts again with its full length', () => {
  vi.useFakeTimers();
  setLength(90);
  startTimer();
  vi.advanceTimersByTime(30_000);
  stopTimer();
  vi.advanceTimersByTime(60_000);
  // The countdown is unchanged when the pupil returns to the clock.
  expect([left.value, isBegun()]).toEqual([60_000, true]);
  startTimer();
  // 60 s were left, so it rings after those. The other 5 s add no second ring, because `tick` has
  // stopped the interval.
  vi.advanceTimersByTime(65_000);
  expect(play.mock.calls).toEqual([['common/win']]);
  expect(isBegun()).toBe(false);
  expect(notices.toasts.map(({ message }) => message)).toEqual(['小闹钟: 时间到！']);
  startTimer();
  expect([left.value, alarm.timeState]).toEqual([90_000, 'run']);
  // The phone's date is corrected, and then the phone sleeps for a minute.
  vi.setSystemTime(Date.now() + 8 * 3_600_000);
  vi.advanceTimersByTime(1000);
  phone.standStill('away', true);
  vi.setSystemTime(Date.now() + 60_000);
  phone.standStill('away', false);
  vi.advanceTimersByTime(1000);
  // 90 s less 1 s before the sleep, 60 s asleep and 1 s after it. The 8 hours don't count, because
  // the date changed before the pause.
  expect(left.value).toBe(28_000);
  stopTimer();
  vi.useRealTimers();
});
