import { Sprite, type Texture } from 'pixi.js';

/**
 * Draws a texture into a box of any size. Unlike a plain sprite, its size doesn't change its scale, so it can have
 * children.
 */
export class Quad extends Sprite {
  readonly #box = { minX: 0, minY: 0, maxX: 0, maxY: 0 };

  constructor(texture?: Texture) {
    super(texture);
    this.allowChildren = true;
  }

  place(x: number, y: number, width: number, height: number): void {
    this.#box.minX = x;
    this.#box.minY = y;
    this.#box.maxX = x + width;
    this.#box.maxY = y + height;
    this.onViewUpdate();
  }

  override get visualBounds() {
    return this.#box;
  }

  protected override updateBounds(): void {
    Object.assign(this._bounds, this.#box);
  }
}
