import { Animation, Button, stage, type Node } from '../../engine';
import { isCalm } from './motion';

/** Where the finger's tip lies in the animation. */
const TIP = { x: 32, y: 44 };

/** What it takes beyond its finger's tip. */
const HEIGHT = 110;

/** Of it, so much may lie beyond the stage: as of a hand that reaches in. */
const BEYOND = 30;

/** The finger taps so far beside its place: what it points at stays in sight. Below words it stands in their middle. */
const ASIDE = 47;

/** Where it points at something, on the stage. */
export interface Spot {
  x: number;
  y: number;
  /** There is no room below: the hand comes from above. */
  isAbove?: boolean;
}

/** Right below the words of a button, or from above: neither they nor those beside them are covered. */
export function spotByWords(target: Node): Spot | undefined {
  if (!(target instanceof Button) || target.label === '') return undefined;
  const below = target.toStage(target.width / 2, target.labelEnd);
  if (below.y <= stage.height - HEIGHT + BEYOND) return { x: below.x - ASIDE, y: below.y };
  const { x, y } = target.toStage(target.width / 2, target.height * 0.08);
  return { x: x + ASIDE, y, isAbove: true };
}

/** On what is wide stand words: the hand points at their edge and leaves them free. */
export function spotOn(target: Node, share = 0.5): Spot {
  const { width, height } = target;
  if (width <= 1.5 * height) return spotByWords(target) ?? target.toStage(width * share, height * share);
  // At the side, since more words may stand below or above.
  const at = (y: number) => target.toStage(width * 0.75, height * y);
  const lowest = stage.height - HEIGHT;
  if (at(0.7).y > lowest) return { ...at(0.08), isAbove: true };
  const { x, y } = at(0.94);
  return { x, y: Math.min(y, lowest) };
}

/** A hand that taps where the pupil should. */
export class Hand extends Animation {
  constructor() {
    super();
    this.set({ source: 'common/hint', name: 'hand', visible: false, mouseEnabled: false, zOrder: 50 });
  }

  /** Points at a place of its parent. */
  pointAt(x: number, y: number, isAbove = false): void {
    const reach = isAbove ? -this.scale : this.scale;
    this.set({ x: x - TIP.x * reach, y: y - TIP.y * reach, rotation: isAbove ? 180 : 0, visible: true });
    if (!this.playing && !isCalm()) this.play(0, true);
  }
}
