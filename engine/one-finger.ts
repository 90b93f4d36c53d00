import type { Node } from './node';
import type { Touch } from './touch';

export interface FingerSteps {
  /** `false` ignores this finger, and another one may follow. */
  press(touch: Touch): boolean | void;
  move(touch: Touch): void;
  release?(touch: Touch): void;
}

/**
 * Follows one finger from its press on the node to its release, wherever it moves. Other fingers are ignored meanwhile,
 * for example a resting thumb.
 */
export function oneFinger(node: Node, { press, move, release }: FingerSteps): void {
  let finger: Touch | undefined;
  node.on('press', node, (touch: Touch) => {
    if (!finger && press(touch) !== false) finger = touch;
  });
  node.on('move', node, (touch: Touch) => {
    if (touch === finger) move(touch);
  });
  node.on('release', node, (touch: Touch) => {
    if (touch !== finger) return;
    finger = undefined;
    release?.(touch);
  });
}
