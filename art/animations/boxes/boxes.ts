/*
 * Builds three timelines for a box with a lid, each a list of parts with their own keyframes. They
 * share the area, the base with its single key and the lid's starting place, and differ in what
 * rises out of the box and where the lid goes. In hide the lid comes back, while in found and jack
 * it flies off and has faded out at 700 and 560 ms.
 */
import { burst, part } from '../../draw/animate';
import type { Timeline } from '../../types';

const size = { width: 420, height: 420 };
/**
 * Half of the width of 420. The lid's sideways targets are offsets from it, such as X + 92 = 302
 * in hide and X - 120 = 90 in jack.
 */
const X = 210;
/**
 * Resting height of the base and the lid. Offsets such as Y + 10 follow a change here, but the
 * peaks are plain numbers (96, 110, 150) and stay where they are.
 */
const Y = 210;

/** The lid opens, the lollipop appears and waves, and the box closes again. */
const hide: Timeline = {
  ...size,
  ms: 1700,
  parts: [
    part('boxes/lollipop', [
      { at: 0, x: X, y: Y + 10, scale: 0.7, alpha: 0 },
      { at: 180, alpha: 1 },
      { at: 520, y: 96, scale: 1, ease: 'backOut' },
      { at: 700, rotation: -14, ease: 'sineOut' },
      { at: 860, rotation: 14, ease: 'sineOut' },
      { at: 1020, rotation: 0, ease: 'sineOut' },
      { at: 1340, y: Y + 10, scale: 0.7, alpha: 1, ease: 'cubicIn' },
      { at: 1360, alpha: 0 },
    ]),
    part('boxes/base', [{ at: 0, x: X, y: Y }]),
    part('boxes/lid', [
      { at: 0, x: X, y: Y },
      { at: 220, x: X + 92, y: 150, rotation: 38, ease: 'cubicOut' },
      { at: 1260, x: X + 92, y: 150, rotation: 38 },
      { at: 1480, x: X, y: Y - 10, rotation: 0, ease: 'cubicIn' },
      { at: 1560, y: Y + 4, ease: 'quadOut' },
      { at: 1640, y: Y, ease: 'quadOut' },
    ]),
  ],
};

/** The pupil has found the lollipop. */
const found: Timeline = {
  ...size,
  ms: 1000,
  parts: [
    ...burst(X, 150, { count: 12, reach: 150, from: 120, ms: 850 }),
    part('boxes/lollipop', [
      { at: 0, x: X, y: Y, scale: 0.7 },
      { at: 420, y: 110, scale: 1.25, ease: 'backOut' },
      { at: 640, rotation: -10, ease: 'sineOut' },
      { at: 850, rotation: 10, ease: 'sineOut' },
      { at: 1000, rotation: 0 },
    ]),
    part('boxes/base', [{ at: 0, x: X, y: Y }]),
    part('boxes/lid', [
      { at: 0, x: X, y: Y },
      { at: 450, x: X + 130, y: 40, rotation: 130, alpha: 1, ease: 'cubicOut' },
      { at: 700, y: 90, rotation: 190, alpha: 0 },
    ]),
  ],
};

/** A wrong box contains a jack-in-the-box. */
const jack: Timeline = {
  ...size,
  ms: 1250,
  parts: [
    part('boxes/jack', [
      { at: 0, x: X, y: Y + 20, scaleX: 0.9, scaleY: 0.6 },
      { at: 260, y: 96, scaleY: 1.14, scaleX: 1, ease: 'backOut' },
      { at: 420, scaleY: 1, rotation: -9, ease: 'sineOut', picture: 'boxes/jack-tongue' },
      { at: 640, rotation: 9, ease: 'sineOut' },
      { at: 860, rotation: -6, ease: 'sineOut' },
      { at: 1050, rotation: 0, ease: 'sineOut' },
      { at: 1250, rotation: 0 },
    ]),
    part('boxes/base', [{ at: 0, x: X, y: Y }]),
    part('boxes/lid', [
      { at: 0, x: X, y: Y },
      { at: 300, x: X - 120, y: 60, rotation: -120, alpha: 1, ease: 'cubicOut' },
      { at: 560, y: 120, rotation: -170, alpha: 0 },
    ]),
  ],
};

/**
 * In hide the lollipop is invisible at 1360 ms, before the lid arrives above the box at 1480. Keep
 * that order when changing the times, or the lid closes over a visible lollipop.
 */
export default { hide, found, jack };
