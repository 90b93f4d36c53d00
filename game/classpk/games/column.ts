/*
 * Lays out a question's numbers under each other on a card and moves the whole sheet, bird
 * included, as one box. `show` has to come first: it builds the rows and places the result label
 * that `reveal` later fills. `pass` then runs the timed flight, and `reveal` or `hide` may
 * interrupt it, so each of them stops the running tweens before it touches the column.
 */
import { animate, Box, call, Drawing, Image, NumberLabel, stopTweens, to, wait, type Step } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { Question } from '../../../protocol/records';
import { thousandSeparator } from '../../kit/format';
import { isCalm } from '../../ui';

const { color } = tokens;
const WIDTH = 290;
const LINE = 92;
const SIZE = 100;
/** Height in px of the bird above the sheet. */
const BIRD = 150;
const STRINGS = 46;
const PAD = 30;
const RESULT = 112;
const [COME, LEAVE] = [420, 460];

/**
 * A column of numbers on a sheet that a bird carries across the picture. Its position is the middle of its upper edge.
 */
export class Column extends Box {
  private readonly card = new Image();
  private readonly strings = new Drawing();
  private readonly terms = new Box();
  private readonly rule = new Drawing();
  private readonly result = new NumberLabel();

  /**
   * Stops of the flight as x values. `reveal` relies on `far` being less than `near`, so the
   * flight goes from right to left.
   */
  constructor(private readonly way: { from: number; near: number; far: number; to: number }) {
    super();
    const bird = new Image();
    bird.set({ skin: 'classpk/carrier', anchorX: 0.5, y: -6 });
    this.card.set({ skin: 'common/card', x: -WIDTH / 2, y: BIRD + STRINGS, width: WIDTH });
    this.result.set({ name: 'result', fontSize: SIZE, x: -WIDTH / 2 + 34, width: WIDTH - 68, height: RESULT });
    this.result.align = 'right';
    // The strings come first, so that bird and card cover their ends.
    this.add(this.strings, bird, this.card, this.terms, this.rule, this.result);
    this.set({ name: 'column', visible: false, mouseEnabled: false });
  }

  show({ q }: Question): void {
    const terms = q.split(',');
    this.terms.destroyChildren();
    const top = BIRD + STRINGS + PAD;
    terms.forEach((text, i) => {
      const term = new NumberLabel();
      term.set({ text, fontSize: SIZE, align: 'right', x: -WIDTH / 2 + 34, width: WIDTH - 68, height: LINE });
      this.terms.add(term.set({ y: top + i * LINE }));
    });
    // Everything below the terms hangs on their number. Three terms start at 226 and end at 502,
    // so the result sits at 510 and the card becomes 448 high.
    const end = top + terms.length * LINE;
    this.rule.clear().rect(-WIDTH / 2 + 30, end + 2, WIDTH - 60, 7, { fill: color.ink, radius: 3 });
    this.result.set({ text: '', y: end + 8 });
    this.card.height = end + RESULT + PAD - BIRD - STRINGS;
    this.strings.clear();
    for (const side of [-1, 1])
      this.strings.line(12 * side, BIRD - 30, (WIDTH / 2 - 50) * side, BIRD + STRINGS + 6, color.woodEdge, 5);
  }

  /** Flies in, stays readable for `ms` milliseconds, and flies on. */
  pass(ms: number, gone: () => void): void {
    const { from, near, far, to: end } = this.way;
    stopTweens(this);
    this.set({ visible: true, x: isCalm() ? (near + far) / 2 : from });
    const fly: Step[] = isCalm()
      ? [wait(ms)]
      : [
          to<Box>(this, { x: near }, COME, 'quadOut'),
          to<Box>(this, { x: far }, ms),
          to<Box>(this, { x: end }, LEAVE, 'cubicIn'),
        ];
    // Hides the column before `gone` runs, so that `gone` may already show and start the next one.
    const leave = () => {
      this.visible = false;
      gone();
    };
    animate(this, ...fly, call(leave));
  }

  /** Shows the right result below the line. The column stays where it is, or comes back for that. */
  reveal(answer: string, isRight: boolean): void {
    stopTweens(this);
    const { near, far } = this.way;
    // A column that is hidden or outside the readable stretch goes to its middle: with `near` 900
    // and `far` 500, an x of 450 becomes 700.
    if (!this.visible || this.x < far || this.x > near) this.x = (near + far) / 2;
    this.visible = true;
    this.result.set({ text: thousandSeparator(answer), color: isRight ? color.right : color.ink });
  }

  hide(): void {
    stopTweens(this);
    this.visible = false;
  }
}
