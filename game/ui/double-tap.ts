import { clock, type Point } from '../../engine';

/** Longest time between the two taps of a double tap, in milliseconds. */
const DOUBLE = 350;
/** Largest distance between the two taps, in stage pixels. */
const APART = 60;

/**
 * Recognises the second tap of a double tap, because small children often tap twice. Otherwise it would deselect what
 * the first tap has chosen. All things of a screen share one `DoubleTap`, so quick taps on different things count.
 */
export class DoubleTap {
  private last?: { on: unknown; at: number; place?: Point };

  constructor(private readonly ms = DOUBLE) {}

  /**
   * Notes a tap on a thing. Returns whether it only repeats the last tap. Where things swim away after a tap, `place`
   * prevents that the second tap hits another one.
   */
  repeats(on: unknown, place?: Point): boolean {
    const { last } = this;
    const at = clock.now();
    this.last = { on, at, place: place && { x: place.x, y: place.y } };
    if (!last || at - last.at >= this.ms) return false;
    const isNear = place && last.place && Math.hypot(place.x - last.place.x, place.y - last.place.y) < APART;
    return last.on === on || !!isNear;
  }
}
