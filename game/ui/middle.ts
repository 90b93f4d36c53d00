import { Box, type Node } from '../../engine';

export interface Free {
  /** Pixels that stay free around the node. */
  top?: number;
  bottom?: number;
  side?: number;
  /** Greatest scale of the node. */
  most?: number;
}

/** Centres a node of a fixed size in its parent's free space, as large as possible. */
export function fitMiddle(node: Node, room: { width: number; height: number }, free: Free = {}): void {
  const { top = 0, bottom = 0, side = 40, most = 1 } = free;
  const width = room.width - 2 * side;
  const height = room.height - top - bottom;
  const scale = Math.min(most, width / node.width, height / node.height);
  node.set({ scale, x: (room.width - node.width * scale) / 2, y: top + (height - node.height * scale) / 2 });
}

/**
 * The middle of a screen. Its content is arranged once, for a fixed size, and then scaled to the free space of any
 * screen.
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
