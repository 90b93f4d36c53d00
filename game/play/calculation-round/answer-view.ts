import { Animation, Box, Drawing, Label } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { designOf, quicklyAdaptfontSize, t } from '../../kit/fit';
import { thousandSeparator } from '../../kit/format';
import { BigNumber, type Room } from '../../question';
import { dashes } from '../../ui';
import type { QuestionBoard } from './board';

const { color, night, stroke } = tokens;
const PROMPT = 125;
const LARGEST = 190;
/** Height of an answer on one line, and the size from which it isn't broken into several. */
const LINE = { height: 288, size: 100 };
const PLATE = { pad: 60, least: 380, radius: 44, caption: 62, gap: 34, most: 170, seal: 0.5 };

/** An answer on a plate under its caption. Right and wrong differ by border and seal, not by colour alone. */
class Plate extends Box {
  private readonly sheet = new Drawing();
  private readonly number = new BigNumber();
  private readonly caption = new Label();
  private readonly seal = new Animation();

  constructor(private readonly isRight: boolean) {
    super();
    const { number, caption, seal } = this;
    number.set({ name: isRight ? 'rightAnswer' : 'typedAnswer' });
    caption.set({ font: 'title', fontSize: 42, color: night.textSoft, align: 'center', height: PLATE.caption });
    seal.set({ source: isRight ? 'common/right' : 'common/wrong', anchorX: 0.5, anchorY: 0.5, scale: PLATE.seal });
    this.add(this.sheet, number, caption, seal);
  }

  show(text: string, { x, y, width: room, height }: Room): void {
    const { sheet, number, caption, seal, isRight } = this;
    const { pad, least, radius } = PLATE;
    const high = height - PLATE.caption;
    number.showLong(text, { x: 0, y: 0, width: room - 2 * pad, height: high - 30 }, PLATE.most);
    number.color = isRight ? color.rightText : color.wrongText;
    const width = Math.min(room, Math.max(least, number.textWidth + 2 * pad));
    const tall = Math.min(high, number.textHeight + 30);
    this.set({ x: x + (room - width) / 2, y, width, height: PLATE.caption + tall });
    number.set({ x: 0, y: PLATE.caption, width, height: tall });
    caption.set({ width, text: t(isRight ? '正确答案' : '你的答案') });
    quicklyAdaptfontSize(caption);
    const line = { line: isRight ? color.right : color.wrong, lineWidth: stroke.line * 2 };
    const frame = { x: 0, y: PLATE.caption, width, height: tall };
    sheet.clear().rect(0, PLATE.caption, width, tall, {
      fill: isRight ? color.rightTint : color.wrongTint,
      radius,
      ...(isRight && line),
    });
    if (!isRight) dashes(sheet, frame, radius, line);
    seal.set({ x: width - 6, y: PLATE.caption + 6 }).play();
  }
}

/** Beside the keypad: asks for an answer, and tells how it was. */
export class AnswerView extends Box {
  private readonly label = new BigNumber();
  private readonly mark = new Animation();
  private readonly typed = new Plate(false);
  private readonly correct = new Plate(true);

  constructor(private readonly board: QuestionBoard) {
    super();
    const { label, mark, typed, correct } = this;
    label.set({ name: 'answerTipLabel' });
    mark.set({ name: 'resultImage', source: 'common/right', anchorX: 0.5, anchorY: 0.5 });
    this.add(label, mark, typed, correct);
    this.set({ mouseEnabled: false, zOrder: 999 });
    this.hide();
  }

  /** Where an answer stands, and the prompt. */
  private get line(): number {
    return (this.board.height - 1080) / 2 + 396;
  }

  /** Asks for the answer to a question that has gone. */
  prompt(text: string): void {
    const { board, line: top } = this;
    const label = this.label;
    label.show(t(text), { ...board.room(true), y: top, height: LINE.height }, PROMPT);
    label.font = 'title';
    designOf(label).originFontSize = PROMPT;
    quicklyAdaptfontSize(label, { isAcceptCN: true });
    board.showMascot('common/mascot-think', board.area(true).width / 2, top + 250);
  }

  /** A wrong answer stands crossed above the right one; a right one stands alone. */
  show(isRight: boolean, typed: string, answer: string): void {
    const { board, line: top } = this;
    const room = board.room(true);
    const text = thousandSeparator(answer);
    if (isRight) {
      const line = { ...room, y: top, height: LINE.height };
      const isShort = BigNumber.sizeFor([text], line, LARGEST) >= LINE.size;
      this.label.showLong(text, isShort ? line : { ...line, height: room.y + room.height - top }, LARGEST);
      return void this.mark.set({ x: room.x + room.width / 2, y: top - 140, visible: true }).play();
    }
    const { gap } = PLATE;
    const share = (room.height - gap) / 2;
    this.typed.show(thousandSeparator(typed), { ...room, height: share });
    this.correct.show(text, { ...room, height: share });
    const high = this.typed.height + gap + this.correct.height;
    this.typed.y = room.y + (room.height - high) / 2;
    this.correct.y = this.typed.y + this.typed.height + gap;
    this.typed.visible = this.correct.visible = true;
  }

  hide(): void {
    for (const part of this.children) part.visible = false;
  }
}
