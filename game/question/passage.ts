import { measureText, Panel, stopTweens, timers, tween } from '../../engine';
import { Strip, type Piece } from './strip';

/** Milliseconds before the numbers start to move, and before they go on after a finger has stopped them. */
const START = 1200;
/** Speed in pixels per second. */
const PACE = 120;

/** Returns the width of a number or sum as it is drawn. */
export const widthOf = (text: string, fontSize = 100): number =>
  [...text].reduce((width, sign) => width + measureText(sign, { font: 'tvhand', fontSize: 100 }).width, 0) *
  (fontSize / 100);

/**
 * Shows numbers in a row or column. If they are longer than the room, they move past slowly and stop at their end. A
 * finger can pull them back. Emits 'read' each time they have moved to their end.
 */
export class Passage extends Panel {
  /** True once all numbers have been visible. */
  isRead = true;
  /** True until the numbers have moved to their end, also when they are played again. */
  private isPassing = false;
  private strip?: Strip;

  constructor(private readonly axis: 'x' | 'y') {
    super();
    this.set({ scroll: axis, scrollBar: false, pull: 30 });
    // The numbers also go on under a thumb that only rests there.
    for (const event of ['press', 'release'] as const) this.on(event, this, this.wait);
    this.on('move', this, (touch) => touch.taker && this.halt());
  }

  /** Position of the first number. Short rows and columns are centred. */
  get begins(): number {
    return this.strip?.[this.axis] ?? 0;
  }

  show(pieces: readonly Piece[], fontSize: number, color: string): void {
    const { axis, width, height } = this;
    const breadth = Math.max(0, ...pieces.map(({ text }) => widthOf(text, fontSize)));
    this.halt();
    this.strip?.destroy();
    this.strip = new Strip(axis, pieces, { fontSize, color, ...(axis === 'x' ? { height } : { width: breadth }) });
    if (axis === 'y') this.strip.x = (width - breadth) / 2;
    this.add(this.strip);
    const free = axis === 'x' ? width - this.strip.width : height - this.strip.height;
    this.strip[axis] = Math.max(0, free / 2);
    // Set first, so that resetting the offset doesn't emit 'read'.
    this.isPassing = false;
    this.offset = 0;
    this.isRead = free >= -1;
    this.isPassing = !this.isRead;
    this.scrolled();
  }

  /** Moves from the beginning to the end. */
  play(): void {
    this.halt();
    this.offset = 0;
    if (this.reach <= 1) return;
    this.isPassing = true;
    timers.once(START, this, this.go);
  }

  halt(): void {
    timers.clear(this, this.go);
    stopTweens(this);
  }

  private wait(): void {
    this.halt();
    if (this.isPassing) timers.once(START, this, this.go);
  }

  private go(): void {
    const { reach, offset } = this;
    tween<Passage>(this, { offset: reach }, ((reach - offset) / PACE) * 1000);
  }

  /** Creates only the numbers that are visible. */
  protected override scrolled(): void {
    super.scrolled();
    const { strip, axis, offset, reach } = this;
    if (!strip) return;
    const from = offset - strip[axis];
    strip.reveal(from, from + (axis === 'x' ? this.width : this.height));
    if (!this.isPassing || offset < reach - 1) return;
    this.isPassing = false;
    this.isRead = true;
    this.emit('read');
  }
}
