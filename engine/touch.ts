import type { Node } from './node';

/** Distance in stage pixels that a finger may slip while it taps. */
export const SLIP = 24;

/** One finger, from its press to its release. Places are in stage pixels. */
export class Touch {
  x = 0;
  y = 0;
  /** The node that was touched. */
  target?: Node;
  /** The node whose listeners are being called: the target or one above it. */
  currentTarget?: Node;
  stopped = false;
  /** A node has answered the press by its looks; those above it stay still. */
  answered = false;
  /** Who took the touch over. */
  taker?: Node;

  constructor(readonly id: number) {}

  /** Keeps the event from the nodes above. */
  stop(): void {
    this.stopped = true;
  }

  /** From now on only this node hears of the finger; for the others it went out, and there will be no click. */
  take(node: Node): void {
    this.taker = node;
  }
}
