import { animate, arc, finishTweens, isCalm, land, stopTweens, timers, to, tween, type Node } from '../../engine';
import { tokens } from '../../art/tokens';

const { motion } = tokens;
/** Short enough that a quick finger meets what it aims at. */
const WAY = 36;

export { isCalm };

/** A panel or dialog that opens falls into its place. One that holds to its parent's middle does so by `centerY`. */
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

/** Grows about its anchor with a tiny overshoot, after `wait` milliseconds. */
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

/** Shrinks about its anchor and fades, then it ends: nothing that was seen is gone from one frame to the next. */
export function popOut(node: Node): void {
  stopTweens(node);
  node.mouseEnabled = false;
  const { scale } = node;
  tween(node, isCalm() ? { alpha: 0 } : { alpha: 0, scale: scale * 0.3 }, 160, 'cubicIn', () => node.destroy());
}

/** Three small shakes to the sides: "not this one", without scolding. With less motion the node fades for a moment. */
export function shake(node: Node, far = 10): void {
  finishTweens(node);
  if (isCalm()) {
    const { alpha } = node;
    return void animate(node, to(node, { alpha: alpha * 0.3 }, 120), to(node, { alpha }, 240));
  }
  const { x } = node;
  animate(node, ...[-far, far, -far, far, -far / 2, 0].map((way) => to(node, { x: x + way }, 60, 'sineOut')));
}

/** A right answer jumps and lands softly. */
export function jump(node: Node): void {
  if (!isCalm()) arc(node, 26, 250, () => land(node));
}
