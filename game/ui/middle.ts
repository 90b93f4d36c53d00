import { Box, type Node } from '../../engine';

export interface Free {
  /** What stays free around the middle. */
  top?: number;
  bottom?: number;
  side?: number;
  /** How much larger than designed it may become. */
  most?: number;
}

/** Puts a node of a fixed size into the middle of its parent's free space, as large as that allows. */
export function fitMiddle(node: Node, room: { width: number; height: number }, free: Free = {}): void {
  const { top = 0, bottom = 0, side = 40, most = 1 } = free;
  const width = room.width - 2 * side;
  const height = room.height - top - bottom;
  const scale = Math.min(most, width / node.width, height / node.height);
  node.set({ scale, x: (room.width - node.width * scale) / 2, y: top + (height - node.height * scale) / 2 });
}

/**
 * The middle of a screen: its content is placed once, for a fixed size, and then is as large as the free space allows on
 * any screen.
 */
export class Middle extends Box {
  private home?: Node;

  constructor(
    width: number,
    height: number,
    private readonly free: Free = {},
  ) {
    super();
    this.set({ name: 'middle', width, height, mouseThrough: true });
    this.on('added', this, () => {
      this.home = this.parent!.on('resize', this, this.fit);
      this.fit();
    });
    this.on('removed', this, () => this.home?.off('resize', this));
  }

  fit(): void {
    if (this.parent) fitMiddle(this, this.parent, this.free);
  }
}
