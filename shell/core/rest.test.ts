import { expect, test, vi } from 'vitest';

vi.stubGlobal('window', {});
const { clockText, goOn, pauseMinute, PLAY_MINUTES } = await import('./rest');
const MINUTE = 60_000;

test('the rest comes after a running round, lasts its time, and a long pause counts as one', () => {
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
  expect(goOn(tired, 1000 + pauseMinute * MINUTE, false, false).played).toBe(0);
  expect([271_001, 0].map(clockText)).toEqual(['04:32', '00:00']);
});
