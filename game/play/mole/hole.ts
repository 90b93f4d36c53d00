import { Box, Drawing, Image, stopTweens, timers, tween, type Picture } from '../../../engine';

const SIZE = { width: 300, height: 300 };
/** Dark inside of the hole. The figure is hidden below its front edge. */
const INSIDE = { x: 150, y: 242, rx: 122, ry: 35 };
const UP = 282;
const DOWN = UP + 280;

/** A hole in the meadow from which a figure of the picture group `mole` comes up. The whole area can be tapped. */
export class Hole extends Box {
  readonly figure = new Image();
  private readonly shaft = new Box();

  constructor() {
    super();
    const soil = new Image();
    const seen = new Drawing();
    const { x, y, rx, ry } = INSIDE;
    const front = Array.from({ length: 25 }, (_, i) => (i * Math.PI) / 24).flatMap((angle) => [
      x + rx * Math.cos(angle),
      y + ry * Math.sin(angle),
    ]);
    seen.poly([0, y, -60, y, -60, -200, 360, -200, 360, y, ...front], { fill: '#fff' });
    this.figure.set({ anchorX: 0.5, anchorY: 1, x, y: DOWN, visible: false });
    this.shaft.set({ ...SIZE, mouseEnabled: false });
    this.shaft.add(this.figure);
    this.shaft.mask = seen;
    this.add(soil.set({ skin: 'mole/hole', y: SIZE.height - 108, mouseEnabled: false }), this.shaft);
    this.set({ ...SIZE, mouseEnabled: true });
  }

  get isEmpty(): boolean {
    return !this.figure.visible;
  }

  rise(skin: Picture, ms = 200): void {
    const { figure } = this;
    stopTweens(figure);
    if (this.isEmpty) figure.y = DOWN;
    figure.set({ skin, visible: true });
    tween(figure, { y: UP }, ms, 'backOut');
  }

  sink(ms = 200): void {
    const { figure } = this;
    stopTweens(figure);
    tween(figure, { y: DOWN }, ms, 'cubicIn', () => (figure.visible = false));
  }
}

/** Milliseconds between two moles that look out at the end of a round. */
const NEXT = 50;

/** Lets a mole look out of each hole when a round is over, so that the end's photo shows somebody. */
export function lookOut(holes: readonly Hole[], skins: readonly Picture[]): void {
  holes.forEach((hole, i) => {
    // A mole that is still up may be about to go down.
    stopTweens(hole);
    timers.once(i * NEXT, hole, hole.rise, skins[i % skins.length]!);
  });
}
