import type { Node } from './node';
import { screen } from './screen';

/** How far a finger may slip during a tap, in stage pixels. */
export const SLIP = 24;

/** Least CSS pixels that a finger must move to drag something that can also be tapped. */
const SLIP_ON_PAGE = 16;

/**
 * Returns how many stage pixels a finger must move to drag something that can also be tapped. On phones, `SLIP` would be
 * less than the slip of many taps.
 */
export const leastDrag = (): number => Math.max(SLIP, SLIP_ON_PAGE / screen.scale);

/** One finger, from its press to its release. Positions are in stage pixels. */
export class Touch {
  x = 0;
  y = 0;
  /** The node that was touched. */
  target?: Node;
  /** The node whose listeners are being called: the target or one of its ancestors. */
  currentTarget?: Node;
  stopped = false;
  /** Whether a node has already reacted visibly to the press. Its ancestors then don't. */
  answered = false;
  /** The node that has taken over the touch. */
  taker?: Node;

  constructor(readonly id: number) {}

  /** Stops the event, so that ancestors don't get it. */
  stop(): void {
    this.stopped = true;
  }

  /** Sends all further events of this finger only to this node. The others get 'out', and there will be no click. */
  take(node: Node): void {
    this.taker = node;
  }
}
