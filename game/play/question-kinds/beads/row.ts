import { Box, Button, Label, Panel, stage, timers } from '../../../../engine';
import type { Abacus, AbacusLook } from '../../../abacus/abacus';
import { isRight, normalizeAnswer, unsigned } from '../../../../protocol/marking';
import { playKey } from '../../../abacus/sounds';
import { $_color } from '../../../kit/contest';
import type { Room } from '../../../question';
import { narrowScale } from '../../../ui';
import { extentOf, giveAbacus, takeAbacus } from './place';
import { sealFor } from '../wrong-sheet';
import { boardSizes } from './size';

/** Pixels between two boards at scale 1. */
const GAP = 80;
/** Limits of the gap in a long row, as factors of `GAP`. It depends on how many boards are visible. */
const LEAST = 0.5;
const MOST = 2;
/** Height of the text above each board at scale 1. */
const CAPTION = 170;
const CAPTION_SIZE = 140;
/** A single board fills its room. Boards with captions are in a row that may be wider than the screen. */
const scales = { single: { largest: 1.13, smallest: 0 }, row: { largest: 0.8, smallest: 0.65 } };
const ARROW = 106;
/** Additional pixels above and below the boards, for moving beads and for the ring around a touched one. */
const RIM = 64;
/** Milliseconds after which a held arrow moves on by another board. */
const STEP = 450;
/** Milliseconds after the last movement before the row comes to rest. */
const REST = 120;
/** Share of a board's width that a finger may drag without moving on to the next board. */
const SWIPE = 0.15;

interface Column {
  node: Box;
  board: Abacus;
  touched: boolean;
  /** True if the right answer is 0, which needs no tap. */
  isZero: boolean;
}

/**
 * Boards on which the pupil sets numbers. A row that is too wide can be dragged, or moved with the arrows at its ends.
 */
export class BoardRow extends Box {
  private columns: Column[] = [];
  private isRow = false;
  /** Distance from board to board, in a row that moves. */
  private pitch = 0;
  /** Index of the board at the left edge when the row is at rest. */
  private first = 0;
  /** Invisible end of the row, behind the last board. */
  private readonly end = new Box();
  private readonly panel = new Panel();
  private readonly btnLeft = new Button();
  private readonly btnRight = new Button();

  constructor() {
    super();
    this.panel.set({ name: 'boards', scrollBar: false });
    this.panel.add(this.end);
    this.btnLeft.set({ name: 'btnLeft', skin: 'exam/side-left-normal' });
    this.btnRight.set({ name: 'btnRight', skin: 'exam/side-right-normal' });
    this.add(this.panel, this.btnLeft, this.btnRight);
    this.panel.on('scroll', this, this.onScroll);
    for (const [button, way] of [
      [this.btnLeft, -1],
      [this.btnRight, 1],
    ] as const)
      button
        .on('press', this, this.runScroll, way)
        .on('release', this, this.stopScroll)
        .on('out', this, this.stopScroll);
  }

  /** Creates boards for these answers, with the captions above them if there are any. */
  show(answers: readonly string[], look: AbacusLook, captions?: readonly string[]): void {
    this.empty();
    this.isRow = !!captions;
    this.columns = boardSizes(answers).map(({ rods, decimals }, i) => {
      const board = takeAbacus();
      // In a row that moves, a touch may become a drag. So it only counts when the finger is lifted.
      board.drawingBoard(rods, { ...look, decimals, tapOn: captions ? 'click' : 'press' });
      const node = new Box();
      const { left, top, width, height } = extentOf(board);
      board.set({ name: `board-${i}`, x: left, y: top + (captions ? CAPTION : 0) });
      node.set({ width, height: board.y + height - top });
      node.add(board);
      if (captions) node.add(captionOf(captions[i] ?? '', left, board.contentWidth));
      this.panel.add(node);
      const column = { node, board, touched: false, isZero: normalizeAnswer(unsigned(answers[i]!)) === '0' };
      board.on('change', this, this.onChange, column);
      return column;
    });
  }

  /** The numbers on the boards as text, separated by commas. */
  get val(): string {
    return this.columns.map(({ board }) => board.val).join();
  }

  /** Whether the pupil has used each board that needs it. */
  get isReady(): boolean {
    return this.columns.every(({ touched, isZero }) => touched || isZero);
  }

  get isTouched(): boolean {
    return this.columns.some(({ touched }) => touched);
  }

  /** Scrolls to the first board that the pupil hasn't used yet, and lets its beads flash. */
  pointOut(): void {
    const column = this.columns.find(({ touched, isZero }) => !touched && !isZero);
    if (!column) return;
    this.panel.scrollTo(this.columns.indexOf(column) * this.pitch);
    for (const bead of column.board.beads.flat()) bead.flash();
  }

  /** Sets all boards back to 0, so that the pupil can answer again. */
  reset(): void {
    for (const column of this.columns) {
      column.board.reset();
      column.touched = false;
    }
    this.emit('change', this.val);
  }

  /** Slides the beads of each board to its number, or to 0 without one. */
  solve(answers: readonly string[]): void {
    this.columns.forEach(({ board }, i) => board.solve(answers[i] ?? '0'));
  }

  /** Marks each board. The beads of wrong ones slide to the right number. */
  mark(answers: readonly string[]): void {
    this.columns.forEach(({ board, node }, i) => {
      node.add(sealFor({ x: 0, y: CAPTION / 2, width: node.width - 40 }, isRight(answers[i]!, board.val, 'board')));
    });
    this.solve(answers);
  }

  /** Stops the pupil from moving any more beads. */
  lock(): void {
    for (const { board } of this.columns) board.isDrawEnabled = false;
  }

  empty(): void {
    this.stopScroll();
    timers.clear(this, this.settle);
    for (const { board, node } of this.columns) {
      giveAbacus(board);
      node.destroy();
    }
    this.columns = [];
    this.first = 0;
  }

  /** Returns the scale that the boards would have in a room. */
  scaleIn({ width, height }: Pick<Room, 'width' | 'height'>): number {
    const { largest } = this.limits;
    return Math.min(largest, width / this.wholeWidth, height / this.wholeHeight);
  }

  /** Places the boards in the middle of a room. A row that moves stays at its first visible board. */
  frame(room: Room): void {
    if (!this.columns.length) return;
    // Narrow stages are those of tablets, whose beads are larger.
    const smallest = this.limits.smallest * narrowScale();
    const fitting = this.scaleIn(room);
    const isWide = fitting < smallest && fitting < room.height / this.wholeHeight;
    const edge = isWide ? ARROW + 12 : 0;
    const scale = isWide ? this.pairScale(room.width - 2 * edge, room.height) : fitting;
    const width = isWide ? this.viewOf(room.width - 2 * edge, scale) : this.wholeWidth * scale;
    const height = Math.min(room.height, this.wholeHeight * scale);
    this.set(room);
    const y = (room.height - height) / 2;
    this.panel.offset = 0;
    this.panel.set({ x: (room.width - width) / 2, y: y - RIM, width, height: height + 2 * RIM });
    this.panel.scroll = isWide ? 'x' : '';
    let next = 0;
    this.columns.forEach(({ node }, i) => {
      const wide = node.width * scale;
      node.set({ x: isWide ? (i + 0.5) * this.pitch - wide / 2 : next, y: RIM, scale });
      next += wide + GAP * scale;
    });
    this.end.set({ x: isWide ? this.columns.length * this.pitch - 1 : 0, width: 1, height: 1 });
    for (const button of [this.btnLeft, this.btnRight]) button.set({ visible: isWide, y: y + (height - 281) / 2 });
    this.btnRight.x = room.width - ARROW;
    this.first = isWide ? Math.min(this.first, Math.round(this.panel.reach / this.pitch)) : 0;
    this.panel.offset = this.first * this.pitch;
    this.showEnds();
  }

  /**
   * Returns the scale at which each board fits into the room, or a slightly smaller one if two boards are then visible
   * together.
   */
  private pairScale(width: number, height: number): number {
    const { largest, smallest } = this.limits;
    const scale = Math.min(largest, height / this.wholeHeight, width / this.widest);
    const pair = width / 2 / (this.widest + GAP * LEAST);
    return pair < scale && pair > 0.9 * smallest ? pair : scale;
  }

  private get widest(): number {
    return Math.max(...this.columns.map(({ node }) => node.width));
  }

  /**
   * Gives the boards of a moving row equal places, so that none is cut off when the row rests. Returns the visible
   * width.
   */
  private viewOf(room: number, scale: number): number {
    const widest = this.widest * scale;
    const count = Math.max(1, Math.floor(room / (widest + GAP * scale * LEAST) + 0.001));
    this.pitch = Math.min(room / count, widest + GAP * scale * MOST);
    return count * this.pitch;
  }

  private get limits() {
    return scales[this.isRow ? 'row' : 'single'];
  }

  private get wholeWidth(): number {
    return this.columns.reduce((width, { node }) => width + node.width + GAP, -GAP);
  }

  private get wholeHeight(): number {
    return this.columns[0]?.node.height ?? 1;
  }

  private onChange(column: Column): void {
    column.touched = true;
    this.emit('change', this.val);
  }

  private runScroll(way: 1 | -1): void {
    playKey();
    this.step(way);
    timers.loop(STEP, this, this.step, way);
  }

  private stopScroll(): void {
    timers.clear(this, this.step);
  }

  /** Moves on to the next board, but never so far that something is skipped. */
  private step(way: 1 | -1): void {
    const { panel } = this;
    const starts = this.columns.map((_, i) => i * this.pitch);
    const ahead = way > 0 ? starts.find((x) => x > panel.offset + 1) : starts.findLast((x) => x < panel.offset - 1);
    const most = 0.8 * panel.width;
    const distance = Math.min(most, ahead === undefined ? most : Math.abs(ahead - panel.offset));
    panel.scrollTo(panel.offset + way * distance);
  }

  private onScroll(): void {
    this.showEnds();
    timers.once(REST, this, this.settle);
  }

  /** Moves a row that was dragged on in the same direction, until only whole boards are visible. */
  private settle(): void {
    const { panel, pitch } = this;
    if (this.hasFinger) return timers.once(REST, this, this.settle);
    const moved = panel.offset / pitch - this.first;
    const next = this.first + Math.sign(moved) * Math.max(0, Math.ceil(Math.abs(moved) - SWIPE));
    // The row may have been pulled beyond its ends.
    this.first = Math.max(0, Math.min(Math.round(panel.reach / pitch), next));
    const place = this.first * pitch;
    if (Math.abs(place - panel.offset) > 1) panel.scrollTo(place);
  }

  /** Whether a finger is on the row. A thumb that rests elsewhere doesn't count. */
  private get hasFinger(): boolean {
    return stage.touches.some(({ target }) => target?.isInside(this));
  }

  private showEnds(): void {
    const { offset, reach } = this.panel;
    this.btnLeft.disabled = offset < 1;
    this.btnRight.disabled = offset > reach - 1;
  }
}

function captionOf(text: string, x: number, width: number): Label {
  const label = new Label();
  label.set({
    text,
    font: 'tvhand',
    fontSize: CAPTION_SIZE,
    color: $_color.digitColor,
    align: 'center',
    valign: 'middle',
  });
  label.set({ x, width, height: CAPTION, mouseEnabled: false });
  if (label.textWidth > width) label.fontSize = (CAPTION_SIZE * width) / label.textWidth;
  return label;
}
