import { clock, stage, timers } from '../../engine';

/** Milliseconds without a tap after which the pupil has stopped, and the longest time to wait for that. */
const PAUSE = 1000;
const LONGEST = 3000;

/**
 * Calls `show` once the pupil has stopped tapping. Otherwise the next tap would hit a button that appears where the keys
 * were.
 */
export function whenStill(owner: object, show: () => void): void {
  const last = clock.now() + LONGEST;
  const check = () => {
    const left = Math.min(last, stage.touchedAt + PAUSE) - clock.now();
    if (left > 0) timers.once(left, owner, check);
    else show();
  };
  check();
}
