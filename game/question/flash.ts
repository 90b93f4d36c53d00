import { timers } from '../../engine';

/** Share of its time, and at most so many milliseconds, in which a flashed number is already gone. */
const DARK = { share: 1 / 6, most: 80 };

/**
 * Times a number that has just been shown: it goes shortly before the next one comes, so that two equal ones are seen as
 * two. The darkness is part of the `ms`, which keeps the rhythm. `next` may be left out where somebody else goes on.
 */
export function flash<O extends object>(owner: O, ms: number, hide: (this: O) => void, next?: (this: O) => void): void {
  timers.once(ms - Math.min(DARK.most, ms * DARK.share), owner, hide);
  if (next) timers.once(ms, owner, next);
}
