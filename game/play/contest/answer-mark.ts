import { Animation, Box, Image, type Label, NumberLabel, tween, type Picture, type Point } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { isCalm, playMark, Text } from '../../ui';
import type { TemplateView } from '../question-kinds/template';

const { color } = tokens;
const WIDTH = 560;
const HEIGHT = 230;

/** Returns where on the stage an answer's mark appears: in the reply line, or above the question. */
export const sealPlace = ({ keyboardNode: panel, keyboardReplyNode: field, room }: TemplateView): Point =>
  panel?.visible && field
    ? field.toStage(field.align === 'right' ? 80 : field.width - 80, field.height / 2)
    : { x: room.x + room.width / 2, y: room.y + 80 };

/** Shows whether an answer was right: a mark on it and, if it was wrong, the right answer over the keys. */
export class AnswerMark extends Box {
  private readonly seal = new Animation();
  private readonly card = new Box();
  private readonly answer = new NumberLabel();

  constructor(ground: Picture) {
    super();
    const paper = new Image();
    paper.set({ skin: ground, width: WIDTH, height: HEIGHT });
    const caption = new Text();
    const line = { x: 40, width: WIDTH - 80, align: 'center', valign: 'middle' } as const;
    caption.set({ ...line, words: '正确答案', font: 'title', size: 40, color: color.rightText, y: 22, height: 56 });
    this.answer.set({ ...line, name: 'rightAnswer', fontSize: 110, color: color.ink, y: 80, height: 120 });
    this.card.set({ anchorX: 0.5, anchorY: 0.5, width: WIDTH, height: HEIGHT });
    this.card.add(paper, caption, this.answer);
    this.seal.set({ anchorX: 0.5, anchorY: 0.5 });
    this.add(this.card, this.seal);
    this.set({ mouseEnabled: false, visible: false, zOrder: 60 });
  }

  show(template: TemplateView, isRight: boolean): void {
    const { keyboardNode: panel, keyboardReplyNode: field, room, question } = template;
    playMark(isRight);
    this.visible = true;
    const scale = panel?.scale ?? 1;
    const hasKeys = panel?.visible && field;
    const at = sealPlace(template);
    this.seal.set({
      source: isRight ? 'common/right' : 'common/wrong',
      scale: 0.66 * scale,
      ...this.fromStage(at.x, at.y),
    });
    this.seal.play();
    this.card.visible = !isRight;
    if (isRight) return;
    const middle = hasKeys
      ? panel.toStage(panel.width / 2, 0.63 * panel.height)
      : { x: at.x, y: room.y + room.height / 2 };
    const size = Math.max(0.8, scale);
    this.answer.text = question.a;
    this.answer.fontSize = Math.min(110, (WIDTH - 80) / (0.62 * question.a.length));
    this.card.set({ ...this.fromStage(middle.x, middle.y), scale: size });
    if (isCalm()) return;
    this.card.scale = size * 0.6;
    tween(this.card, { scale: size }, 260, 'backOut');
  }

  /** Whether the mark or the right answer covers a centred text. */
  isOver(text: Label): boolean {
    const { x, y, width, height } = text.stageBox;
    return [this.seal, this.card].some((node) => {
      const box = node.stageBox;
      const apart = { x: box.x + box.width / 2 - x - width / 2, y: box.y + box.height / 2 - y - height / 2 };
      const isNear =
        Math.abs(apart.x) < (box.width + text.textWidth) / 2 && Math.abs(apart.y) < (box.height + height) / 2;
      return this.visible && node.visible && isNear;
    });
  }

  hide(): void {
    this.seal.stop();
    this.visible = false;
  }
}
