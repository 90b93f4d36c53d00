/*
 * Builds a countdown and a loading animation. In both, the beads share one pattern of keys, and
 * each bead starts it later than the one before.
 */
import { part } from '../../draw/animate';
import type { Timeline } from '../../types';

/** Three beads drop down a rod, in time with the countdown's sound. The last one is gold. */
const beats = [0, 1000, 2000] as const;
/**
 * A bead's times count from its beat: it has dropped out of view at 1000 ms, just when the next
 * one starts. The last starts at 2000 and is hidden at 3001, within the 3500 ms.
 */
const countdown: Timeline = {
  width: 340,
  height: 700,
  ms: 3500,
  parts: [
    part('common/rod-count', [{ at: 0, scaleY: 700 / 48 }]),
    ...(['common/count-3', 'common/count-2', 'common/count-1'] as const).map((picture, i) =>
      part(
        picture,
        [
          { at: 0, y: -60, alpha: 0 },
          { at: 40, alpha: 1 },
          { at: 300, y: 350, ease: 'backOut' },
          { at: 820, y: 350 },
          { at: 1000, y: 800, ease: 'cubicIn' },
          { at: 1001, alpha: 0, ease: 'step' },
        ],
        beats[i],
      ),
    ),
  ],
};

/** A string that fills with beads again and again. */
const [count, pitch] = [5, 62];
/**
 * Bead `i` starts 260 ms later than the one before, and its fade comes 260 ms earlier. The two
 * cancel out, so all beads vanish together at 2000 ms, when a new run can start.
 */
const loading: Timeline = {
  width: pitch * count + 20,
  height: 60,
  ms: 2000,
  parts: [
    part('common/rod-steps-paper', [{ at: 0, scaleX: (pitch * count + 10) / 48 }]),
    ...Array.from({ length: count }, (_, i) => part('common/step-open-paper', [{ at: 0, x: 41 + i * pitch }])),
    ...Array.from({ length: count }, (_, i) =>
      part(
        'common/step-right',
        [
          { at: 0, x: 41 + i * pitch, y: 4, alpha: 0 },
          { at: 160, y: 30, alpha: 1, ease: 'backOut' },
          { at: 1750 - i * 260, alpha: 1 },
          { at: 1900 - i * 260, alpha: 0 },
        ],
        100 + i * 260,
      ),
    ),
  ],
};

export default { countdown, loading };
