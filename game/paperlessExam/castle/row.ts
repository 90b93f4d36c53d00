import { Image, timers } from '../../../engine';

/** Speed of the arrow in px per second, and how far it moves from its place. */
const SPEED = 25;
const FAR = 10;

/** The arrow that bobs above whatever was touched. */
export class Row extends Image {
  private offset = 0;
  private way = 1;

  constructor() {
    super();
    this.set({ name: 'row', skin: 'castle/arrow', anchorX: 0.5, anchorY: 1, scale: 0.7, mouseEnabled: false });
    timers.frame(this, this.startRowAnimation);
  }

  private startRowAnimation(passed: number): void {
    if (!this.parent || !this.visible) return;
    const next = this.offset + (this.way * SPEED * passed) / 1000;
    const offset = Math.max(-FAR, Math.min(FAR, next));
    if (offset !== next) this.way = -this.way;
    this.y += offset - this.offset;
    this.offset = offset;
  }

  /** Points the arrow at a place of its parent. */
  pointAt(x: number, y: number): void {
    this.set({ x, y: y + this.offset });
  }
}
