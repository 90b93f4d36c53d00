import type { Texture } from 'pixi.js';
import { cut, Image } from './image';
import { withProps } from './props';
import { timers } from './timers';

class ClipProps {
  frames = 1;
  /** The visible frame, counted from 0. */
  index = 0;
  /** Duration of a frame in milliseconds. */
  interval = 50;
}

/** An animated picture whose frames are stacked vertically in one file, for example a counter or a flame. */
export class Clip extends withProps(Image, ClipProps) {
  #runs = false;

  get playing(): boolean {
    return this.#runs;
  }

  /** Plays in a loop from the current frame. */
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
