import { Box, Drawing, NumberLabel } from '../../engine';
import { tokens } from '../../art/tokens';

const { color } = tokens;
const SIZE = 140;
const HURRY = 5;

/** Shows the seconds left, in a ring that empties. */
export class Gauge extends Box {
  private readonly timePie = new Drawing();
  private readonly timeNum = new NumberLabel();
  private shown = -1;
  /** True in the last five seconds, or in the last quarter of a short time. */
  isHurry = false;

  constructor() {
    super();
    this.timeNum.set({
      name: 'timeNum',
      font: 'tvhand',
      fontSize: 66,
      color: color.ink,
      y: 28,
      width: SIZE,
      height: 84,
    });
    this.timeNum.set({ align: 'center' });
    this.add(this.timePie, this.timeNum);
    this.set({ name: 'countdownBox', width: SIZE, height: SIZE, mouseEnabled: false });
  }

  /** Shows the seconds left, of `all`. Returns whether the number has changed. */
  show(seconds: number, all: number): boolean {
    if (seconds === this.shown) return false;
    this.shown = seconds;
    this.isHurry = seconds <= Math.min(HURRY, all / 4);
    const middle = SIZE / 2;
    this.timePie.clear().circle(middle, middle + 8, middle, { fill: color.paperEdge });
    this.timePie.circle(middle, middle, middle, { fill: color.white });
    this.timePie.circle(middle, middle, middle - 8, { fill: color.paperDeep });
    const part = all > 0 ? Math.min(1, seconds / all) : 0;
    const fill = this.isHurry ? color.wrong : '#fece50';
    if (part > 0) this.timePie.pie(middle, middle, middle - 8, -90, -90 + 360 * part, { fill });
    this.timePie.circle(middle, middle, middle - 28, { fill: color.white });
    this.timeNum.text = String(seconds);
    return true;
  }
}
