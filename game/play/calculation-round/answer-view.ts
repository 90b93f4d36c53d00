import { Animation, Box, Drawing, Label, type Point } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { quicklyAdaptfontSize, t } from '../../kit/fit';
import { thousandSeparator } from '../../kit/format';
import { BigNumber, type Room } from '../../question';
import { Balloon, dashes, nearTo } from '../../ui';
import { fitsLine, type QuestionBoard } from './board';

const { color, night, stroke } = tokens;
/** Scale of the seal on a right answer. */
const SEAL = 0.5;
/** Free pixels between the plates and the mascot's head. */
const ABOVE_HEAD = 20;
const PLATE = { pad: 60, least: 380, radius: 44, caption: 62, gap: 34, most: 170, seal: 0.5 };

/** An answer on a plate below its caption. Right and wrong answers differ in border and seal, not only in colour. */
class Plate extends Box {
  private readonly sheet = new Drawing();
  private readonly balloon = new Balloon();
  private readonly number = new BigNumber();
  private readonly caption = new Label();
  private readonly seal = new Animation();

  constructor(private readonly isRight: boolean) {
    super();
    const { number, caption, seal } = this;
    number.set({ name: isRight ? 'rightAnswer' : 'typedAnswer' });
    caption.set({ font: 'title', fontSize: 42, color: night.textSoft, align: 'center', height: PLATE.caption });
    seal.set({ source: isRight ? 'common/right' : 'common/wrong', anchorX: 0.5, anchorY: 0.5, scale: PLATE.seal });
    this.add(this.sheet, this.balloon, number, caption, seal);
  }

  /** Sets the text and the plate's size. `draw` follows when the plate has its position. */
  show(text: string, { x, y, width: room, height }: Room): void {
    const { number, caption, seal, isRight } = this;
    const { pad, least } = PLATE;
    const high = height - PLATE.caption;
    number.showLong(text, { x: 0, y: 0, width: room - 2 * pad, height: high - 30 }, PLATE.most);
    number.color = isRight ? color.rightText : color.wrongText;
    const width = Math.min(room, Math.max(least, number.textWidth + 2 * pad));
    const tall = Math.min(high, number.textHeight + 30);
    this.set({ x: x + (room - width) / 2, y, width, height: PLATE.caption + tall });
    number.set({ x: 0, y: PLATE.caption, width, height: tall });
    caption.set({ width, text: t(isRight ? '正确答案' : '你的答案') });
    quicklyAdaptfontSize(caption);
    seal.set({ x: width - 6, y: PLATE.caption + 6 }).play();
  }

  /** Draws the plate. `tip` is the end of the balloon's tail, if the mascot says the answer. */
  draw(tip?: Point): void {
    const { sheet, balloon, width, height, isRight } = this;
    const frame = { x: 0, y: PLATE.caption, width, height: height - PLATE.caption };
    sheet.clear();
    if (isRight) return balloon.draw(frame, tip && { x: tip.x - this.x, y: tip.y - this.y }, 'right');
    const { radius } = PLATE;
    sheet.rect(frame.x, frame.y, width, frame.height, { fill: color.wrongTint, radius });
    dashes(sheet, frame, radius, { line: color.wrong, lineWidth: stroke.line * 2 });
  }
}

/** Shows beside the keypad whether an answer was right. */
export class AnswerView extends Box {
  private readonly mark = new Animation();
  private readonly typed = new Plate(false);
  private readonly correct = new Plate(true);
  /** The answer on the screen: whether it is right, what was typed, and the right answer. */
  private shown?: [isRight: boolean, typed: string, answer: string];

  constructor(private readonly board: QuestionBoard) {
    super();
    const { mark, typed, correct } = this;
    mark.set({ name: 'resultImage', source: 'common/right', anchorX: 0.5, anchorY: 0.5, scale: SEAL });
    this.add(mark, typed, correct);
    this.set({ mouseEnabled: false, zOrder: 1000 });
    this.hide();
  }

  /** Shows a right answer alone, or a wrong answer above the right one. */
  show(isRight: boolean, typed: string, answer: string): void {
    const { board } = this;
    this.shown = [isRight, typed, answer];
    const text = thousandSeparator(answer);
    if (isRight) {
      const { x, y } = board.confirm(text);
      return void this.mark.set({ x: x - 10, y: y + 10, visible: true }).play();
    }
    const mine = thousandSeparator(typed);
    const whole = board.room(true);
    const head = board.headOf(whole.x + whole.width / 2);
    const { gap, pad, caption } = PLATE;
    const above = { ...whole, height: head.y - ABOVE_HEAD * 2 - whole.y };
    const line = { ...whole, width: whole.width - 2 * pad, height: (above.height - gap) / 2 - caption - 30 };
    // Long answers also need the mascot's space.
    const isShort = [mine, text].every((one) => fitsLine(one, line));
    const room = isShort ? above : whole;
    const share = (room.height - gap) / 2;
    this.typed.show(mine, { ...room, height: share });
    this.correct.show(text, { ...room, height: share });
    const high = this.typed.height + gap + this.correct.height;
    this.typed.y = room.y + (room.height - high) / (isShort ? 1 : 2);
    this.correct.y = this.typed.y + this.typed.height + gap;
    if (isShort) {
      const middle = nearTo(room.x + room.width / 2, this.correct.width, head.x);
      for (const plate of [this.typed, this.correct]) plate.x = Math.max(room.x, middle - plate.width / 2);
    }
    this.typed.draw();
    this.correct.draw(isShort ? head : undefined);
    this.typed.visible = this.correct.visible = true;
    board.trail.answered(false, isShort);
  }

  /** Shows the answer again, because the screen has changed its size. */
  placeAgain(): void {
    if (this.shown) this.show(...this.shown);
  }

  hide(): void {
    this.shown = undefined;
    for (const part of this.children) part.visible = false;
  }
}
