import { Box, Clip, Image, nth, stage, timers } from '../../../../engine';
import { crawl, startTunnel, type Tunnel } from '../tunnel';

const LAND = 2400;
/** Height of the tunnel's centre. */
const DEPTH = 575;
const FRAME = 1000 / 60;
/** Start position at which the pangolin's tail is visible. */
const LEFT = 80;

/** The pangolin in its tunnel below the meadow. It fills the stage. */
export class TunnelView extends Box {
  readonly pangolin = new Clip();
  private readonly tunnel: Tunnel;
  private readonly lands = [1, 2].map((half) => new Image().set({ skin: nth('bg/virus-earth', half) }));
  private readonly pieces = new Box();

  /**
   * The pangolin crawls `step` pixels per sixtieth of a second up to `end`. There it stops if `rests` is true,
   * otherwise the landscape moves instead.
   */
  constructor(
    public step: number,
    public end = 950,
    private readonly rests = false,
  ) {
    super();
    this.tunnel = startTunnel(LAND, Math.max(0, (stage.width - 1920) / 2));
    this.pangolin.set({ name: 'pangolin', skin: 'virus/pangolin', frames: 4, interval: 135, mouseEnabled: false });
    this.pangolin.set({ anchorX: 0.5, anchorY: 0.5, y: DEPTH + 8, scale: 0.9 });
    this.pieces.x = LEFT;
    this.add(...this.lands, this.pieces, this.pangolin);
    this.mouseEnabled = false;
    this.show();
    stage.on('resize', this, this.show);
    timers.loop(FRAME, this, this.run);
  }

  /** The pangolin's position. */
  get at(): number {
    return this.tunnel.pangolin;
  }

  private run(): void {
    const { pangolin } = this;
    if (this.rests && this.at >= this.end) this.step = 0;
    const { step } = this;
    const isMoving = step > 0;
    if (pangolin.playing !== isMoving) {
      if (isMoving) pangolin.play();
      else pangolin.stop();
    }
    if (!isMoving) return;
    crawl(this.tunnel, step, this.end);
    this.show();
  }

  private show(): void {
    const { tunnel, lands, pieces, pangolin } = this;
    lands.forEach((land, i) => (land.x = tunnel.lands[i]! + (stage.width - LAND) / 2));
    while (pieces.children.length < tunnel.pieces.length) pieces.add(this.piece(pieces.children.length));
    tunnel.pieces.forEach((x, i) => (pieces.children[i]!.x = x));
    pangolin.x = tunnel.pangolin + LEFT;
  }

  /** The first two pieces are vertical, because the way leads down from the meadow. */
  private piece(index: number): Image {
    const isShaft = index < 2;
    const y = isShaft ? DEPTH - 60 - index * 92 : DEPTH;
    return new Image().set({ skin: 'virus/tunnel', anchorX: 0.5, anchorY: 0.5, y, rotation: isShaft ? 90 : 0 });
  }
}
