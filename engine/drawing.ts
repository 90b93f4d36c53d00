import { Graphics, Matrix } from 'pixi.js';
import type { Picture } from '../art/addresses';
import { loader } from './loader';
import { Node, type Axis, type Point } from './node';
import { roundRect } from './round-rect';

/** Colours are CSS colours; '' draws no fill or no outline. */
export interface Pen {
  fill?: string;
  /** Fills the shape with a part of a loaded picture, whose top left corner is at (x, y). */
  cut?: { picture: Picture; x: number; y: number; scale?: number };
  line?: string;
  lineWidth?: number;
}

const radians = Math.PI / 180;

/** Pixels drawn beyond the stage's edges. More than the width of any phone's notch. */
export const BEYOND = 300;

/** Lines and shapes in the node's own pixels. Later ones are drawn over earlier ones. */
export class Drawing extends Node {
  readonly #graphics = this.addPart(new Graphics());

  line(fromX: number, fromY: number, toX: number, toY: number, color: string, width = 1): this {
    this.#graphics.moveTo(fromX, fromY).lineTo(toX, toY);
    return this.#draw({ line: color, lineWidth: width });
  }

  rect(x: number, y: number, width: number, height: number, pen: Pen & { radius?: number }): this {
    if (pen.radius) roundRect(this.#graphics, x, y, width, height, pen.radius);
    else this.#graphics.rect(x, y, width, height);
    return this.#draw(pen);
  }

  /** Fills the whole stage or its upper part. The colour continues beyond the edges, where a phone has its notch. */
  ground(width: number, height: number, fill: string): this {
    return this.rect(-BEYOND, -BEYOND, width + 2 * BEYOND, height + BEYOND, { fill });
  }

  circle(x: number, y: number, radius: number, pen: Pen): this {
    this.#graphics.circle(x, y, radius);
    return this.#draw(pen);
  }

  /** A sector between two angles in degrees, clockwise from three o'clock. */
  pie(x: number, y: number, radius: number, from: number, to: number, pen: Pen): this {
    if (to - from >= 360) return this.circle(x, y, radius, pen);
    this.#graphics
      .moveTo(x, y)
      .arc(x, y, radius, from * radians, to * radians)
      .closePath();
    return this.#draw(pen);
  }

  /** A polygon with corners x, y, x, y, ..., or an open line through these points. */
  poly(points: readonly number[], pen: Pen & { open?: boolean }): this {
    this.#graphics.poly([...points], !pen.open);
    return this.#draw(pen);
  }

  clear(): this {
    this.#graphics.clear();
    this.contentChanged();
    return this;
  }

  override contains(point: Point): boolean {
    return this.hasOwn('x') && this.hasOwn('y') ? super.contains(point) : this.#graphics.containsPoint(point);
  }

  protected override naturalSize(axis: Axis): number {
    const { maxX, maxY } = this.#graphics.bounds;
    return Math.max(0, axis === 'x' ? maxX : maxY, super.naturalSize(axis));
  }

  protected override maskShape(): Graphics {
    return this.#graphics;
  }

  #paintAgain(): void {
    if (this.destroyed) return;
    const { context } = this.#graphics;
    context.dirty = true;
    context.emit('update', context, 16);
    this.contentChanged();
  }

  #draw({ fill, cut, line, lineWidth = 1 }: Pen): this {
    if (fill) this.#graphics.fill(fill);
    if (cut) {
      const { picture, x, y, scale = 1 } = cut;
      const matrix = new Matrix(scale, 0, 0, scale, x, y);
      const texture = loader.texture(picture);
      this.#graphics.fill({ texture, matrix, textureSpace: 'global' });
      // Paints again once the pixels have arrived, because only then the visible part of the picture is known.
      if (texture.dynamic) texture.once('update', () => this.#paintAgain());
    }
    if (line) this.#graphics.stroke({ color: line, width: lineWidth, cap: 'round', join: 'round' });
    this.contentChanged();
    return this;
  }
}
