import { Container, Graphics } from 'pixi.js';
import { tokens } from '../art/tokens';
import { clock } from './clock';
import type { Events } from './events';
import { Node, type Axis } from './node';
import { withProps } from './props';
import { roundRect } from './round-rect';
import { timers } from './timers';
import { leastDrag, type Touch } from './touch';
import { tween, type Tween } from './tween';

function hide(this: Graphics): void {
  this.visible = false;
}

class PanelProps {
  /** Scroll direction: 'x' or 'y'. With '' the panel only clips its children. */
  scroll: Axis | '' = 'y';
  /** How far the content can be pulled beyond its ends, in pixels. */
  pull = 50;
  /** A finger that moves less than this, in stage pixels, still counts as a tap. The default depends on the screen. */
  slack?: number = undefined;
  /** Whether a scroll bar is shown while the content moves. */
  scrollBar = true;
}

interface Finger {
  /** Position on the stage when the finger came down. */
  start: number;
  /** Last position in the panel. */
  at: number;
  /** Position in the panel's content when the finger began to scroll. */
  from: number;
  /** Time of the last movement. */
  time: number;
  speed: number;
}

/** Clips its children at its edges and scrolls them. */
export class Panel extends withProps(Node, PanelProps) {
  readonly #window = this.pixi.addChild(new Graphics());
  readonly #thumb: Graphics;
  /** The fingers on the panel, by touch id. */
  readonly #fingers = new Map<number, Finger>();
  /** The finger that scrolls the panel. The others only rest there. */
  #drag?: Finger;
  #speed = 0;
  #motion?: Tween;

  constructor() {
    super();
    this.innerLayer = this.pixi.addChild(new Container());
    this.innerLayer.mask = this.#window;
    this.#thumb = this.pixi.addChild(new Graphics());
    this.#thumb.visible = false;
  }

  /** Scroll position in pixels. */
  get offset(): number {
    return this.scroll ? 0 - this.innerLayer[this.scroll] : 0;
  }
  set offset(value: number) {
    if (!this.scroll || this.destroyed || value === this.offset) return;
    this.innerLayer[this.scroll] = -value;
    this.scrolled();
    this.emit('scroll');
  }

  /** The largest normal scroll position, without pulling beyond the end. */
  get reach(): number {
    return Math.max(0, this.contentLength - this.#viewLength);
  }

  scrollTo(offset: number, ms = 300): void {
    this.#halt();
    this.#motion = tween<Panel>(this, { offset: Math.max(0, Math.min(this.reach, offset)) }, ms, 'cubicOut');
  }

  override get touchable(): boolean {
    return this.scroll !== '' || super.touchable;
  }

  override get clipsChildren(): boolean {
    return true;
  }

  override feel(event: keyof Events, touch: Touch): void {
    if (!this.scroll) return;
    const at = this.fromStage(touch.x, touch.y)[this.scroll];
    if (event === 'press') {
      if (!this.#drag) this.#halt();
      this.#fingers.set(touch.id, { start: touch[this.scroll], at, from: at, time: clock.now(), speed: 0 });
      return;
    }
    const finger = this.#fingers.get(touch.id);
    if (!finger) return;
    // If another node takes the touch, its release won't arrive here.
    if (event === 'release' || (event === 'out' && touch.taker && touch.taker !== this)) {
      this.#fingers.delete(touch.id);
      if (finger === this.#drag) {
        this.#drag = undefined;
        // A finger that rested before its release leaves no momentum.
        this.#speed = clock.now() - finger.time < 80 ? finger.speed : 0;
      }
      if (!this.#drag) timers.frame(this, this.#glide);
    } else if (event === 'move') {
      const slack = this.slack ?? leastDrag();
      if (!this.#drag && Math.abs(touch[this.scroll] - finger.start) >= slack) {
        this.#drag = finger;
        finger.from = at + this.offset;
        touch.take(this);
        // The other fingers click nothing, because their nodes move away.
        this.refuseTouches();
      }
      if (finger !== this.#drag) return;
      const passed = clock.now() - finger.time;
      if (passed > 0) {
        finger.speed = 0.4 * finger.speed + 0.6 * ((finger.at - at) / passed);
        finger.time = clock.now();
        finger.at = at;
      }
      this.offset = this.#soften(finger.from - at);
    }
  }

  /** Scrolls with the mouse wheel. Returns whether there was anything to scroll. */
  override useWheel(distance: number): boolean {
    if (!this.scroll || !this.reach) return false;
    this.#halt();
    this.offset = Math.max(0, Math.min(this.reach, this.offset + distance));
    return true;
  }

  protected get contentLength(): number {
    return this.scroll ? super.naturalSize(this.scroll) : 0;
  }

  /** Called after each scroll step. Lists override this to fill only the visible cells. */
  protected scrolled(): void {
    const { scroll, contentLength } = this;
    const thumb = this.#thumb;
    const viewLength = this.#viewLength;
    thumb.visible = this.scrollBar && this.reach > 0;
    if (!thumb.visible) return;
    timers.once(1000, thumb, hide);
    const length = Math.max(40, (viewLength * viewLength) / contentLength);
    const at = (Math.max(0, Math.min(this.reach, this.offset)) / this.reach) * (viewLength - length);
    thumb.clear();
    if (scroll === 'y') roundRect(thumb, this.width - 12, at + 4, 8, length - 8, 4);
    else roundRect(thumb, at + 4, this.height - 12, length - 8, 8, 4);
    thumb.fill(tokens.color.paperEdge);
  }

  protected override drawContent(): void {
    this.#window.clear().rect(0, 0, this.width, this.height).fill('#fff');
    if (!this.#fingers.size && this.offset > this.reach) this.offset = this.reach;
    this.scrolled();
  }

  get #viewLength(): number {
    return this.scroll === 'x' ? this.width : this.height;
  }

  protected override freeContent(): void {
    timers.clear(this.#thumb);
  }

  /** Beyond its ends, the content follows the finger less and less. */
  #soften(offset: number): number {
    const over = offset < 0 ? offset : Math.max(0, offset - this.reach);
    return offset - over + this.pull * Math.tanh(over / 3 / (this.pull || 1));
  }

  #glide(passed: number): void {
    const outside = this.offset < 0 || this.offset > this.reach;
    if (outside || Math.abs(this.#speed) < 0.05) {
      timers.clear(this, this.#glide);
      if (outside) this.scrollTo(this.offset, 200);
      return;
    }
    const offset = this.offset + this.#speed * passed;
    this.#speed *= 0.996 ** passed;
    this.offset = Math.max(-this.pull, Math.min(this.reach + this.pull, offset));
  }

  #halt(): void {
    this.#speed = 0;
    timers.clear(this, this.#glide);
    this.#motion?.stop();
  }
}
