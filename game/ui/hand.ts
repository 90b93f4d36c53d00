import { Animation, Button, stage, type Node } from '../../engine';
import { isCalm } from './motion';

/** Position of the finger tip in the animation. */
const TIP = { x: 32, y: 44 };

/** Height of the hand below its finger tip. */
const HEIGHT = 110;

/** Pixels of the hand that may be outside the stage, as if it reached in. */
const BEYOND = 30;

/**
 * Pixels between the finger and its target, so that the target stays visible. Below text, the finger is at the text's
 * middle.
 */
const ASIDE = 47;

/** A place on the stage at which a hand points. */
export interface Spot {
  x: number;
  y: number;
  /** True if there is no room below, so that the hand comes from above. */
  isAbove?: boolean;
}

/**
 * Returns the place right below a button's text, or one above the button. The hand then covers neither this text nor
 * others nearby.
 */
export function spotByWords(target: Node): Spot | undefined {
  if (!(target instanceof Button) || target.label === '') return undefined;
  const below = target.toStage(target.width / 2, target.labelEnd);
  if (below.y <= stage.height - HEIGHT + BEYOND) return { x: below.x - ASIDE, y: below.y };
  const { x, y } = target.toStage(target.width / 2, target.height * 0.08);
  return { x: x + ASIDE, y, isAbove: true };
}

/** Returns the place to point at. Wide nodes carry text, so the hand points at their edge and doesn't cover it. */
export function spotOn(target: Node, share = 0.5): Spot {
  const { width, height } = target;
  if (width <= 1.5 * height) return spotByWords(target) ?? target.toStage(width * share, height * share);
  // At the side, because there may be more text below or above.
  const at = (y: number) => target.toStage(width * 0.75, height * y);
  const lowest = stage.height - HEIGHT;
  if (at(0.7).y > lowest) return { ...at(0.08), isAbove: true };
  const { x, y } = at(0.94);
  return { x, y: Math.min(y, lowest) };
}

/** A hand that taps where the pupil should tap. */
export class Hand extends Animation {
  constructor() {
    super();
    this.set({ source: 'common/hint', name: 'hand', visible: false, mouseEnabled: false, zOrder: 50 });
  }

  /** Points at a place, which is given in the parent's coordinates. */
  pointAt(x: number, y: number, isAbove = false): void {
    const reach = isAbove ? -this.scale : this.scale;
    this.set({ x: x - TIP.x * reach, y: y - TIP.y * reach, rotation: isAbove ? 180 : 0, visible: true });
    if (!this.playing && !isCalm()) this.play(0, true);
  }
}
