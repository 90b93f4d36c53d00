/*
 * Combines a burst with a star that spins in from -120 degrees, overshoots to 2.1, settles at 2
 * and has faded out at 900 ms.
 */
import { burst, part } from '../../draw/animate';
import type { Timeline } from '../../types';

/** The lanterns turn into a star. */
const right: Timeline = {
  width: 420,
  height: 420,
  ms: 900,
  parts: [
    ...burst(210, 210, { count: 12, reach: 170 }),
    part('sum24/star-on', [
      { at: 0, scale: 0.3, rotation: -120, alpha: 1 },
      { at: 420, scale: 2.1, rotation: 0, ease: 'backOut' },
      { at: 760, scale: 2 },
      { at: 900, scale: 1.2, alpha: 0 },
    ]),
  ],
};

export default { sum24_right: right };
