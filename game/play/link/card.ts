import { Image, NumberLabel, timers, tween, type Node, type Picture } from '../../../engine';
import { AbacusPicture } from '../../abacus/picture';

export const CARD = { width: 250, height: 205 };
/** Area of the paper inside the frame. */
const PAPER = { x: 24, y: 22, width: 202, height: 160 };
/** Top and height of the rods in the picture of the abacus. */
const RODS = { top: 14, height: 167 };
/** Font sizes by the number of digits. */
const SIZES = [128, 116, 96, 76] as const;

export type CardState = 'plain' | 'chosen' | 'right' | 'wrong';
/** Pictures of a game's cards, all of one size. If a round can pause, `shutter` hides the beads meanwhile. */
export type CardLook = Readonly<Record<CardState, Picture>> & {
  readonly shutter?: Picture;
  /** See `AbacusPicture`. */
  readonly redUnit?: boolean;
};

/** A card with a number, positioned by its centre. Numbers below 0 are shown as beads. */
export class LinkCard extends Image {
  /** Keeps the card's text while the board is paused. */
  readonly dataSource: { label2?: string } = {};
  private readonly digits = new NumberLabel();
  private abacus?: AbacusPicture;
  private written = '';
  private shown: CardState = 'plain';

  constructor(
    readonly number: number,
    private readonly look: CardLook,
  ) {
    super();
    this.set({ name: `card${number}`, skin: look.plain, ...CARD, anchorX: 0.5, anchorY: 0.5 });
    this.digits.set({ align: 'center', valign: 'middle', mouseEnabled: false });
    this.add(this.digits);
    if (number < 0) {
      this.showBeads();
      const { shutter } = look;
      if (shutter) this.add(new Image().set({ name: 'pause_abacus', skin: shutter, ...PAPER, visible: false }));
    }
    this.label = String(number);
  }

  get label(): string {
    return this.written;
  }
  set label(value: string) {
    this.written = value;
    this.digits.text = value && this.number > 0 ? value : '';
    this.lay();
  }

  get state(): CardState {
    return this.shown;
  }
  set state(value: CardState) {
    this.shown = value;
    this.skin = this.look[value];
  }

  /** Shows the number in digits and in beads for a while, so that the pupil learns from a mistake. */
  explain(ms: number): void {
    this.state = 'wrong';
    this.digits.text = String(Math.abs(this.number));
    this.showBeads();
    this.lay(true);
    timers.once(ms, this, this.endLesson);
  }

  private endLesson(): void {
    if (this.state === 'wrong') this.state = 'plain';
    if (this.number > 0) {
      this.abacus?.destroy();
      this.abacus = undefined;
    }
    this.label = this.written;
  }

  /** Enlarges the card while a finger is on it. */
  lift(isUp: boolean): void {
    tween<Node>(this, { scale: isUp ? 1.05 : 1 }, 90, 'cubicOut');
  }

  private showBeads(): void {
    if (this.abacus) return;
    this.abacus = new AbacusPicture();
    this.abacus.redUnit = !!this.look.redUnit;
    this.abacus.value = Math.abs(this.number);
    this.abacus.setBgSkin('');
    this.insert(this.abacus.set({ name: 'abacus', mouseEnabled: false }), 0);
  }

  /** Places digits and beads. After a mistake both are visible: short numbers beside their beads, long ones below. */
  private lay(isExplained = false): void {
    const { digits, abacus } = this;
    const { length } = String(Math.abs(this.number));
    const low = isExplained && length > 2 ? 56 : 0;
    const right = isExplained && length <= 2 ? PAPER.width / 2 : 0;
    const fontSize = low ? 60 : right && length > 1 ? 78 : SIZES[length - 1]!;
    digits.set({ ...PAPER, x: PAPER.x + right, width: PAPER.width - right, fontSize });
    if (low) digits.set({ y: PAPER.y + PAPER.height - low - 4, height: low });
    if (!abacus) return;
    const scale = (PAPER.height - low - 6) / RODS.height;
    abacus.set({
      scale,
      x: PAPER.x + (PAPER.width - right - abacus.bg.width * scale) / 2,
      y: PAPER.y + 3 - RODS.top * scale,
    });
  }
}
