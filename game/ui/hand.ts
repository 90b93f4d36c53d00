import { Animation } from '../../engine';
import { isCalm } from './motion';

/** Where the finger's tip lies in the animation. */
const TIP = { x: 32, y: 44 };

/** A hand that taps where the pupil should. */
export class Hand extends Animation {
  constructor() {
    super();
    this.set({ source: 'common/hint', name: 'hand', visible: false, mouseEnabled: false, zOrder: 50 });
  }

  /** Points at a place of its parent. */
  pointAt(x: number, y: number): void {
    this.set({ x: x - TIP.x * this.scale, y: y - TIP.y * this.scale, visible: true });
    if (!this.playing && !isCalm()) this.play(0, true);
  }
}
