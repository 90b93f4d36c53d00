/*
 * Builds two timelines for an opened box. Both share the base in the middle and differ in the
 * content and the lid, which flies off and fades for the corn but stays leaning beside the box for
 * the lollipop.
 */
import { part } from '../../draw/animate';
import type { Timeline } from '../../types';

const X = 210;
const Y = 210;
const size = { width: 420, height: 420 };

/** The box contains only an ear of corn, which looks surprised. */
const corn: Timeline = {
  ...size,
  ms: 1500,
  parts: [
    part('zhbbt/corn', [
      { at: 0, x: X, y: Y + 10, scale: 0.6 },
      { at: 280, y: 112, scale: 1, ease: 'backOut' },
      { at: 520, rotation: -8, ease: 'sineOut' },
      { at: 760, rotation: 8, ease: 'sineOut' },
      { at: 1000, rotation: 0, ease: 'sineOut' },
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
 * One swing every 160 ms from 780 on. The final 0 falls on 1420, so the lollipop is upright before
 * the end at 1500.
 */
const wave = [-16, 16, -16, 16, 0];
/** The box contains the lollipop, which waves. */
const here: Timeline = {
  ...size,
  ms: 1500,
  parts: [
    part('boxes/lollipop', [
      { at: 0, x: X, y: Y + 10, scale: 0.7, alpha: 0 },
      { at: 300, alpha: 1 },
      { at: 620, y: 90, scale: 1, ease: 'backOut' },
      ...wave.map((rotation, i) => ({ at: 780 + i * 160, rotation, ease: 'sineOut' as const })),
    ]),
    part('boxes/base', [{ at: 0, x: X, y: Y }]),
    part('boxes/lid', [
      { at: 0, x: X, y: Y },
      { at: 200, x: X, y: Y },
      { at: 440, x: X + 92, y: 150, rotation: 38, ease: 'cubicOut' },
    ]),
  ],
};

/**
 * In `here`, the lid's second key repeats its first position, so the lid rests until 200 ms
 * instead of moving from the start.
 */
export default { corn, here };
