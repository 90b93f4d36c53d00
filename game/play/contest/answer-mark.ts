import {
  Animation,
  Box,
  Image,
  type Label,
  NumberLabel,
  stopTweens,
  tween,
  type Picture,
  type Point,
} from '../../../engine';
import { tokens } from '../../../art/tokens';
import { thousandSeparator } from '../../kit/format';
import { isCalm, playMark, Text } from '../../ui';
import type { Room } from '../../question';
import type { TemplateView } from '../question-kinds/template';

const { color } = tokens;
const WIDTH = 560;
/** Width in px of the card with a short answer, where there is little room. */
const NARROW = 340;
const HEIGHT = 230;
/** Size of the mark in px, as it is drawn here. */
const SEAL = 150;
const GAP = 12;

/** Returns where on the stage an answer's mark appears: in the reply line, or above the question. */
export const sealPlace = ({ keyboardNode: panel, keyboardReplyNode: field, room }: TemplateView): Point =>
  panel?.visible && field
    ? field.toStage(field.align === 'right' ? 80 : field.width - 80, field.height / 2)
    : { x: room.x + room.width / 2, y: room.y + 80 };

/** Shows whether an answer was right: a mark and, if it was wrong, the right answer. */
export class AnswerMark extends Box {
  private readonly seal = new Animation();
  private readonly card = new Box();
  private readonly answer = new NumberLabel();
  private readonly paper = new Image();
  private readonly caption = new Text();

  constructor(ground: Picture) {
    super();
    const { paper, caption } = this;
    paper.set({ skin: ground, height: HEIGHT });
    const line = { x: 40, align: 'center', valign: 'middle' } as const;
    caption.set({ ...line, words: '正确答案', font: 'title', size: 40, color: color.rightText, y: 22, height: 56 });
    this.answer.set({ ...line, name: 'rightAnswer', fontSize: 110, color: color.ink, y: 80, height: 120 });
    this.card.set({ anchorX: 0.5, anchorY: 0.5, height: HEIGHT });
    this.card.add(paper, caption, this.answer);
    this.seal.set({ anchorX: 0.5, anchorY: 0.5 });
    this.add(this.card, this.seal);
    this.set({ mouseEnabled: false, visible: false, zOrder: 60 });
  }

  show(template: TemplateView, isRight: boolean): void {
    const { seal, card, answer } = this;
    const { a } = template.question;
    playMark(isRight);
    // Slides beads that were set wrong to the right number.
    if (!isRight) template.solve(true);
    this.visible = true;
    seal.source = isRight ? 'common/right' : 'common/wrong';
    seal.play();
    card.visible = !isRight;
    const text = thousandSeparator(a);
    answer.text = text;
    answer.fontSize = Math.min(110, (WIDTH - 80) / (0.62 * text.length));
    this.place(template);
    if (isRight || isCalm()) return;
    const { scale } = card;
    card.scale = scale * 0.6;
    tween(card, { scale }, 260, 'backOut');
  }

  /** Places the mark and the right answer. Called again when the screen changes its size. */
  place(template: TemplateView): void {
    const { seal, card } = this;
    const { keyboardNode: panel, keyboardReplyNode: field, room, question } = template;
    stopTweens(card);
    const scale = panel?.scale ?? 1;
    const hasKeys = panel?.visible && field;
    const at = sealPlace(template);
    seal.set({ scale: 0.66 * scale, ...this.fromStage(at.x, at.y) });
    const free = hasKeys ? undefined : template.clearAnswerPlace();
    const wide = free ? Math.min(WIDTH, Math.max(NARROW, 100 + 68 * question.a.length)) : WIDTH;
    this.paper.width = card.width = wide;
    this.caption.width = this.answer.width = wide - 80;
    const middle = hasKeys
      ? panel.toStage(panel.width / 2, 0.63 * panel.height)
      : { x: at.x, y: room.y + room.height / 2 };
    card.set({ ...this.fromStage(middle.x, middle.y), scale: Math.max(0.8, scale) });
    if (free) this.placeIn(free, !card.visible);
  }

  /** Places the mark beside the right answer, or above it if that makes both larger. A right answer only has a mark. */
  private placeIn({ x, y, width, height }: Room, isAlone: boolean): void {
    const { seal, card } = this;
    const middle = this.fromStage(x + width / 2, y + height / 2);
    if (isAlone) return void seal.set({ ...middle, scale: 0.66 * Math.min(1, height / SEAL) });
    const beside = Math.min(1, width / (SEAL + GAP + card.width), height / HEIGHT);
    const below = Math.min(1, width / card.width, height / (SEAL + GAP + HEIGHT));
    const scale = Math.max(beside, below);
    const isAbove = below > beside;
    const other = isAbove ? HEIGHT : card.width;
    // Distances of both centres from the middle of the place.
    const [first, second] = [(-(other + GAP) / 2) * scale, ((SEAL + GAP) / 2) * scale];
    const at = (by: number) => (isAbove ? { x: middle.x, y: middle.y + by } : { x: middle.x + by, y: middle.y });
    seal.set({ ...at(first), scale: 0.66 * scale });
    card.set({ ...at(second), scale });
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
