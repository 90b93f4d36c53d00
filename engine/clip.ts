import type { Texture } from 'pixi.js';
import { cut, Image } from './image';
import { withProps } from './props';
import { timers } from './timers';

class ClipProps {
  frames = 1;
  /** The frame that is shown, from 0. */
  index = 0;
  /** Milliseconds for each frame. */
  interval = 50;
}

/** A picture whose frames lie below each other: a counter, a flame, a set of faces. */
export class Clip extends withProps(Image, ClipProps) {
  #runs = false;

  get playing(): boolean {
    return this.#runs;
  }

  /** Goes on from the frame that is shown, in a circle. */
  play(): void {
    this.#runs = true;
    timers.once(this.interval, this, this.#step);
  }

  stop(): void {
    this.#runs = false;
    timers.clear(this, this.#step);
  }

  protected override texturePart(texture: Texture): Texture {
    const height = texture.orig.height / this.frames;
    return cut(texture, 0, (this.index % this.frames) * height, texture.orig.width, height);
  }

  #step(): void {
    this.index = (this.index + 1) % this.frames;
    timers.once(this.interval, this, this.#step);
  }
}
