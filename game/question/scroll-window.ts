import { animate, Box, call, Drawing, stopTweens, type Node, type Step } from '../../engine';
import type { Room } from './layout';

/** Direction of a movement. -1 is to the left or up. */
export type Way = readonly [axis: 'x' | 'y', sign: 1 | -1];

/** A window in which a long question moves. Everything outside is hidden. */
export class ScrollWindow extends Box {
  /** The latest passage, and the share of it that is over. */
  private latest?: { child: Node; way: Way; done: () => void; share: number };

  constructor() {
    super();
    this.mouseEnabled = false;
  }

  /** Takes the place of the room. Children are positioned relative to it. */
  frame({ x, y, width, height }: Room): void {
    this.set({ x, y, width, height });
    this.mask = new Drawing().rect(0, 0, width, height, { fill: '#ffffff' });
  }

  /** The window's area in the coordinates of its children. */
  get inside(): Room {
    return { x: 0, y: 0, width: this.width, height: this.height };
  }

  /**
   * Moves a child through the window, from one edge to the other. Each point of the child needs `time` ms to cross the
   * window, so a child as long as the window needs twice that. Returns the milliseconds of the whole passage. They stay
   * the same if sizes change on the way.
   */
  pass(child: Node, time: number, way: Way, done = () => {}): number {
    return this.move(child, time, way, done, 0);
  }

  /** Lets the rest of the passage continue at another speed. Returns the remaining milliseconds. */
  changeTime(time: number): number {
    const { child, way, done, share } = this.latest!;
    return this.move(child, time, way, done, share);
  }

  private move(child: Node, time: number, way: Way, done: () => void, from: number): number {
    const [axis, sign] = way;
    const latest = (this.latest = { child, way, done, share: from });
    const sizes = (): [size: number, length: number] =>
      axis === 'x' ? [this.width, child.width * child.scaleX] : [this.height, child.height * child.scaleY];
    const [size, length] = sizes();
    const duration = time * (1 + length / size);
    const step: Step = {
      ms: duration * (1 - from),
      show(now) {
        const [size, length] = sizes();
        latest.share = from + now / duration;
        const gone = latest.share * (size + length);
        child[axis] = sign < 0 ? size - gone : gone - length;
      },
      drop() {},
    };
    stopTweens(child);
    animate(child, step, call(done));
    return step.ms;
  }
}
