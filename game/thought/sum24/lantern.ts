import { Button, nth, tween, type Node } from '../../../engine';
import { written, type Value } from './exact';
import type { Lantern } from './rules';

const MASK = '99';
const sizeOf = ({ length }: string) => (length < 3 ? 88 : length < 4 ? 60 : 48);

/** A lantern on the screen, with its number. */
export class LanternButton extends Button {
  /** Whether an animation moves the lantern, so that `Evening` doesn't place it. */
  isAway = false;

  constructor(readonly lantern: Lantern) {
    super();
    const kind = 1 + ((lantern.lane * 2 + lantern.value.top) % 3);
    this.set({ skin: nth('sum24/lantern', kind), selectedSkin: 'sum24/lantern-chosen', labelFont: 'tvhand' });
    this.set({ anchorX: 0.5, anchorY: 0.5, scale: 0.95, effect: 'zoom', labelPadding: '0,0,10,0' });
    this.write(lantern.value);
  }

  write(value: Value): void {
    const label = written(value);
    this.set({ name: `lantern${label}`, label, labelSize: sizeOf(label) });
  }

  /** Hides the number, or shows it again. */
  hide(isHidden: boolean): void {
    const { label2 } = this.data as { label2?: string };
    if (isHidden === (label2 !== undefined)) return;
    this.data = { ...this.data, label2: isHidden ? this.label : undefined };
    this.label = isHidden ? MASK : label2!;
  }

  /** Moves the lantern. With `isLast`, it is removed at the end. */
  flyTo(place: { x: number; y: number; scale?: number; alpha?: number }, ms: number, isLast = false): void {
    this.isAway = true;
    if (isLast) this.mouseEnabled = false;
    tween<Node>(this, place, ms, 'cubicOut', () => isLast && this.destroy());
  }
}
