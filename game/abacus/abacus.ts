import { Box, Drawing, pool, type Touch } from '../../engine';
import type { Picture } from '../../art/addresses';
import { tokens } from '../../art/tokens';
import { AbacusBead } from './bead';
import { isSet, LINES, rodsOf, slideBead, tapBead } from './beads';
import { $_configs } from '../kit/records';
import { normalizeAnswer } from '../../protocol/marking';
import { playBead } from './sounds';

export const AbacusStyle = { Bead: 0, Empty: 1 } as const;
export type AbacusStyle = (typeof AbacusStyle)[keyof typeof AbacusStyle];

export type BeadColor = keyof typeof tokens.bead;

/** Look of an abacus. Each page passes its own. */
export interface AbacusLook {
  color?: BeadColor;
  /** Background on which the abacus is shown. */
  ground?: 'night' | 'paper';
  /** Whether the first lower bead of the units is red. */
  redUnit?: boolean;
  /** Whether the number's sign is shown to the left of the rods. */
  operator?: boolean;
}

export interface BoardLook extends AbacusLook {
  /** Number of rods for decimals. If there are any, one more rod stands for the point. */
  decimals?: number;
  /** When a tap moves a bead: immediately, or on a board that can be dragged, only when the finger is lifted. */
  tapOn?: 'press' | 'click';
}

const { beam, beamGap, columnGap, dotRadius, rod, left, right } = tokens.abacus;
const SIZES = { [AbacusStyle.Bead]: tokens.abacus.bead, [AbacusStyle.Empty]: tokens.abacus.beadEmpty };
/** Pixels by which the rods stick out above and below the beads. */
export const ROD_END = 16;
/** Pixels by which a finger may miss the outer beads. */
const TOUCH_MARGIN = 48;
/** Pixels along a rod after which a finger slides the bead. */
const SLIDE = 36;

/** A finger on a board. */
interface Grip {
  bead: AbacusBead;
  /** Digit on the rod when the finger came down. */
  before: number;
  x: number;
  y: number;
  slid: boolean;
}
/** Size of the number's sign. It decides the answer, so it is as large as a bead. */
const SIGN = { size: 160, line: 44, gap: 24 };
const OPERATOR_SPACE = SIGN.size + SIGN.gap;

const grounds = {
  night: { beam: tokens.night.beam, rod: tokens.night.rod, text: tokens.night.text },
  paper: { beam: tokens.color.inkSoft, rod: tokens.color.paperEdge, text: tokens.color.ink },
};
const groundNow = () => ($_configs.bgcolorType ? 'paper' : 'night');

/**
 * Shows a number as beads, or an empty board on which the pupil sets a number by tapping or sliding.
 *
 * The getters for sizes include the view's scale, so that callers get the sizes on the screen.
 */
export class Abacus extends Box {
  /** Beads of each rod, with the rods from left to right. */
  beads: AbacusBead[][] = [];
  /** Character of each rod, from left to right: a digit or the decimal point. */
  valStringArr: string[] = [];
  /** Whether taps move beads. */
  isDrawEnabled = false;

  private style: AbacusStyle = AbacusStyle.Bead;
  private minus = '';
  private readonly frame = new Drawing();
  /** Holds the beads. On a board it receives the touches, so that there are no gaps between the beads. */
  private readonly rack = new Box();
  /** Holds the beads that are set, in front of all empty places. */
  private readonly loose = new Box();
  private readonly operator = new Drawing();
  private readonly grips = new Map<number, Grip>();

  constructor() {
    super();
    this.rack.set({ x: -TOUCH_MARGIN, y: -TOUCH_MARGIN, mouseEnabled: false });
    this.loose.set({ x: -TOUCH_MARGIN, y: -TOUCH_MARGIN });
    this.operator.mouseEnabled = false;
    this.add(this.frame, this.rack, this.loose, this.operator);
  }

  /** The number as text, joined from the characters of the rods. A calculation could lose digits. */
  get val(): string {
    return normalizeAnswer(this.minus + this.valStringArr.join(''));
  }

  get contentWidth(): number {
    return this.fullWidth * this.scaleX;
  }

  get contentHeight(): number {
    return (5 * this.beadHeight + beam + 2 * beamGap) * this.scaleY;
  }

  /** Pixels by which the beam sticks out to the left of the first rod. */
  get spaceLeft(): number {
    return left * this.scaleX;
  }

  /** The same, including the room for the number's sign. */
  get spaceLeftIncludeOperator(): number {
    return (left + OPERATOR_SPACE) * this.scaleX;
  }

  get spaceRight(): number {
    return right * this.scaleX;
  }

  get beadWidth(): number {
    return SIZES[this.style][0];
  }

  get beadHeight(): number {
    return SIZES[this.style][1];
  }

  /** Shows a number given as text. */
  init(text: string, look: AbacusLook = {}): void {
    this.columnsRecover();
    this.style = AbacusStyle.Bead;
    this.minus = text.startsWith('-') ? '-' : '';
    this.valStringArr = rodsOf(text);
    const unit = (text.includes('.') ? this.valStringArr.indexOf('.') : this.valStringArr.length) - 1;
    const skin: Picture = `common/bead-${look.color ?? 'gold'}`;
    this.beads = this.valStringArr.map((sign, column) =>
      LINES.filter((line) => isSet(Number(sign), line)).map((line) =>
        this.createBead(column, line, look.redUnit && column === unit && line === 1 ? 'common/bead-red' : skin),
      ),
    );
    this.drawFrame(look);
    if (look.operator && /^[+-]/.test(text)) this.showOperator(text.charAt(0), look.ground);
  }

  /** Shows an empty board with this many rods, including the one for the decimal point. */
  drawingBoard(rods: number, look: BoardLook = {}): void {
    this.columnsRecover();
    this.style = AbacusStyle.Empty;
    this.isDrawEnabled = true;
    this.valStringArr = Array.from({ length: rods }, () => '0');
    if (look.decimals) this.valStringArr[rods - 1 - look.decimals] = '.';
    const skin: Picture = `common/bead-empty-${look.ground ?? groundNow()}`;
    this.beads = this.valStringArr.map((sign, column) =>
      sign === '.'
        ? []
        : LINES.map((line) => this.createBead(column, line, skin, `common/bead-${look.color ?? 'gold'}`)),
    );
    this.drawFrame(look);

    this.rack.set({
      width: this.fullWidth + 2 * TOUCH_MARGIN,
      height: this.contentHeight / this.scaleY + 2 * TOUCH_MARGIN,
      mouseEnabled: true,
    });
    const taps = look.tapOn !== 'click';
    this.rack.offAll().on('press', this, this.onPress, taps).on('move', this, this.onMove, taps);
    if (!taps) this.rack.on('click', this, this.onClick);
  }

  /** Called when a bead of a board is tapped. */
  onBeadClick(bead: AbacusBead): void {
    if (!this.isDrawEnabled) return;
    this.setRod(bead, tapBead(this.digitOf(bead), bead.lineIndex));
  }

  /** Sets all rods of a board back to 0. */
  reset(): void {
    if (!this.isDrawEnabled) return;
    // Fingers that are still on a bead no longer move it.
    this.grips.clear();
    for (const bead of this.beads.flat()) if (bead.isDrew) bead.drewCancel();
    this.valStringArr = this.valStringArr.map((sign) => (sign === '.' ? sign : '0'));
    this.emit('change', this.val);
  }

  /** Slides the beads of a board to this number. After that, the pupil can't move them any more. */
  solve(text: string): void {
    this.isDrawEnabled = false;
    // The number may have fewer decimals than the board.
    const point = this.valStringArr.indexOf('.');
    const decimals = point < 0 ? 0 : this.valStringArr.length - 1 - point;
    const [whole = '', fraction = ''] = text.split('.');
    const digits = rodsOf(decimals ? `${whole}.${fraction.padEnd(decimals, '0')}` : text).reverse();
    for (const bead of this.beads.flat())
      if (bead.isDrew !== isSet(Number(digits[bead.columnIndex] ?? 0), bead.lineIndex)) bead.drewToggle();
  }

  /** Returns the beads of the rod at this place, counted from the right. */
  findBeadsByColumn(place: number): AbacusBead[] | undefined {
    return this.beads[this.beads.length - 1 - place];
  }

  /** Shows a sign to the left of the rods. */
  showOperator(text: string, ground: AbacusLook['ground'] = groundNow()): void {
    const { size, line } = SIGN;
    const look = { fill: grounds[ground].text, radius: line / 3 };
    const bar = (size - line) / 2;
    this.operator.clear().rect(0, bar, size, line, look);
    if (text === '+') this.operator.rect(bar, 0, line, size, look);
    this.operator.set({ x: -left - OPERATOR_SPACE, y: (this.contentHeight / this.scaleY - size) / 2 });
  }

  /** Returns the beads to the pool. */
  columnsRecover(): void {
    for (const bead of this.beads.flat()) pool.give('abacusBead', bead);
    this.beads = [];
    this.valStringArr = [];
    this.minus = '';
    this.isDrawEnabled = false;
    this.grips.clear();
    this.frame.clear();
    this.rack.set({ width: 0, height: 0, mouseEnabled: false });
    this.operator.clear();
  }

  /** Resets everything to the state of a new abacus. */
  clear(): void {
    this.columnsRecover();
    this.style = AbacusStyle.Bead;
    this.scale = 1;
  }

  override recycle(): void {
    this.clear();
    super.recycle();
  }

  override destroy(): void {
    if (!this.destroyed) this.columnsRecover();
    super.destroy();
  }

  private get fullWidth(): number {
    return Math.max(0, this.valStringArr.length * this.pitch - columnGap);
  }

  private get pitch(): number {
    return this.beadWidth + columnGap;
  }

  /** Upper edge of the lower beads. */
  private get lowerTop(): number {
    return this.beadHeight + beam + 2 * beamGap;
  }

  private createBead(column: number, lineIndex: number, skin: Picture, drewSkin?: Picture): AbacusBead {
    const { beadWidth: width, beadHeight: height } = this;
    const bead = pool.take('abacusBead', () => new AbacusBead());
    const x = TOUCH_MARGIN + column * this.pitch;
    const y = TOUCH_MARGIN + (lineIndex === 0 ? 0 : this.lowerTop + (lineIndex - 1) * height);
    bead.init({ skin, drewSkin, x, y, width, height, columnIndex: this.valStringArr.length - 1 - column, lineIndex });
    this.rack.add(bead);
    if (drewSkin) this.loose.add(bead.full);
    return bead;
  }

  private digitOf(bead: AbacusBead): number {
    return Number(this.valStringArr[this.valStringArr.length - 1 - bead.columnIndex]);
  }

  /**
   * Sets a rod to a digit. All its beads change immediately. None of them waits for the finger to be lifted, because
   * that event may never arrive.
   */
  private setRod(touched: AbacusBead, digit: number): void {
    const column = this.valStringArr.length - 1 - touched.columnIndex;
    playBead();
    this.valStringArr[column] = String(digit);
    for (const one of this.beads[column] ?? []) if (one.isDrew !== isSet(digit, one.lineIndex)) one.drewToggle();
    touched.flash();
    this.emit('change', this.val);
  }

  private beadAt(touch: Touch): AbacusBead | undefined {
    const { x, y } = this.fromStage(touch.x, touch.y);
    const column = Math.floor((x + columnGap / 2) / this.pitch);
    const line = Math.ceil((y - this.lowerTop) / this.beadHeight);
    const rods = this.beads[Math.min(Math.max(column, 0), this.beads.length - 1)];
    return rods?.[y < this.lowerTop - beamGap ? 0 : Math.min(Math.max(line, 1), 4)];
  }

  private onPress(taps: boolean, touch: Touch): void {
    const bead = this.beadAt(touch);
    this.grips.delete(touch.id);
    if (!bead || !this.isDrawEnabled) return;
    const { x, y } = this.fromStage(touch.x, touch.y);
    this.grips.set(touch.id, { bead, before: this.digitOf(bead), x, y, slid: false });
    if (taps) this.onBeadClick(bead);
  }

  private onMove(taps: boolean, touch: Touch): void {
    const grip = this.grips.get(touch.id);
    if (!grip || !this.isDrawEnabled) return;
    const { bead, before } = grip;
    const { x, y } = this.fromStage(touch.x, touch.y);
    const way = y - grip.y;
    const isSlide = grip.slid || Math.abs(way) > Math.abs(x - grip.x);
    // Keeps a slide from scrolling the list that may contain the board.
    if (isSlide) touch.stop();
    // On a board that can be dragged, other movements only drag it.
    if (Math.abs(way) < SLIDE || !(isSlide || taps)) return;
    grip.slid = true;
    grip.y = y;
    const digit = slideBead(this.digitOf(bead), bead.lineIndex, way > 0 === (bead.lineIndex === 0), before);
    if (digit !== this.digitOf(bead)) this.setRod(bead, digit);
  }

  private onClick(touch: Touch): void {
    const grip = this.grips.get(touch.id);
    if (grip && !grip.slid) this.onBeadClick(grip.bead);
  }

  /** Draws the rods, the beam, and a red dot on the last rod and on every third one before it. */
  private drawFrame({ ground = groundNow() }: AbacusLook): void {
    const { frame, beadWidth, fullWidth } = this;
    const colors = grounds[ground];
    const height = this.contentHeight / this.scaleY;
    const middle = (column: number) => column * this.pitch + beadWidth / 2;
    this.valStringArr.forEach((sign, column) => {
      if (sign === '.') frame.circle(middle(column), height - 20, 20, { fill: colors.text });
      else frame.line(middle(column), -ROD_END, middle(column), height + ROD_END, colors.rod, rod);
    });
    const beamY = this.beadHeight + beamGap + beam / 2;
    frame.line(-left, beamY, fullWidth + right, beamY, colors.beam, beam);
    for (let column = this.valStringArr.length - 1; column >= 0; column -= 3) {
      frame.circle(middle(column), beamY, dotRadius, {
        fill: tokens.abacus.dot,
        line: tokens.color.white,
        lineWidth: 3,
      });
    }
  }
}
