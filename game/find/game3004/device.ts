import { Box, Drawing, measureText, shuffle, timers } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { t } from '../../kit/fit';
import { thousandSeparator } from '../../kit/format';
import type { AnswerDevice, DeviceHost, RoundQuestion } from '../../play/calculation-round';
import { BigNumber } from '../../question';
import { BonusClock } from '../../play/bonus/clock';
import { Option, playMark, showFirstMove, Text } from '../../ui';
import { Rainbow } from './rainbow';
import { colours, deal, type Card } from './rules';

const { color, night } = tokens;
const VERDICT = 1000;
const HINT = 5000;
const CARD = { width: 296, height: 298, y: 435, pitch: 328.5 };
/** Sizes of the cards for long words. */
const WIDE = { width: 424, pitch: 448 };
const WORD = { most: 190, small: 100 };
/** Widest outline of a character. A wider one would fill its gaps. */
const RIM = 4;

/**
 * 1: the pupil has to remember the colour of the text. 2: the text stays visible, and the pupil chooses the name of its
 * colour.
 */
export type Kind = 1 | 2;

/** Colours that are hard to see on white, and therefore get an outline. */
const light = new Set(['#FFFF00', '#00FF00']);
/** Makes a text in a colour. Light colours get an outline. */
const inkText = (words: string, ink: string, size: number) =>
  new Text().set({
    words,
    size,
    font: 'title',
    color: ink,
    stroke: light.has(ink) ? Math.min(RIM, size / 32) : 0,
    strokeColor: color.ink,
    align: 'center',
    valign: 'middle',
    mouseEnabled: false,
  });

/** Returns the font size at which the longest word fits. All words have the same size. */
const wordSize = (width: number, most: number) => {
  const widths = colours.map(({ word }) => measureText(t(word), { font: 'title', fontSize: 100 }).width);
  return Math.min(most, (width / Math.max(...widths)) * 100);
};

/**
 * Four cards with answers and coloured words. After a right answer, the pupil is asked for the colour of the card's
 * word.
 */
export class ColourDevice implements AnswerDevice {
  readonly node = new Box();
  readonly room = 0;
  readonly asks = true;
  /** The current cards, for tests and the gallery. */
  cards: readonly Card[] = [];
  private readonly middle = new Box();
  private readonly rainbow = new Rainbow();
  private readonly clock = new BonusClock();
  /** Number of colours chosen correctly so far. */
  right = 0;
  wrong = 0;
  private chosen = 0;
  private isTaken = false;
  /** Width of the visible content. */
  private width = 1;

  constructor(
    private readonly answer: (typed: string) => void,
    private readonly round: DeviceHost,
    private readonly kind: Kind,
    /** Races only: seconds to choose the colour. */
    private readonly limit?: number,
  ) {
    this.node.set({ name: 'colours', left: 0, right: 0, top: 0, bottom: 0, mouseThrough: true });
    this.node.data = this;
    this.middle.set({ width: 1920, height: 1080, centerX: 0, centerY: 0, mouseThrough: true });
    this.rainbow.set({ left: 64, bottom: 124, scale: 0.75 });
    this.node.add(this.rainbow, this.middle, this.clock);
    this.node.on('resize', this, this.fit);
  }

  show({ a }: RoundQuestion): void {
    this.cards = deal(a);
    const { width, pitch } = wordSize(CARD.width - 36, WORD.most) < WORD.small ? WIDE : CARD;
    const size = wordSize(width - 36, WORD.most);
    this.open(3 * pitch + width);
    this.say('请答题', { x: 460, y: 236, width: 1000, height: 130 }, 100);
    const options = this.cards.map(({ value, word, ink }, i) => {
      const { height, y } = CARD;
      const x = 960 + (i - 1.5) * pitch - width / 2;
      const option = new Option({ name: `Btn${i + 1}`, width, height, x, y });
      const number = new BigNumber();
      number.color = color.ink;
      number.showLong(thousandSeparator(value), { x: 20, y: 10, width: width - 40, height: 80 }, 72);
      option.add(number, inkText(word.word, ink.ink, size).set({ x: 18, y: 84, width: width - 36, height: 196 }));
      this.middle.add(option.on('click', this, this.choose, i));
      return option;
    });
    timers.once(HINT, this, this.hint, options);
  }

  /** Shows new pupils what can be tapped, without the answer. */
  private hint(options: readonly Option[]): void {
    showFirstMove(options, 'cards');
  }

  hide(): void {
    timers.clear(this, this.hint);
    this.middle.visible = false;
    // Dimmed while the numbers are shown.
    this.rainbow.alpha = 0.5;
  }

  reset(): void {}

  afterCheck(right: boolean, next: (right?: boolean) => void, lose: () => void): void {
    if (!right) return next();
    this.askForInk(next);
    if (this.limit) this.clock.start(this.limit, lose);
  }

  pause(isPaused: boolean): void {
    this.clock.pause(isPaused);
  }

  stop(): void {
    this.clock.stop();
    timers.clear(this);
  }

  /** Enlarges the content on high screens. */
  private fit(): void {
    const { node, middle, width } = this;
    middle.scale = Math.max(1, Math.min(node.height / middle.height, (node.width - 80) / width));
  }

  private open(width: number): void {
    this.width = width;
    this.fit();
    this.isTaken = false;
    this.middle.destroyChildren();
    this.middle.visible = true;
    this.rainbow.alpha = 1;
  }

  private say(words: string, place: { x: number; y: number; width: number; height: number }, size: number): void {
    const text = new Text();
    text.set({ words, size, font: 'title', color: night.text, align: 'center', valign: 'middle', mouseEnabled: false });
    this.middle.add(text.set({ ...place, flows: size < 100 }));
  }

  private choose(index: number): void {
    if (this.isTaken) return;
    this.isTaken = true;
    this.chosen = index;
    // The round itself shows whether the answer was right.
    this.hide();
    // The mascot needs the rainbow's place.
    this.rainbow.alpha = 0;
    this.answer(this.cards[index]!.value);
  }

  /** Shows the colours of the four cards in random order. */
  private askForInk(next: (right?: boolean) => void): void {
    const { word, ink } = this.cards[this.chosen]!;
    const isRemembered = this.kind === 1;
    this.open(isRemembered ? 1640 : 1680);
    const paper = new Drawing();
    if (isRemembered) {
      this.say('请选择刚才选项中的文字颜色？', { x: 158, y: 200, width: 1010, height: 180 }, 68);
      this.middle.add(
        new Text().set({
          words: word.word,
          size: wordSize(760, 200),
          font: 'title',
          color: night.text,
          align: 'center',
          valign: 'middle',
          x: 238,
          y: 400,
          width: 800,
          height: 260,
        }),
      );
    } else {
      this.say('下面的文字是什么颜色的？', { x: 310, y: 160, width: 1300, height: 110 }, 70);
      paper.rect(610, 290, 700, 270, { fill: color.paperEdge, radius: 56 });
      paper.rect(610, 282, 700, 266, { fill: color.white, radius: 56 });
      const written = inkText(word.word, ink.ink, wordSize(580, 200));
      this.middle.add(paper, written.set({ x: 650, y: 290, width: 620, height: 250 }));
    }
    // Long names need wider boxes.
    const size = wordSize(324, 76);
    const wide = size < 76 ? 380 : 256;
    const boxes = shuffle([0, 1, 2, 3]).map((card, place) => {
      const own = this.cards[card]!.ink;
      const option = new Option({ name: `colorAnswerBtn${card + 1}`, width: 256, height: 256 });
      if (isRemembered) {
        option.set({ x: 1210 + (place % 2) * 296, y: 250 + Math.floor(place / 2) * 296 });
        const swatch = new Drawing();
        swatch.rect(16, 16, 224, 214, { fill: own.ink, radius: 28 });
        option.add(swatch.set({ mouseEnabled: false }));
      } else {
        const x = 960 + (place - 1.5) * (wide + 40) - wide / 2;
        option.set({ x, y: 580, width: wide, height: 200, words: own.name, size });
      }
      return { option, own };
    });
    for (const { option, own } of boxes) {
      this.middle.add(option);
      option.on('click', this, () => {
        if (this.isTaken) return;
        this.isTaken = true;
        const isRight = own === ink;
        playMark(isRight);
        for (const box of boxes)
          box.option.state = box.own === ink ? 'right' : box.option === option ? 'wrong' : 'faded';
        if (isRight) this.rainbow.crawl(++this.right / (this.round.questions?.length ?? 1));
        else this.wrong++;
        this.clock.stop();
        this.round.settle(isRight);
        timers.once(VERDICT, this, () => {
          this.hide();
          next(isRight);
        });
      });
    }
  }
}

export const kindPictures = ['game3004/remember', 'game3004/recognise'] as const;
