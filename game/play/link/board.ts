import { Box, Drawing, SLIP, timers, type Point, type Touch } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { DoubleTap } from '../../ui';
import { CARD, LinkCard, type CardLook } from './card';
import { isOneKind, isPair } from './rules';

const GAP = 16;
/** Distance from a card's centre up to the hole for the string. */
const HOLE = CARD.height / 2 - 10;
/** Milliseconds for which both cards are explained after a mistake. */
export const LESSON = 1500;

/**
 * Cards with numbers and cards with beads. The pupil links two cards by tapping them, or by drawing a string from one
 * to the other. Emits 'choose' (card), 'pair' and 'wrong' (both cards). After a mistake both cards show digits and
 * beads.
 */
export class LinkBoard extends Box {
  /** Holds the cards. */
  readonly btnsBox = new Box();
  private readonly string = new Drawing();
  private chosen?: LinkCard;
  private finger?: { id: number; card: LinkCard; x: number; y: number; isDrawing: boolean };
  private readonly taps = new DoubleTap();
  isLocked = false;

  constructor(
    numbers: readonly number[],
    columns: number,
    look: CardLook,
    private readonly color: string,
  ) {
    super();
    const rows = Math.ceil(numbers.length / columns);
    this.set({ width: columns * (CARD.width + GAP) - GAP, height: rows * (CARD.height + GAP) - GAP });
    this.add(this.btnsBox, this.string.set({ mouseEnabled: false }));
    numbers.forEach((number, i) => {
      const card = new LinkCard(number, look);
      card.set({
        x: (i % columns) * (CARD.width + GAP) + CARD.width / 2,
        y: Math.floor(i / columns) * (CARD.height + GAP) + CARD.height / 2,
      });
      card.on('press', this, this.press, card).on('move', this, this.move).on('release', this, this.release);
      this.btnsBox.add(card);
    });
  }

  get cards(): readonly LinkCard[] {
    return this.btnsBox.children as LinkCard[];
  }

  find(number: number): LinkCard | undefined {
    return this.cards.find((card) => card.number === number);
  }

  /** Deselects the chosen card, and removes a string that is being drawn. */
  letGo(): void {
    if (this.chosen) this.chosen.state = 'plain';
    this.chosen = undefined;
    this.finger?.card.lift(false);
    this.finger = undefined;
    this.string.clear();
  }

  /** Shows a string between two cards for `ms` milliseconds. */
  tie(from: Point, to: Point, ms: number): void {
    const string = new Drawing().set({ mouseEnabled: false });
    this.draw(holeOf(from), holeOf(to), string);
    this.add(string);
    timers.once(ms, string, () => string.destroy());
  }

  /** Draws a sagging string between two points. */
  private draw(from: Point, to: Point, string = this.string): void {
    const sag = 24 + Math.abs(to.x - from.x) * 0.12;
    const points = Array.from({ length: 13 }, (_, i) => {
      const share = i / 12;
      const y = from.y + (to.y - from.y) * share + 4 * sag * share * (1 - share);
      return [from.x + (to.x - from.x) * share, y];
    }).flat();
    string.clear();
    string.poly(points, { open: true, line: 'rgba(27,51,80,.35)', lineWidth: 16 });
    string.poly(points, { open: true, line: this.color, lineWidth: 9 });
    for (const { x, y } of [from, to]) string.circle(x, y, 10, { fill: this.color });
  }

  private press(card: LinkCard, { id, x, y }: Touch): void {
    if (this.isLocked || this.finger) return;
    this.finger = { id, card, x, y, isDrawing: false };
    card.lift(true);
  }

  private move(touch: Touch): void {
    const { finger } = this;
    if (finger?.id !== touch.id) return;
    finger.isDrawing ||= Math.hypot(touch.x - finger.x, touch.y - finger.y) > SLIP;
    if (finger.isDrawing) this.draw(holeOf(finger.card), this.fromStage(touch.x, touch.y));
  }

  private release(touch: Touch): void {
    const { finger, chosen } = this;
    if (finger?.id !== touch.id) return;
    const { card, isDrawing } = finger;
    this.finger = undefined;
    this.string.clear();
    card.lift(false);
    if (this.isLocked || (!isDrawing && this.taps.repeats(card))) return;
    const target = isDrawing ? this.cardAt(this.fromStage(touch.x, touch.y)) : card;
    if (!target) return;
    if (target !== card) this.link(card, target);
    else if (chosen === card) this.letGo();
    else if (chosen) this.link(chosen, card);
    else this.choose(card);
  }

  private cardAt({ x, y }: Point): LinkCard | undefined {
    const [wide, high] = [(CARD.width + GAP) / 2, (CARD.height + GAP) / 2];
    return this.cards.find((card) => Math.abs(card.x - x) <= wide && Math.abs(card.y - y) <= high);
  }

  private choose(card: LinkCard): void {
    this.letGo();
    this.chosen = card;
    card.state = 'chosen';
    SoundManager.playSound('common/click');
    this.emit('choose', card);
  }

  private link(from: LinkCard, to: LinkCard): void {
    if (isOneKind(from.number, to.number)) return this.choose(to);
    this.letGo();
    const isRight = isPair(from.number, to.number);
    if (!isRight) for (const card of [from, to]) card.explain(LESSON);
    this.emit(isRight ? 'pair' : 'wrong', from, to);
  }
}

/** Returns the position of a card's hole. */
const holeOf = ({ x, y }: Point): Point => ({ x, y: y - HOLE });
