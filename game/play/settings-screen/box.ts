import { build, Input, Label, timers, type Box, type Button } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { jump, stepperRow, TIP_REACH } from '../../abacus/stepper-view';
import { designOf, fontSizeChangeByBitAuto2, quicklyAdaptfontSize, type FitOptions } from '../../kit/fit';
import { FONT_TYPE } from '../../kit/records';
import { onAll, onClickPlaySound } from '../../kit/screen';
import { narrowScale, say, sayAbove, type Words } from '../../ui';
import { isShown, type Stepper } from './controls';

/** Milliseconds for which a hint stays visible after a press. */
const HINT = 2000;
/**
 * Milliseconds before a held button repeats its step, and between two repetitions. After `far` steps each one is ten
 * times as large. Slow taps last up to 700 ms.
 */
const HOLD = { first: 700, next: 90, far: 12 };
/**
 * Returns the smallest font size of a caption on one line. Narrow screens show everything smaller, but a child still
 * has to read it.
 */
export const smallest = () => Math.ceil(Math.max(32, tokens.type.minimum / narrowScale()));
export const ROW = 96;
/** Height below a box for its note. */
export const NOTE = 40;

const write = (label: Label, words: Words, options?: FitOptions) => {
  label.text = say(words);
  quicklyAdaptfontSize(label, { isAcceptCN: true, ...options });
};

/**
 * Breaks a Chinese text in the middle, because it has no spaces. Of five characters, the first two belong together:
 * 百子|开始数.
 */
const halve = (label: Label, words: Words, fontSize: number) => {
  const text = say(words);
  const half = Math.floor(text.replace(/[:：]$/, '').length / 2);
  label.set({ text: `${text.slice(0, half)}\n${text.slice(half)}`, fontSize });
};

/** Writes a caption on one line or two. */
const writeCaption = (label: Label, words: Words) => {
  const least = smallest();
  write(label, words, { wrapOnFontSizeLessThan: least, max_width: label.width });
  if (FONT_TYPE === 'CN' && label.fontSize < least) halve(label, words, least);
};

/**
 * Returns the width beside the caption: two buttons with their gaps, the value, and two further buttons for each jump.
 */
const rodWidth = (jumps: number, valWidth: number) => 236 + valWidth + 260 * jumps;
const LONG_VALUE = 190;

/** Returns the width of a box with jumps. */
export function longWidth({ jumps = [] }: Stepper): number {
  return rodWidth(jumps.length, LONG_VALUE) + (jumps.length > 1 ? 166 : 240);
}

/** A box with its caption above it: the box's width, and the caption's height. */
export const HIGH = {
  /** Words are longer in other languages. */
  get width() {
    return FONT_TYPE === 'CN' ? 348 : 360;
  },
  caption: 46,
  /** Height of the buttons for other steps, which are below the value. */
  jump: 80,
};

interface Pressed {
  currentTarget?: { name: string };
}

/** Lets the pupil choose a number or one of several words, with a minus and a plus button. */
export class NumberStepper {
  readonly node: Box;
  private readonly note = new Label();
  private hint?: Words;
  private readonly tipWidth: number = 0;
  /** Steps made while the finger has stayed on the button. */
  private held = 0;

  constructor(
    readonly stepper: Stepper,
    private readonly width: number,
    private readonly changed: () => void,
    private readonly isHigh = false,
  ) {
    const { name, jumps = [] } = stepper;
    const valWidth = isHigh
      ? width - 220
      : stepper.isWide
        ? 270
        : jumps.length
          ? LONG_VALUE
          : Math.min(166, width - 374);
    const tipWidth = isHigh ? 0 : width - rodWidth(jumps.length, valWidth);
    this.tipWidth = tipWidth;
    this.node = build(stepperRow({ name, tip: '', valWidth, jumps: isHigh ? [] : jumps, tipWidth }));
    if (isHigh) {
      this.node
        .child<Label>('tip')!
        .set({ visible: true, y: -HIGH.caption, width, height: HIGH.caption, fontSize: 40, align: 'center' });
      const place = { y: ROW + 6, width: 140, height: HIGH.jump - 6, labelSize: 44 };
      for (const step of jumps)
        this.node.add(
          build(jump('minus', step, { ...place, x: 0 })),
          build(jump('plus', step, { ...place, x: width - place.width })),
        );
    }
    this.note.set({
      name: 'note',
      y: ROW,
      width,
      height: NOTE,
      align: 'right',
      valign: 'middle',
      color: tokens.color.inkSoft,
      mouseEnabled: false,
    });
    this.node.add(this.note);
    if (stepper.type) this.letType();
    onClickPlaySound(this.node);
    onAll(this.node, 'press', this, this.hold);
    for (const end of ['release', 'out']) onAll(this.node, end, this, this.letGo);
    onAll(this.node, 'click', this, this.press);
  }

  /** Sets the scale of a box with its caption above it. The text never becomes too small for a child to read. */
  shrink(scale: number, cell: number, hasLeft: boolean): void {
    const { node, note, width } = this;
    node.scale = scale;
    designOf(node.child<Label>('tip')!).originFontSize = Math.max(40, this.least);
    designOf(node.child<Label>('val')!).originFontSize = Math.max(46, this.least);
    // A long note extends below the box at its left, which seldom has a note of its own.
    const room = (1.6 * cell) / scale;
    const side = (cell / scale - width) / 2;
    note.set({ x: hasLeft ? width + side - room : -side, width: room, align: hasLeft ? 'right' : 'left' });
    this.update();
  }

  /** Smallest font size in this box. */
  private get least(): number {
    return this.isHigh ? tokens.type.minimum / narrowScale() / this.node.scale : smallest();
  }

  /** Sets the scale, and gives the caption `room` more pixels at its left. */
  fit(scale: number, room: number): void {
    const { node, tipWidth } = this;
    const caption = node.child<Label>('tip')!;
    const width = tipWidth + room + TIP_REACH;
    if (caption.width === width && node.scale === scale) return;
    node.scale = scale;
    caption.set({ x: -room, width });
    this.update();
  }

  /** Replaces the label of the value with an input field. */
  private letType(): void {
    const { node, stepper } = this;
    const { x, y, width, height, font, fontSize } = node.child<Label>('val')!;
    node.child('val')!.destroy();
    const field = new Input();
    field.set({ name: 'val', x, y, width, height, font, fontSize, align: 'center', restrict: '0-9.', selects: true });
    field.on('blur', this, () => {
      if (!node.onStage) return;
      stepper.type!(String(field.text));
      this.changed();
    });
    node.add(field);
  }

  private hold({ currentTarget }: Pressed): void {
    this.held = 0;
    if (/^(minus|plus)$/.test(currentTarget?.name ?? ''))
      timers.once(HOLD.first, this.node, this.stepOn, currentTarget as Button);
  }

  private readonly stepOn = (bead: Button) => {
    if (bead.disabled || !this.node.onStage) return;
    this.held++;
    this.change(bead.name, this.held > HOLD.far ? 10 : 1);
    timers.once(HOLD.next, this.node, this.stepOn, bead);
  };

  private letGo(): void {
    timers.clear(this.node, this.stepOn);
  }

  private press({ currentTarget }: Pressed): void {
    if (!this.held) this.change(currentTarget?.name ?? '');
    this.held = 0;
  }

  private change(name: string, times = 1): void {
    const [, sign, size] = /^(minus|plus)([\d.]*)$/.exec(name) ?? [];
    const { by = 1 } = this.stepper;
    const step = (Number(size || by) / by) * times;
    this.hint = this.stepper.step(sign === 'minus' ? -step : step) || undefined;
    if (this.hint) timers.once(HINT, this.node, this.forget);
    this.changed();
  }

  private readonly forget = () => {
    this.hint = undefined;
    this.update();
  };

  update(): void {
    const { node, stepper, note } = this;
    node.visible = isShown(stepper);
    if (!node.visible) return;
    const caption = node.child<Label>('tip')!;
    const tip = typeof stepper.tip === 'function' ? stepper.tip() : stepper.tip;
    if (this.isHigh) write(caption, sayAbove(tip), { autoWarp: false });
    else writeCaption(caption, tip);
    const val = node.child<Label>('val')!;
    if (!(val instanceof Input && val.hasFocus)) {
      write(val, stepper.value(), { max_width: val.width * 0.84 });
      // Readable text is more important than the space beside it.
      if (val.fontSize < this.least)
        write(val, stepper.value(), { max_width: val.width - 12, wrapOnFontSizeLessThan: this.least });
      if (val.fontSize < this.least && /^\p{Script=Han}{4,}$/u.test(String(val.text)))
        halve(val, stepper.value(), this.least);
    }
    const off = stepper.off?.() ?? false;
    const ends = stepper.ends?.();
    node.child<Button>('minus')!.disabled = off || (ends?.min ?? false);
    node.child<Button>('plus')!.disabled = off || (ends?.max ?? false);
    const words = this.hint ?? stepper.note?.();
    note.visible = words !== undefined;
    if (words === undefined) return;
    const fontSize = smallest() / node.scale;
    note.text = say(words);
    fontSizeChangeByBitAuto2(note, note.text, fontSize, note.width);
  }
}
