import {
  Box,
  Drawing,
  Image,
  NumberLabel,
  to,
  together,
  tween,
  type Picture,
  type Step,
  type Touch,
} from '../../engine';
import { tokens } from '../../art/tokens';
import { playBead } from './sounds';
import { vabacus } from './vabacus';

const { color, motion } = tokens;
const { board } = tokens.abacus;
const [WIDE, HIGH] = board.bead;
const UPPER = 5;
/** Height below the board for the digits of the rods. */
const DIGITS = 74;
/** Greatest distance in pixels at which a finger still holds a bead. */
const REACH = 90;

/** A bead of the virtual abacus. Line 5 is the upper one. Lines 1 to 4 are the lower ones, from the beam down. */
export class BoardBead extends Image {
  readonly initY: number;
  /** Current value: 0 at rest, 1 or 5 at the beam. */
  val = 0;
  isHeld = false;
  /** Position when the finger came down. */
  sourceY = 0;
  /** Beads of the same rod that move with it. */
  relates: BoardBead[] = [];

  constructor(readonly line: number) {
    super();
    this.initY = line === UPPER ? board.upperRest : board.lowerRest[line - 1]!;
    this.set({ name: `b${line}`, y: this.initY });
  }

  get beamY(): number {
    return this.line === UPPER ? this.initY + board.upperTravel : this.initY - board.lowerTravel;
  }

  /** Position that belongs to its current value. */
  get home(): number {
    return this.val ? this.beamY : this.initY;
  }

  set isSet(isSet: boolean) {
    this.val = isSet ? (this.line === UPPER ? 5 : 1) : 0;
  }
}

/** How to read the digits below the rods. Rods are counted from the right. */
export interface Reading {
  /** Rod of the units. The rods to its right are decimals. */
  unit: number;
  /** A separate number at the left, which reaches down to the rod `from`. */
  quotient?: { unit: number; from: number };
}

interface Grip {
  bead: BoardBead;
  /** Distance from the bead's edge to the finger. */
  offset: number;
}

/**
 * A whole abacus with all its beads. Children push them to the beam and back, with as many fingers as they like. The
 * digit of each rod is shown below it. Emits 'change' when beads have come to rest.
 */
export class BeadBoard extends Box {
  /** Whether touches are ignored. */
  locked = false;
  /** Whether the pupil has moved beads since the board was set. */
  userAbacusStatus = false;
  protected readonly rods: readonly { box: Box; beads: readonly BoardBead[]; digit: NumberLabel }[];
  protected readonly points = new Drawing();
  private readonly bg = new Image();
  private readonly beadTouchs = new Map<number, Grip>();

  constructor(readonly count: 9 | 11 = 9) {
    super();
    const places = count === 9 ? board.rodX9 : board.rodX11;
    this.add(this.bg);
    this.rods = places.map((x, rod) => {
      const box = new Box();
      box.set({ name: `c${rod}`, x, y: board.rodTop });
      const beads = [1, 2, 3, 4, UPPER].map((line) => new BoardBead(line));
      box.add(...beads);
      const digit = new NumberLabel();
      digit.set({ name: `rc${rod}`, fontSize: 52, align: 'center', x, y: board.height + 26, width: WIDE, height: 64 });
      this.add(box, digit);
      return { box, beads, digit };
    });
    this.add(this.points);
    this.setStyle();
    this.set({ width: this.bg.width, height: board.height + 14 + DIGITS });
    this.on('press', this, this.onMouseDown).on('move', this, this.onMouseMove).on('release', this, this.onMouseUp);
    this.showDigits();
  }

  /** Digits of the rods, units first. */
  get digits(): number[] {
    return this.rods.map(({ beads }) => beads.reduce((sum, { val }) => sum + val, 0));
  }

  get val(): string {
    return this.digits
      .reverse()
      .join('')
      .replace(/^0+(?=\d)/, '');
  }

  /** Returns the horizontal centre of a rod's beads. */
  rodX(rod: number): number {
    return this.rods[rod]!.box.x + WIDE / 2;
  }

  /** Shows the beads in the colours of the settings. */
  setStyle(): void {
    const { style } = vabacus;
    const [marked, other] = style.split('_');
    const isPale = style === 'red_black';
    this.bg.skin = isPale ? `common/board-${this.count}-pale` : `common/board-${this.count}`;
    this.rods.forEach(({ beads }, rod) => {
      for (const bead of beads)
        bead.skin = `common/bead-board-${bead.line === 1 && rod % 3 === 2 ? marked : other}` as Picture;
    });
  }

  /** Sets all rods to 0. */
  clear(): void {
    this.setBg([]);
  }

  unlock(): void {
    this.locked = false;
  }

  /**
   * Shows these digits, units first. Beads that are being held are released, whether by a finger or by the hand of an
   * example.
   */
  setBg(digits: readonly number[], ms = 0): void {
    for (const { beads } of this.rods) for (const bead of beads) if (bead.isHeld) this.canceledBead(bead);
    this.beadTouchs.clear();
    this.userAbacusStatus = false;
    this.rods.forEach(({ beads }, rod) => {
      const digit = digits[rod] ?? 0;
      for (const bead of beads) {
        bead.isSet = bead.line === UPPER ? digit >= 5 : digit % 5 >= bead.line;
        if (ms && bead.y !== bead.home) tween<BoardBead>(bead, { y: bead.home }, ms);
        else if (!ms) tween<BoardBead>(bead, { y: bead.home }, 1).finish();
      }
    });
    this.showDigits();
  }

  // ---- fingers

  private beadAt(touch: Touch): BoardBead | undefined {
    const { x, y } = this.fromStage(touch.x, touch.y);
    const rod = this.rods.find(({ box }) => Math.abs(x - box.x - WIDE / 2) <= WIDE / 2 + 6);
    const far = (bead: BoardBead) => Math.abs(y - board.rodTop - bead.y - HIGH / 2);
    const [nearest] = (rod?.beads ?? []).filter(({ isHeld }) => !isHeld).sort((a, b) => far(a) - far(b));
    return nearest && far(nearest) <= REACH ? nearest : undefined;
  }

  private beadsOf(bead: BoardBead): readonly BoardBead[] {
    return this.rods.find(({ box }) => box === bead.parent)!.beads;
  }

  onMouseDown(touch: Touch): void {
    const bead = this.locked ? undefined : this.beadAt(touch);
    if (!bead) return;
    bead.relates = [];
    if (bead.line !== UPPER) {
      // Beads that are in its way have to move first.
      const step = bead.val ? 1 : -1;
      const lower = this.beadsOf(bead).slice(0, 4);
      for (let i = bead.line - 1 + step; lower[i] && lower[i]!.val === bead.val && !lower[i]!.isHeld; i += step)
        bead.relates.push(lower[i]!);
    }
    for (const one of [bead, ...bead.relates]) {
      tween<BoardBead>(one, { y: one.home }, 1).finish();
      this.selectedBead(one);
    }
    bead.sourceY = bead.y;
    this.beadTouchs.set(touch.id, { bead, offset: this.fromStage(touch.x, touch.y).y - bead.y });
  }

  onMouseMove(touch: Touch): void {
    const grip = this.beadTouchs.get(touch.id);
    if (this.locked || !grip) return;
    const { bead, offset } = grip;
    const [top, bottom] = [bead.initY, bead.beamY].sort((a, b) => a - b) as [number, number];
    const y = Math.max(top, Math.min(bottom, this.fromStage(touch.x, touch.y).y - offset));
    const way = y - bead.y;
    if (!way) return;
    for (const one of [bead, ...bead.relates]) one.y += way;
    this.userAbacusStatus = true;
  }

  onMouseUp(touch: Touch): void {
    const grip = this.beadTouchs.get(touch.id);
    if (!grip) return;
    this.beadTouchs.delete(touch.id);
    const { bead } = grip;
    const isBetween = bead.y !== bead.initY && bead.y !== bead.beamY;
    if (bead.y === bead.sourceY && !isBetween) {
      const { val } = this;
      for (const one of [bead, ...bead.relates]) this.canceledBead(one);
      this.closeGap(bead);
      if (this.val !== val) this.tellChange();
      return;
    }
    const [top, bottom] = [bead.initY, bead.beamY].sort((a, b) => a - b) as [number, number];
    this.toPlaceBead(bead, bottom - bead.y >= bead.y - top ? top : bottom);
  }

  /** Slides a bead to one of its two ends, together with the beads that move with it. */
  toPlaceBead(bead: BoardBead, y: number): void {
    playBead();
    for (const one of [bead, ...bead.relates]) {
      one.isSet = y === bead.beamY;
      tween<BoardBead>(one, { y: one.home }, motion.snapBead, 'linear', () => this.onCompleteToPlace(one));
    }
  }

  private onCompleteToPlace(bead: BoardBead): void {
    this.canceledBead(bead);
    this.closeGap(bead);
    this.tellChange();
  }

  /** Two fingers on one rod may have left a gap, which is impossible with real beads. */
  private closeGap(bead: BoardBead): void {
    const lower = this.beadsOf(bead).slice(0, 4);
    if (lower.some(({ isHeld }) => isHeld)) return;
    lower.forEach((one, i) => {
      if (i && !lower[i - 1]!.val) one.isSet = false;
      one.y = one.home;
    });
  }

  private tellChange(): void {
    this.showDigits();
    this.emit('change', this.val);
  }

  // ---- how it looks

  /** Marks a bead that is being moved. */
  selectedBead(bead: BoardBead): void {
    bead.isHeld = true;
    if (bead.children.length) return;
    const ring = new Image();
    ring.set({ skin: 'vabacus/held', x: -12, y: -12, mouseEnabled: false });
    bead.add(ring);
    bead.zOrder = 1;
  }

  canceledBead(bead: BoardBead): void {
    bead.isHeld = false;
    bead.destroyChildren();
    bead.zOrder = 0;
  }

  get reading(): Reading {
    return { unit: 0 };
  }

  protected showDigits(): void {
    const { digits, points, reading } = this;
    const { unit, quotient } = reading;
    const from = quotient?.from ?? digits.length;
    const highest = digits.findLastIndex((digit) => digit > 0);
    const rest = digits.slice(0, from).findLastIndex((digit) => digit > 0);
    // When a division has used up its dividend, nothing is left to read there.
    const restTop = quotient && rest < 0 ? -1 : Math.max(rest, unit);
    const top = Math.max(highest, quotient?.unit ?? 0);
    const inkOf = (rod: number) => {
      if (rod >= from) return rod <= top ? color.sky : color.paperEdge;
      return rod <= restTop ? color.ink : color.paperEdge;
    };
    this.rods.forEach(({ digit }, rod) => digit.set({ text: digits[rod]!, color: inkOf(rod) }));
    points.clear();
    const point = (rod: number, fill: string) =>
      points.circle((this.rodX(rod) + this.rodX(rod - 1)) / 2, board.height + 76, 8, { fill });
    if (unit && restTop >= unit && unit <= from) point(unit, color.ink);
    if (quotient && quotient.from < quotient.unit) point(quotient.unit, color.sky);
  }

  /** Returns an animation that moves beads along their rod, to the beam or back. */
  protected slide(beads: readonly BoardBead[], isSet: boolean, ms: number): Step {
    return together(...beads.map((bead) => to(bead, { y: isSet ? bead.beamY : bead.initY }, ms)));
  }
}
