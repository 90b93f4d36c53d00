/*
 * Drives the back key's listener directly, with a clock set by hand.
 */
import { expect, test, vi } from 'vitest';
import { phone } from './phone';

test('the second of two quick presses of the back key doesn’t skip a screen', async () => {
  // The spy must precede the import, because `backKey` registers its listener while it loads.
  const on = vi.spyOn(phone, 'on');
  const { takeBackKey } = await import('./backKey');
  const press = on.mock.calls[0]![1];
  const clock = vi.spyOn(performance, 'now');
  const seen: string[] = [];
  takeBackKey(() => seen.push('home'));
  const leave = takeBackKey(() => (seen.push('homework'), leave()));
  // The press at 1250 is ignored and doesn't restart the wait, so 1700 is measured from 1000.
  for (const ms of [1000, 1250, 1700]) {
    clock.mockReturnValue(ms);
    press();
  }
  expect(seen).toEqual(['homework', 'home']);
});
