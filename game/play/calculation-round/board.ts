import { Box, register, type Point } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { designOf, quicklyAdaptfontSize, t } from '../../kit/fit';
import { BigNumber, QuestionSprite, type Area, type Room } from '../../question';
import { Balloon, nearTo, Trail, type Mood } from '../../ui';

/** Free pixels above for hearts and clock, below for the progress, and at the sides. */
const EDGES = { top: 130, bottom: 150, side: 40 };
const CAPTION = 180;
/** Font size of the mascot's speech, and its balloon, which grows with long texts. */
const SPEECH = { size: 125, width: 700, height: 264, pad: 60, tail: 54 };

/** Largest font size of an answer, and the smallest one before the answer is broken into lines. */
const ANSWER = { largest: 190, least: 100 };

const nameOf = (number: number) => t('第【-x1-】题', { customize: [number], returnSelfIfCN: 'always' });

export const fitsLine = (answer: string, room: Room): boolean =>
  BigNumber.sizeFor([answer], room, ANSWER.largest) >= ANSWER.least;

/**
 * Shows questions as one large text, or written over several lines. Modes may add nodes of their own, with `zOrder` 1
 * if they may be covered, and 2 if the pupil has to see them.
 */
export class QuestionBoard extends Box {
  /** One large text: the question's number, a flashed term, or a calculation on one line. */
  readonly numShowLabel = new BigNumber();
  /** A question written over several lines. */
  readonly questionSprite = new QuestionSprite();
  /** The results of the questions so far, with the mascot. Hidden while a question needs the whole screen. */
  readonly trail = new Trail();
  private readonly balloon = new Balloon();
  /** Text in the balloon: what the mascot asks for, or the right answer. */
  private readonly speech = new BigNumber();
  private isSpeech = false;
  /** Width in pixels that the answer device covers at the right. */
  taken = 0;
  /** Height in pixels that the answer device covers at the bottom. */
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

  /** Keeps the question in the middle and completely visible when the phone is turned. */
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

  /**
   * Returns the board's size. For a question that `stays` until it is answered, the answer device's space is left out.
   */
  area(stays = false): Area {
    return stays
      ? { width: this.width - this.taken, height: this.height - this.low }
      : { width: this.width, height: this.height };
  }

  /** Returns the part of the area that is free of hearts, clock and progress. */
  room(stays = false): Room {
    const { top, bottom, side } = EDGES;
    const { width, height } = this.area(stays);
    return { x: side, y: top, width: width - 2 * side, height: height - top - bottom };
  }

  showNumber(number: number): void {
    this.showCaption(nameOf(number));
    this.trail.stand('happy', true);
  }

  /** Shows a text in the middle. */
  showCaption(text: string): void {
    const label = this.numShowLabel;
    label.show(text, this.room(), CAPTION);
    label.font = 'title';
    designOf(label).originFontSize = CAPTION;
    quicklyAdaptfontSize(label);
  }

  /**
   * Shows the mascot in the middle while the question is read aloud. While the voice says the question's `number`, the
   * mascot shows it, too.
   */
  showListening(number?: number): void {
    this.hide();
    this.say(number === undefined ? '请听题' : nameOf(number), 'happy', true);
  }

  /** Shows the mascot with a speech balloon. It stands on its bead, or alone in the middle of the board. */
  say(text: string, mood: Mood, isAlone = false): void {
    this.speech.text = t(text);
    this.isSpeech = true;
    this.trail.stand(mood, true, isAlone);
    this.placeSpeech();
  }

  /** Width in which the mascot speaks. */
  private get speechRoom(): number {
    return this.area(!this.trail.isAlone).width;
  }

  private placeSpeech(): void {
    const { speech } = this;
    const { size, height, pad } = SPEECH;
    const room = this.speechRoom;
    speech.show(String(speech.text), { x: 0, y: 0, width: room, height }, size);
    speech.set({ font: 'title', color: tokens.color.ink });
    designOf(speech).originFontSize = size;
    quicklyAdaptfontSize(speech, { isAcceptCN: true, autoWarp: false, max_width: room - 80 - 2 * pad });
    this.drawBalloon(false);
  }

  /** Turns the balloon into a green plate with the right answer. Returns the plate's top right corner, for the seal. */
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

  /** Draws the balloon around one line of text, above the mascot's head. Returns its top right corner. */
  private drawBalloon(isRight: boolean): Point {
    const { speech, balloon } = this;
    const { width: least, height, pad, tail } = SPEECH;
    const room = this.speechRoom;
    const head = this.headOf(room / 2, isRight);
    const width = Math.max(Math.min(least, room - 80), speech.textWidth + 2 * pad);
    const x = nearTo(room / 2, width, head.x) - width / 2;
    const y = head.y - tail - height;
    speech.set({ x, y, width, height });
    balloon.draw({ x, y, width, height }, head, isRight ? 'right' : 'paper');
    return { x: x + width, y };
  }

  /**
   * Draws the plate around an answer of several lines, which also needs the mascot's space. Returns its top right
   * corner.
   */
  private drawPlate({ x, y, width: room, height: most }: Room): Point {
    const { speech, balloon } = this;
    const width = speech.textWidth + 2 * SPEECH.pad;
    const height = Math.min(most, speech.textHeight + SPEECH.pad);
    const area = { x: x + (room - width) / 2, y: y + (most - height) / 2, width, height };
    speech.set(area);
    balloon.draw(area, undefined, 'right');
    return { x: area.x + width, y: area.y };
  }

  /** Returns the point where a balloon's tail ends. After a right answer the mascot is on the next bead (`isNext`). */
  headOf(balloonX: number, isNext = false): Point {
    const { x, y } = this.trail.head(balloonX, isNext);
    return { x, y: y + this.trail.y };
  }

  /** Shows a number or a calculation as large as possible. Very long ones take several lines. */
  showText(text: string, largest: number, stays = false): void {
    this.numShowLabel.showLong(text, this.room(stays), largest);
  }

  /** Writes a question as on paper: a product or quotient in its own layout, anything else as a column. */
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
