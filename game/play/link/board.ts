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

/** A finger on a card. */
interface Finger {
  card: LinkCard;
  x: number;
  y: number;
  /** The string that the finger draws, once it has moved. */
  string?: Drawing;
}

/**
 * Cards with numbers and cards with beads. The pupil links two cards by tapping them, or by drawing a string from one
 * to the other. Emits 'choose' (card), 'pair' and 'wrong' (both cards). After a mistake both cards show digits and
 * beads.
 */
export class LinkBoard extends Box {
  /** Holds the cards. */
  readonly btnsBox = new Box();
  private chosen?: LinkCard;
  /** By touch id, in the order of the presses, because quick children use both thumbs. */
  private readonly fingers = new Map<number, Finger>();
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
    this.add(this.btnsBox);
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

  /** Deselects the chosen card, and removes strings that are being drawn. */
  letGo(): void {
    this.deselect();
    for (const id of this.fingers.keys()) this.lower(id);
  }

  private deselect(): void {
    if (this.chosen) this.chosen.state = 'plain';
    this.chosen = undefined;
  }

  /** Forgets a finger, and removes its string. */
  private lower(id: number): void {
    const { card, string } = this.fingers.get(id)!;
    this.fingers.delete(id);
    string?.destroy();
    card.lift(false);
  }

  /** Shows a string between two cards for `ms` milliseconds. */
  tie(from: Point, to: Point, ms: number): void {
    const string = this.addString();
    this.draw(string, holeOf(from), holeOf(to));
    timers.once(ms, string, () => string.destroy());
  }

  private addString(): Drawing {
    const string = new Drawing().set({ mouseEnabled: false });
    this.add(string);
    return string;
  }

  /** Draws a sagging string between two points. */
  private draw(string: Drawing, from: Point, to: Point): void {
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
    if (this.isLocked) return;
    this.fingers.set(id, { card, x, y });
    card.lift(true);
  }

  private move({ id, x, y }: Touch): void {
    const finger = this.fingers.get(id);
    if (!finger || (!finger.string && Math.hypot(x - finger.x, y - finger.y) <= SLIP)) return;
    finger.string ??= this.addString();
    this.draw(finger.string, holeOf(finger.card), this.fromStage(x, y));
  }

  private release(touch: Touch): void {
    if (!this.fingers.has(touch.id)) return;
    // A card that was pressed earlier counts first, even if its finger is lifted later.
    for (const [id, { string }] of this.fingers) {
      if (id === touch.id) break;
      if (!string) this.take(id, touch);
    }
    this.take(touch.id, touch);
  }

  /** Takes a finger's card, or the two cards between which the finger has drawn a string. */
  private take(id: number, { x, y }: Point): void {
    const finger = this.fingers.get(id);
    if (!finger) return;
    const { card, string } = finger;
    const { chosen } = this;
    this.lower(id);
    // The card's pair may have been found with another finger.
    if (this.isLocked || !this.cards.includes(card) || (!string && this.taps.repeats(card))) return;
    const target = string ? this.cardAt(this.fromStage(x, y)) : card;
    if (!target) return;
    if (target !== card) this.link(card, target);
    else if (chosen === card) this.deselect();
    else if (chosen) this.link(chosen, card);
    else this.choose(card);
  }

  private cardAt({ x, y }: Point): LinkCard | undefined {
    const [wide, high] = [(CARD.width + GAP) / 2, (CARD.height + GAP) / 2];
    return this.cards.find((card) => Math.abs(card.x - x) <= wide && Math.abs(card.y - y) <= high);
  }

  private choose(card: LinkCard): void {
    this.deselect();
    this.chosen = card;
    card.state = 'chosen';
    SoundManager.playSound('common/click');
    this.emit('choose', card);
  }

  private link(from: LinkCard, to: LinkCard): void {
    if (isOneKind(from.number, to.number)) return this.choose(to);
    this.deselect();
    const isRight = isPair(from.number, to.number);
    if (!isRight) for (const card of [from, to]) card.explain(LESSON);
    this.emit(isRight ? 'pair' : 'wrong', from, to);
  }
}

/** Returns the position of a card's hole. */
const holeOf = ({ x, y }: Point): Point => ({ x, y: y - HOLE });
