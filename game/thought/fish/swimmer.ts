import { Box, Image } from '../../../engine';
import type { Fish } from './rules';

/** How far a fish swims out before it comes in again on the other side. */
export const OUT = 130;

/** A fish in its lane; its place is its middle. */
export class Swimmer extends Box {
  /** Pixels since it came in. */
  way = 0;
  isHooked = false;

  constructor(
    readonly fish: Fish,
    readonly lane: number,
  ) {
    super();
    const [body, shape] = [new Image(), new Image()];
    const { color, shape: sign } = fish;
    const tone = color === 'white' || color === 'yellow' ? 'ink' : 'white';
    const flip = this.isBackwards ? -1 : 1;
    body.set({ skin: `fish/${color}`, anchorX: 0.5, anchorY: 0.5, x: 107, y: 80, scaleX: flip });
    this.add(body);
    if (sign)
      this.add(shape.set({ skin: `fish/${sign}-${tone}`, anchorX: 0.5, anchorY: 0.5, x: 107 - flip * 14, y: 82 }));
    this.set({ width: 214, height: 160, anchorX: 0.5, anchorY: 0.5, scale: 0.84 });
  }

  /** Every second lane flows to the left. */
  get isBackwards(): boolean {
    return this.lane % 2 === 1;
  }
}
