import { Graphics } from 'pixi.js';
import type { Picture } from '../art/addresses';
import { tokens } from '../art/tokens';
import { Image } from './image';
import { Node, type Axis } from './node';
import { withProps } from './props';
import { roundRect } from './round-rect';

class ProgressBarProps {
  /** Progress from 0 to 1. */
  value = 0;
  /** Picture of the empty bar. */
  skin: Picture | '' = '';
  /** Picture of the filled part. */
  barSkin: Picture | '' = '';
  sizeGrid = '';
  color: string = tokens.color.rightBright;
  bgColor: string = tokens.color.white;
  lineColor: string = tokens.color.paperEdge;
}

/** A bar that fills from the left. It consists of two pictures or, without them, of a rounded bar in two colours. */
export class ProgressBar extends withProps(Node, ProgressBarProps) {
  readonly #pill = this.addPart(new Graphics());
  readonly #track = new Image();
  readonly #bar = new Image();

  constructor() {
    super();
    this.addPart(this.#track.pixi);
    this.addPart(this.#bar.pixi);
  }

  protected override naturalSize(axis: Axis): number {
    return (axis === 'x' ? this.#track.width : this.#track.height) || (axis === 'x' ? 320 : 28);
  }

  protected override drawContent(): void {
    const { width, height, skin, barSkin, sizeGrid } = this;
    const pill = this.#pill;
    const length = width * Math.min(1, Math.max(0, this.value || 0));
    this.#track.set({ skin, sizeGrid, width, height });
    this.#bar.set({ skin: barSkin, sizeGrid, width: length, height });
    this.#bar.visible = length > 0;
    pill.clear();
    if (!skin) {
      const line = tokens.stroke.line;
      roundRect(pill, 0, 0, width, height, height / 2).fill(this.lineColor);
      roundRect(pill, line, line, width - 2 * line, height - 2 * line, height / 2 - line).fill(this.bgColor);
    }
    // Keeps a short bar round at both ends.
    const inset = skin ? 0 : tokens.stroke.line;
    const high = height - 2 * inset;
    const long = Math.max(high, length - 2 * inset);
    if (!barSkin && length) roundRect(pill, inset, inset, long, high, high / 2).fill(this.color);
  }

  protected override freeContent(): void {
    this.#track.destroy();
    this.#bar.destroy();
  }
}
