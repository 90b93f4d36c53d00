import { Box, Drawing, Image, stage, timers, tween } from '../../engine';
import { narrowScale } from './edges';
import { isCalm } from './motion';

/** Colour of each picture's sky, and position of its sun. After a lost round there is no sun. */
const skies = {
  'bg/round-won': { fill: '#FFF3CF', sun: { x: 830, y: 420 } },
  'bg/sums-won': { fill: '#FFF3CF', sun: { x: 1200, y: 230 } },
  'bg/round-lost': { fill: '#DDF0FB', sun: undefined },
} as const;
const SIZE = { width: 2400, height: 1080 };
/** Degrees per millisecond. */
const TURN = 0.03;

/** Pictures for `waitForArt`. They load after a round has begun, because only its end shows them. */
export const roundEndArt = ['common/end', 'bg/round-won', 'bg/round-lost'] as const;
export const sumsEndArt = ['common/end', 'bg/sums-won', 'bg/round-lost'] as const;

/** Background for the end of a round: the rising sun after a win, otherwise a mild day. It takes all touches. */
export class EndGround extends Box {
  /** Visible until the picture has loaded, and wherever the picture doesn't reach. */
  private readonly sky = new Drawing();
  private readonly land = new Image();
  /** Rays that turn slowly behind the stars. Results on a card have none. */
  private readonly rays = new Image();

  constructor(private readonly picture: keyof typeof skies) {
    super();
    this.set({ name: 'endGround', left: 0, right: 0, top: 0, bottom: 0 });
    this.sky.set({ name: 'sky', left: 0, right: 0, top: 0, bottom: 0, mouseEnabled: true });
    this.land.set({ skin: picture, mouseEnabled: false });
    const turns = picture === 'bg/round-won';
    this.rays.set({ skin: 'common/rays', anchorX: 0.5, anchorY: 0.5, visible: turns, mouseEnabled: false });
    this.add(this.sky, this.land, this.rays);
    this.on('resize', this, () => this.shine(stage.width / 2, 230, narrowScale()));
    if (turns && !isCalm()) timers.frame(this, this.turn);
  }

  /** Calls the function when the ground is tapped. */
  onTap(run: () => void): void {
    this.sky.on('click', this, run);
  }

  fadeIn(ms: number): void {
    this.alpha = 0;
    tween<Box>(this, { alpha: 1 }, ms, 'linear');
  }

  /**
   * Covers the stage, with the sun as near to this place as the picture allows. If this isn't called, the sun rises in
   * the middle.
   */
  shine(x: number, y: number, scale: number): void {
    const { width, height } = stage;
    const { fill, sun } = skies[this.picture];
    this.sky.clear().ground(width, height, fill);
    const zoom = Math.max(1, height / SIZE.height, sun ? (height - y) / (SIZE.height - sun.y) : 0);
    const least = width - SIZE.width * zoom;
    const left = sun ? Math.min(0, Math.max(least, x - sun.x * zoom)) : least / 2;
    this.land.set({ scale: zoom, x: left, y: height - SIZE.height * zoom });
    if (sun) this.rays.set({ x: left + sun.x * zoom, y: this.land.y + sun.y * zoom, scale: 1.25 * scale });
  }

  private turn(passed: number): void {
    this.rays.rotation = (this.rays.rotation + passed * TURN) % 360;
  }
}
