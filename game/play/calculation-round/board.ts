import { Box, Image, register } from '../../../engine';
import { designOf, quicklyAdaptfontSize, t } from '../../kit/fit';
import { BigNumber, QuestionSprite, type Area, type Room } from '../../question';

/** Free for hearts and clock above, and for the progress below. */
const EDGES = { top: 130, bottom: 150, side: 40 };
const CAPTION = 180;

/**
 * Where questions are shown: in one large text, or written over several lines. A mode may add nodes of its own; those
 * that something may cover lie at 1, what the pupil has to see at 2.
 */
export class QuestionBoard extends Box {
  /** One large text: the question's number, a flashed term, a calculation on a line. */
  readonly numShowLabel = new BigNumber();
  /** A question over several lines. */
  readonly questionSprite = new QuestionSprite();
  readonly mascot = new Image();
  /** What the answer device takes at the right. */
  taken = 0;
  /** What it takes below. */
  low = 0;
  private old = { width: 0, height: 0 };

  constructor() {
    super();
    const { numShowLabel, questionSprite, mascot } = this;
    numShowLabel.set({ name: 'numShowLabel', zOrder: 2 });
    questionSprite.set({ name: 'questionSprite', zOrder: 2, visible: false, mouseEnabled: false });
    mascot.set({ anchorX: 0.5, visible: false, mouseEnabled: false });
    this.add(numShowLabel, questionSprite, mascot);
    this.on('resize', this, this.recentre);
  }

  /** A phone that is turned keeps what it shows in the middle, and as a whole. */
  private recentre(): void {
    const { width, height, old, numShowLabel: label, questionSprite: sprite } = this;
    this.old = { width, height };
    for (const node of [label, sprite, this.mascot]) {
      node.x += (width - old.width) / 2;
      node.y += (height - old.height) / 2;
    }
    const room = this.room();
    if (label.visible && label.textWidth > room.width) label.fontSize *= room.width / label.textWidth;
    if (sprite.visible && sprite.width * sprite.scale > room.width)
      sprite.set({ scale: room.width / sprite.width, x: room.x });
  }

  /** All of the board, or what the answer device leaves to a question that `stays` until it is answered. */
  area(stays = false): Area {
    return stays
      ? { width: this.width - this.taken, height: this.height - this.low }
      : { width: this.width, height: this.height };
  }

  /** The part of the area in which nothing else is shown. */
  room(stays = false): Room {
    const { top, bottom, side } = EDGES;
    const { width, height } = this.area(stays);
    return { x: side, y: top, width: width - 2 * side, height: height - top - bottom };
  }

  showNumber(number: number): void {
    this.showCaption(t('第【-x1-】题', { customize: [number], returnSelfIfCN: 'always' }));
  }

  /** Words in the middle. */
  showCaption(text: string): void {
    const label = this.numShowLabel;
    label.show(text, this.room(), CAPTION);
    label.font = 'title';
    designOf(label).originFontSize = CAPTION;
    quicklyAdaptfontSize(label);
  }

  /** While there is nothing to be seen the mascot listens, too. */
  showListening(): void {
    this.showCaption(t('请听题'));
    this.showMascot('common/mascot-happy', this.width / 2, this.height / 2 - 400);
  }

  showMascot(skin: 'common/mascot-happy' | 'common/mascot-think', x: number, y: number): void {
    this.mascot.set({ skin, x, y, visible: true });
  }

  /** A number or a calculation, as large as it can be; a very long one stands on several lines. */
  showText(text: string, largest: number, stays = false): void {
    this.numShowLabel.showLong(text, this.room(stays), largest);
  }

  /** A question in writing: a product or quotient as on paper, anything else as a column. */
  write(q: string, stays = false): void {
    const { questionSprite } = this;
    if (q.includes('*')) questionSprite.product(q, this.area(stays), stays);
    else if (q.includes('/')) questionSprite.division(q, this.area(stays), stays);
    else questionSprite.column(q, this.area(stays), stays);
  }

  hide(): void {
    for (const node of [this.numShowLabel, this.questionSprite, this.mascot]) node.visible = false;
    this.numShowLabel.alpha = 1;
  }
}
register('calculate.QuestionBoard', QuestionBoard);
