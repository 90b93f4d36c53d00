import { Box, register, type Point } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { designOf, quicklyAdaptfontSize, t } from '../../kit/fit';
import { BigNumber, QuestionSprite, type Area, type Room } from '../../question';
import { Balloon, nearTo, Trail, type Mood } from '../../ui';

/** Free for hearts and clock above, and for the progress below. */
const EDGES = { top: 130, bottom: 150, side: 40 };
const CAPTION = 180;
/** What the mascot says, and its balloon, which is wider for long words. */
const SPEECH = { size: 125, width: 700, height: 264, pad: 60, tail: 54 };

/** The largest answer, and the size from which it isn't broken into several lines. */
const ANSWER = { largest: 190, least: 100 };

export const fitsLine = (answer: string, room: Room): boolean =>
  BigNumber.sizeFor([answer], room, ANSWER.largest) >= ANSWER.least;

/**
 * Where questions are shown: in one large text, or written over several lines. A mode may add nodes of its own; those
 * that something may cover lie at 1, what the pupil has to see at 2.
 */
export class QuestionBoard extends Box {
  /** One large text: the question's number, a flashed term, a calculation on a line. */
  readonly numShowLabel = new BigNumber();
  /** A question over several lines. */
  readonly questionSprite = new QuestionSprite();
  /** How the questions went so far, with the mascot. It is hidden while a question needs the whole screen. */
  readonly trail = new Trail();
  private readonly balloon = new Balloon();
  /** What the mascot asks for, or the right answer. */
  private readonly speech = new BigNumber();
  private isSpeech = false;
  /** What the answer device takes at the right. */
  taken = 0;
  /** What it takes below. */
  low = 0;
  private old = { width: 0, height: 0 };

  constructor() {
    super();
    const { numShowLabel, questionSprite, trail, balloon, speech } = this;
    numShowLabel.set({ name: 'numShowLabel', zOrder: 2 });
    questionSprite.set({ name: 'questionSprite', zOrder: 2, visible: false, mouseEnabled: false });
    trail.set({ name: 'steps', bottom: 66, visible: false });
    speech.set({ name: 'answerTipLabel', zOrder: 999 });
    balloon.set({ visible: false, zOrder: 998 });
    this.add(trail, numShowLabel, questionSprite, balloon, speech);
    this.on('resize', this, this.recentre);
  }

  /** A phone that is turned keeps what it shows in the middle, and as a whole. */
  private recentre(): void {
    const { width, height, old, numShowLabel: label, questionSprite: sprite } = this;
    this.old = { width, height };
    for (const node of [label, sprite]) {
      node.x += (width - old.width) / 2;
      node.y += (height - old.height) / 2;
    }
    const room = this.room();
    if (label.visible && label.textWidth > room.width) label.fontSize *= room.width / label.textWidth;
    if (sprite.visible && sprite.width * sprite.scale > room.width)
      sprite.set({ scale: room.width / sprite.width, x: room.x });
    if (this.speech.visible && this.isSpeech) this.placeSpeech();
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
    this.trail.stand('happy', true);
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
    this.hide();
    this.say('请听题', 'happy');
  }

  /** The mascot stands on its bead and speaks. */
  say(text: string, mood: Mood): void {
    this.speech.text = t(text);
    this.isSpeech = true;
    this.trail.stand(mood, true);
    this.placeSpeech();
  }

  private placeSpeech(): void {
    const { speech } = this;
    const { size, height, pad } = SPEECH;
    const room = this.area(true).width;
    speech.show(String(speech.text), { x: 0, y: 0, width: room, height }, size);
    speech.set({ font: 'title', color: tokens.color.ink });
    designOf(speech).originFontSize = size;
    quicklyAdaptfontSize(speech, { isAcceptCN: true, autoWarp: false, max_width: room - 80 - 2 * pad });
    this.drawBalloon(false);
  }

  /** The balloon turns into a green plate with the right answer. Returns its right upper corner, for the seal. */
  confirm(answer: string): Point {
    const { speech, trail } = this;
    const { height, pad } = SPEECH;
    this.isSpeech = false;
    const whole = this.room(true);
    const line = { ...whole, height, width: whole.width - 2 * pad };
    const isShort = fitsLine(answer, line);
    speech.showLong(answer, isShort ? line : { ...line, height: whole.height - pad }, ANSWER.largest);
    speech.color = tokens.color.rightText;
    const corner = isShort ? this.drawBalloon(true) : this.drawPlate(whole);
    trail.answered(true, isShort);
    return corner;
  }

  /** Around one line of text, above the mascot's head. */
  private drawBalloon(isRight: boolean): Point {
    const { speech, balloon } = this;
    const { width: least, height, pad, tail } = SPEECH;
    const room = this.area(true).width;
    const head = this.headOf(room / 2, isRight);
    const width = Math.max(Math.min(least, room - 80), speech.textWidth + 2 * pad);
    const x = nearTo(room / 2, width, head.x) - width / 2;
    const y = head.y - tail - height;
    speech.set({ x, y, width, height });
    balloon.draw({ x, y, width, height }, head, isRight ? 'right' : 'paper');
    return { x: x + width, y };
  }

  /** Around an answer of several lines, which needs the mascot's room. */
  private drawPlate({ x, y, width: room, height: most }: Room): Point {
    const { speech, balloon } = this;
    const width = speech.textWidth + 2 * SPEECH.pad;
    const height = Math.min(most, speech.textHeight + SPEECH.pad);
    const area = { x: x + (room - width) / 2, y: y + (most - height) / 2, width, height };
    speech.set(area);
    balloon.draw(area, undefined, 'right');
    return { x: area.x + width, y: area.y };
  }

  /** The end of a balloon's tail. `isNext`: after a right answer the mascot is on the next bead. */
  headOf(balloonX: number, isNext = false): Point {
    const { x, y } = this.trail.head(balloonX, isNext);
    return { x, y: y + this.trail.y };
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
    const { numShowLabel, questionSprite, balloon, speech, trail } = this;
    for (const node of [numShowLabel, questionSprite, balloon, speech]) node.visible = false;
    numShowLabel.alpha = 1;
    trail.leave();
  }
}
register('calculate.QuestionBoard', QuestionBoard);
