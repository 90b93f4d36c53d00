import { animate, arc, finishTweens, isCalm, land, stopTweens, timers, to, tween, type Node } from '../../engine';
import { tokens } from '../../art/tokens';

const { motion } = tokens;
/** Pixels that a panel falls. There are only a few, so that a quick finger still hits its target. */
const WAY = 36;

export { isCalm };

/** Lets a panel or dialog fall into its place when it opens. Use `centerY` for one that is centred in its parent. */
export function dropIn(node: Node, place: 'y' | 'centerY' = 'y'): void {
  finishTweens(node);
  if (isCalm()) return fadeIn(node);
  const end = node[place] ?? 0;
  node[place] = end - WAY;
  tween(node, { [place]: end }, motion.panelIn, 'backOut');
}

export function fadeIn(node: Node, ms = 200): void {
  node.alpha = 0;
  tween(node, { alpha: 1 }, ms);
}

/** Lets a node grow about its anchor after `wait` milliseconds. At first it becomes slightly too large. */
export function popIn(node: Node, wait = 0): void {
  finishTweens(node);
  const { scale } = node;
  node.alpha = 0;
  timers.once(wait, node, () => {
    fadeIn(node, 120);
    if (isCalm()) return;
    node.scale = scale * 0.3;
    tween(node, { scale }, motion.star, 'backOut');
  });
}

/** Shrinks the node about its anchor, fades it out and destroys it, so that nothing vanishes between two frames. */
export function popOut(node: Node): void {
  stopTweens(node);
  node.mouseEnabled = false;
  const { scale } = node;
  tween(node, isCalm() ? { alpha: 0 } : { alpha: 0, scale: scale * 0.3 }, 160, 'cubicIn', () => node.destroy());
}

/**
 * Shakes a node from side to side. This says "not this one" without scolding. If the pupil wants less motion, the node
 * fades for a moment.
 */
export function shake(node: Node, far = 10): void {
  finishTweens(node);
  if (isCalm()) {
    const { alpha } = node;
    return void animate(node, to(node, { alpha: alpha * 0.3 }, 120), to(node, { alpha }, 240));
  }
  const { x } = node;
  animate(node, ...[-far, far, -far, far, -far / 2, 0].map((way) => to(node, { x: x + way }, 60, 'sineOut')));
}

/** Lets a right answer jump and land softly. */
export function jump(node: Node): void {
  if (!isCalm()) arc(node, 26, 250, () => land(node));
}
