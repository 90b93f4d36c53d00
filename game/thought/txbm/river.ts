import { Box, Image, timers } from '../../../engine';
import { isCalm } from '../../ui';

const TILE = 480;
/** As wide as the widest stage. */
const MOST = 2400;

/** Waves before the hull. How fast they pass tells how fast the boat is. */
export class Waves extends Box {
  /** Pixels a second. */
  speed = 40;
  private way = 0;

  constructor() {
    super();
    this.set({ name: 'waves', mouseEnabled: false });
    for (let x = -TILE; x < MOST; x += TILE) this.add(new Image().set({ skin: 'txbm/wave', x }));
    if (!isCalm()) timers.frame(this, this.run);
  }

  private run(passed: number): void {
    this.way = (this.way + (this.speed * passed) / 1000) % TILE;
    this.x = this.way;
  }
}
