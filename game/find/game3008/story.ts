import { Box, type Image, type Picture } from '../../../engine';
import { Story, type Tapped } from '../../play/numbered/story';
import { tokens } from '../../../art/tokens';
import { thousandSeparator } from '../../kit/format';
import { BigNumber } from '../../question';
import { Text } from '../../ui';

const DOOR = { x: 0, y: 10 };
const MOST = 6;
const PITCH = 60;
/** Heights of the bolts, relative to the door's centre. There are three on each side, and none in front of the code. */
const BOLTS = [-132, -70, 84] as const;
const RIM = 205;
const RATTLE = 150;
const UNKNOWN = '?';

const treasures: readonly Picture[] = [
  'game3008/crown',
  'game3008/kite',
  'game3008/teddy-bear',
  'game3008/trumpet',
  'game3008/cupcake',
  // The mascot has slept behind the door.
  'common/mascot-sleep',
];

const lastDigit = (text: string): string => /\d(?=\D*$)/.exec(text)?.[0] ?? UNKNOWN;

/** Makes a number for a picture of the story. */
const cardText = (value: string): BigNumber => {
  const label = new BigNumber();
  label.color = tokens.color.ink;
  label.showLong(thousandSeparator(value), { x: -60, y: -46, width: 120, height: 86 }, 52);
  return label;
};

const written = (words: string, width: number, height: number, size: number): Text => {
  const text = new Text();
  text.set({ words, size, font: 'tvhand', align: 'center', valign: 'middle', mouseEnabled: false });
  return text.set({ x: -width / 2, y: -height / 2 - 3, width, height });
};

/** The last digits of the right results are the code of a large door. Each digit opens a bolt. */
export class DoorStory extends Story {
  private count = MOST;
  /** Index of the digit that the current question belongs to, and whether it is the digit's last question. */
  private digit = 0;
  private isDue = false;
  /** The share of the digit's questions that are answered after this one. */
  private share = 1;
  private code: string[] = [];
  private answers: string[] = [];
  private readonly missed = new Set<number>();
  private slots: Text[] = [];
  private bolts: Image[] = [];
  /** Beads for digits that still have open questions. */
  private beads: Image[] = [];
  private door!: Box;
  private lock!: Image;

  protected start(n: number): void {
    this.count = Math.min(MOST, n);
    this.code = [];
    this.answers = [];
    this.missed.clear();
    this.place('game3008/rock', DOOR.x, DOOR.y + 2);
    this.place('game3008/cave', DOOR.x, DOOR.y);
    this.door = new Box();
    this.door.set({ x: DOOR.x, y: DOOR.y });
    this.add(this.door);
    this.door.add(this.place('game3008/door', 0, 0));
    const digits = Array.from({ length: this.count }, (_, i) => i);
    this.bolts = digits.map((i) => this.place('game3008/bolt', this.boltAt(i), DOOR.y + BOLTS[Math.floor(i / 2)]!));
    this.beads = [];
    this.slots = digits.map((i) => {
      const x = (i - (this.count - 1) / 2) * PITCH;
      const digit = written('', 52, 70, 56);
      const slot = new Box();
      const bead = this.place('common/bead-small-gold', x, 0, { visible: false });
      this.beads.push(bead);
      this.door.add(this.place('game3008/slot', x, 0, { scale: 0.8 }), bead, slot.set({ x }).add(digit));
      return digit;
    });
    this.lock = this.place('game3008/lock', 0, 122);
    this.door.add(this.lock);
    const mouse = this.place('game3008/mouse', 410, 150);
    this.hero = mouse;
    this.cast = [mouse];
    this.place('game3008/lamp', 330, 140);
  }

  override question(i: number, n: number): void {
    const digitOf = (question: number) => Math.ceil((question * this.count) / n) - 1;
    this.digit = digitOf(i);
    this.isDue = i === n || digitOf(i + 1) !== this.digit;
    const all = Array.from({ length: n }, (_, at) => at + 1).filter((one) => digitOf(one) === this.digit);
    this.share = (all.indexOf(i) + 1) / all.length;
  }

  /** Lets the card fly to the code, where it shows its digit. */
  goOn(_p: number, { x, y, value }: Tapped): void {
    const { digit } = this;
    const card = new Box();
    card.add(this.place('game3008/card', 0, 0), cardText(value));
    this.add(card.set({ x, y, mouseEnabled: false }));
    const slot = (digit - (this.count - 1) / 2) * PITCH;
    this.fly(card, DOOR.x + slot, DOOR.y, 80, 420, () => {
      card.destroy();
      this.settle(value);
    });
  }

  /** Drops the card. Its digit stays unknown. */
  mishap(_k: number, { x, y, value, answer }: Tapped): void {
    const card = new Box();
    card.add(this.place('game3008/card', 0, 0), cardText(value));
    this.add(card.set({ x, y: y - 60, mouseEnabled: false }));
    this.slide(card, { rotation: 70, y: y + 260 }, 600, () => card.destroy());
    this.missed.add(this.digit);
    this.shake(this.lock, 10);
    this.settle(answer);
  }

  /** Shows the digit after its last question, unless one of its questions was wrong. */
  private settle(answer: string): void {
    const { digit, isDue } = this;
    this.answers[digit] = lastDigit(answer);
    const isMissed = this.missed.has(digit);
    const bead = this.beads[digit]!;
    if (!isDue) {
      this.sound('common/bead');
      if (isMissed) return;
      bead.visible = true;
      return this.drawBack(digit, this.share);
    }
    bead.visible = false;
    this.code[digit] = isMissed ? UNKNOWN : this.answers[digit];
    this.slots[digit]!.words = this.code[digit];
    if (!isMissed) this.drawBack(digit);
  }

  private drawBack(digit: number, share = 1): void {
    this.sound('game3008/bolt');
    this.slide(this.bolts[digit]!, { x: this.boltAt(digit) + (digit % 2 ? 1 : -1) * 66 * share }, 260);
  }

  private boltAt(digit: number): number {
    return DOOR.x + (digit % 2 ? 1 : -1) * Math.sqrt(RIM ** 2 - BOLTS[Math.floor(digit / 2)]! ** 2);
  }

  /** Unknown digits rattle until they are found. Then the door opens, and the code decides what is behind it. */
  won(): void {
    const unknown = this.slots.flatMap((_, i) => (this.code[i] === UNKNOWN ? [i] : []));
    if (unknown.length) this.sound('game3008/rattle');
    unknown.forEach((digit, i) =>
      this.later((i + 1) * RATTLE, () => {
        this.slots[digit]!.words = this.answers[digit]!;
        this.drawBack(digit);
      }),
    );
    const sum = this.answers.reduce((all, digit) => all + (Number(digit) || 0), 0);
    const gift = this.place('game3008/gift', DOOR.x, DOOR.y + 70, { scale: 0.6, visible: false });
    this.later(unknown.length * RATTLE + 60, () => {
      this.lock.skin = 'game3008/lock-open';
      this.sound('game3008/open');
      gift.visible = true;
      this.insert(gift, this.children.indexOf(this.door));
      this.swing();
    });
    this.later(unknown.length * RATTLE + 640, () => {
      this.add(gift);
      gift.skin = treasures[sum % treasures.length]!;
      this.grow(gift, 1.1);
      this.hop(this.hero!, 50, 2);
    });
  }

  /** Opens the door at its left hinge. */
  private swing(): void {
    const { door } = this;
    for (const part of door.children) part.x += 205;
    door.x -= 205;
    this.slide(door, { scaleX: 0.1 }, 560);
  }
}
