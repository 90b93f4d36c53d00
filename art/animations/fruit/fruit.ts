/*
 * Builds one splash timeline per colour.
 */
import { part } from '../../draw/animate';
import type { Timeline } from '../../types';

/**
 * Each colour needs a picture named after it. The literal types let the compiler check those
 * addresses.
 */
const colors = ['red', 'orange', 'green', 'purple'] as const;
type Color = (typeof colors)[number];

/** A fruit bursts, and its juice splashes and disappears. */
const explode = (color: Color): Timeline => ({
  width: 240,
  height: 240,
  ms: 420,
  parts: [
    part(`fruit/splash-${color}`, [
      { at: 0, scale: 0.3, alpha: 1 },
      { at: 160, scale: 1, ease: 'cubicOut' },
      { at: 240, alpha: 0.9 },
      { at: 420, scale: 1.15, alpha: 0 },
    ]),
  ],
});

/**
 * Adds the prefix to the names, so red becomes explode-red.
 */
export default Object.fromEntries(colors.map((color) => [`explode-${color}`, explode(color)]));
