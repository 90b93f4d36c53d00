import { clock, type Point } from '../../engine';
import { LOOK } from '../../protocol/browser/sight';

/** Largest distance between the two taps, in stage pixels. */
const APART = 60;

/**
 * Recognises the second tap of a double tap, because small children often tap twice. Otherwise it would deselect what
 * the first tap has chosen. All things of a screen share one `DoubleTap`, so quick taps on different things count.
 */
export class DoubleTap {
  private last?: { on: unknown; at: number; place?: Point };

  /** `ms` is the longest time between the two taps. */
  constructor(private readonly ms = LOOK) {}

  /**
   * Notes a tap on a thing. Returns whether it only repeats the last tap that counted. Where things swim away after a
   * tap, `place` prevents that the second tap hits another one.
   */
  repeats(on: unknown, place?: Point): boolean {
    const { last } = this;
    const at = clock.now();
    if (last && at - last.at < this.ms) {
      const isNear = place && last.place && Math.hypot(place.x - last.place.x, place.y - last.place.y) < APART;
      if (last.on === on || isNear) return true;
    }
    this.last = { on, at, place: place && { x: place.x, y: place.y } };
    return false;
  }
}
