/*
 * Shows a puzzle square beside a towel of things and lets the pupil drag things from the towel
 * into empty cells. The Sand object holds what lies where, while the map of pieces holds the
 * matching pictures by cell, so both must change together. A drag runs from lift through cellBelow
 * to letGo, which either settles the piece or sends it home. Filling the last cell ends the round,
 * and the 'over' handler then picks the wave, the marking of duplicates or the solution.
 * Unfinished work is saved after a drop that leaves gaps and after a thing is put back.
 */
import { animate, Box, call, Drag, Drawing, Image, stage, timers, to, together, tween, wait } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { SoundManager } from '../../kit/SoundManager';
import { RoundView, type Room } from '../../play/thinking/round';
import { meets, patchOf } from '../../play/thinking/sudoku';
import { keptRound } from '../../play/thinking/unfinished';
import { playMark, popIn, RoundButton, shake } from '../../ui';
import { emptyOf, limitOf, squareOf, type Mode } from './levels';
import { isWhole, Sand, type Left } from './rules';
import { Cell, thingPicture } from './scene';

/**
 * The design size of square and towel together. The layout shrinks it to fit the room, so
 * positions within the field use these units whatever the screen.
 */
const FIELD = { width: 1290, height: 880 };
/**
 * A full side must stay within the field's height of 880: 4 × 198 = 792 and 6 × 146 = 876.
 */
const CELL = { grid4: 198, grid6: 146 };
const TOWEL = { x: 930, y: 70, width: 356, height: 560 };
const SIDE = 150;
const FLIGHT = 220;
/**
 * Milliseconds between two marked duplicates. The length of the last look after a loss depends on
 * it too.
 */
const MARK = 450;
/** Half the size of a thing's picture, as a share of a cell. */
const REACH = 0.25;
const WAVE = 900;

/** A thing. Those that the pupil may move are on white paper, given ones are not. */
class Piece extends Box {
  /**
   * The cell that the piece lies in, or undefined while it is on the towel or being dragged.
   */
  cell?: number;

  constructor(
    readonly thing: number,
    isGiven = false,
  ) {
    super();
    if (!isGiven) {
      const sheet = new Drawing();
      sheet.rect(0, 6, SIDE, SIDE - 6, { radius: 30, fill: tokens.color.paperEdge });
      sheet.rect(0, 0, SIDE, SIDE - 8, { radius: 30, fill: tokens.color.white });
      this.add(sheet);
    }
    const picture = new Image();
    picture.set({ skin: thingPicture(thing), anchorX: 0.5, anchorY: 0.5, x: SIDE / 2, y: SIDE / 2 - 3, scale: 0.82 });
    // With the anchor in the middle, x and y are the piece's centre, which middleOf and cellBelow
    // rely on.
    this.set({ width: SIDE, height: SIDE, anchorX: 0.5, anchorY: 0.5 }).add(picture);
    // The parts ignore the mouse so that the piece itself is what gets clicked and dragged.
    for (const part of this.children) part.mouseEnabled = false;
  }
}

/** A square in the sand that must be filled with things from a towel. */
export class SandRound extends RoundView<Mode> {
  private readonly mode = this.start.choice.mode;
  /**
   * These fields are set from top to bottom: the kept round needs the mode, and the sand needs the
   * kept puzzle. A kept round that does not fit this grid size is rejected by isWhole.
   */
  private readonly kept = keptRound<Left>(this.start.choice, (left) => isWhole(squareOf(this.mode), left));
  readonly sand = new Sand(squareOf(this.mode), emptyOf(this.mode, this.level), this.kept?.puzzle);
  private readonly size = CELL[this.mode];
  private readonly field = new Box();
  private readonly square = new Box();
  private readonly lights = new Drawing();
  private readonly cells: Cell[] = [];
  private readonly pieces = new Map<number, Piece>();
  /** The things on the towel, by kind. */
  private readonly stock = new Map<number, Piece>();
  private readonly backBtn = new RoundButton({ name: 'delete', icon: 'close', visible: false });
  private chosen?: Piece;
  /** Things that the wave leaves on the sand at the end. */
  private readonly stranded: Image[] = [];

  override leaveWords = { text: '拼好的部分会留着，下次接着玩。' };

  protected rules() {
    return { limit: limitOf(this.mode, this.level), used: this.kept?.used };
  }

  protected counts() {
    const { total, right, isFull, wrong, puzzle } = this.sand;
    // Duplicates count as mistakes only once the square is full, because until then the pupil can
    // still move them.
    return { qtotal: total, qright: right, qwrong: isFull ? wrong.length : 0, questions: puzzle.signs };
  }

  protected override missing() {
    const { isFull, wrong, side, things } = this.sand;
    return isFull
      ? { text: '有【-x1-】个重复了', values: [wrong.length] }
      : { text: '还差【-x1-】格', values: [side ** 2 - things.size] };
  }

  protected override firstDrag() {
    const { easiest, puzzle } = this.sand;
    // Pairs the cell with the fewest possible things with the towel piece that the solution has
    // there.
    return [this.stock.get(puzzle.solution[easiest]!)!, this.cells[easiest]!];
  }

  /** After a loss the pupil can look at the duplicates. */
  override ending(isWon: boolean) {
    return { ...super.ending(isWon), canLook: !isWon };
  }

  protected override posing() {
    return this.stranded;
  }

  override lastLook(isWon: boolean): number {
    // Must outlast the wave: it is gone after 350 + 2 × 900 = 2150 ms, and the sixth thing
    // finishes its hop at about 2780 ms, within these 3100 ms.
    if (isWon) return 2 * WAVE + 1300;
    // Adds the time for marking, so three duplicates give 2000 + 3 × 450 = 3350 ms.
    return 2000 + (this.sand.isFull ? MARK * this.sand.wrong.length : 0);
  }

  protected begin(): void {
    const { sand, size, field, square, lights } = this;
    const { side } = sand;
    field.set({ ...FIELD, mouseThrough: true });
    square.set({ width: side * size, height: side * size, mouseThrough: true });
    // Centres the square in the space left of the towel, less a gap of 40. For 4×4 this gives x =
    // (890 - 792) / 2 = 49 and y = 44.
    square.set({ x: (TOWEL.x - 40 - side * size) / 2, y: (FIELD.height - side * size) / 2 });
    for (let cell = 0; cell < side ** 2; cell++) {
      const hollow = new Cell(size, patchOf(sand.square, cell));
      hollow.set({ name: `cell${cell}`, x: (cell % side) * size, y: Math.floor(cell / side) * size });
      this.cells.push(hollow);
    }
    lights.mouseEnabled = false;
    // The lights come after the cells, so frames are drawn over the hollows but under the pieces,
    // which lie in the field above the square.
    square.add(...this.cells, lights);
    const towel = new Image();
    towel.set({ name: 'towel', skin: 'gongge/towel', x: TOWEL.x, y: TOWEL.y, mouseEnabled: false });
    this.backBtn.set({ x: TOWEL.x + (TOWEL.width - 108) / 2, y: TOWEL.y + TOWEL.height + 50 });
    this.backBtn.on('click', this, this.putBack);
    // The back button must be in the field before any loose piece is made, because makeLoose looks
    // up its position there.
    field.add(square, towel, this.backBtn);
    for (const [cell, thing] of sand.things) {
      const piece = new Piece(thing, true);
      this.settle(piece, cell);
      // Given things can be chosen, which highlights their kind, but they get no drag.
      field.add(piece.on('click', this, this.choose, piece));
    }
    for (let thing = 1; thing <= side; thing++) this.lay(thing);
    // Kept things go into the sand and onto the field without a drop, so nothing is saved and the
    // round cannot end here.
    for (const [cell, thing] of this.kept?.put ?? []) {
      sand.put(cell, thing);
      this.settle(this.makeLoose(thing), cell);
    }
    this.add(field);
    this.round.on('over', this, (isWon) => {
      field.mouseEnabled = false;
      // A full square that is lost has duplicates to show. A loss with gaps means that the
      // solution is filled in instead.
      if (isWon) this.wash();
      else if (sand.isFull) this.judge();
      else this.solve();
    });
  }

  protected layout({ x, y, width, height }: Room): void {
    const scale = Math.min(1, width / FIELD.width, height / FIELD.height);
    this.field.set({ scale, x: x + (width - FIELD.width * scale) / 2, y: y + (height - FIELD.height * scale) / 2 });
  }

  /** Puts a new thing on the towel, so that each kind is always available. */
  private lay(thing: number): void {
    const piece = this.makeLoose(thing).set({ name: `thing${thing}`, ...this.homeOf(thing) });
    piece.scale = this.sand.side > 4 ? 0.96 : 1;
    this.stock.set(thing, piece);
  }

  /** Makes a thing that the pupil can drag. */
  private makeLoose(thing: number): Piece {
    const piece = new Piece(thing);
    // New pieces go directly above the button and so below the older ones. A piece being lifted
    // therefore stays above its replacement on the towel.
    this.field.insert(piece, this.field.children.indexOf(this.backBtn) + 1);
    piece.on('click', this, this.choose, piece);
    const drag = new Drag(piece, { lift: () => this.lift(piece), drop: () => this.letGo(piece) });
    // The piece also moves when it settles or flies home, and only a held one may light up the
    // cell below it.
    piece.on('move', this, () => drag.held && this.light(this.cellBelow(piece)));
    return piece;
  }

  protected override unfinished(): Omit<Left, 'used'> | undefined {
    const { things, given, puzzle, isFull } = this.sand;
    const put = [...things].filter(([cell]) => !given.has(cell));
    // A full square has been decided and an untouched one holds no work, so neither is worth
    // keeping.
    return isFull || !put.length ? undefined : { puzzle, put };
  }

  private homeOf(thing: number) {
    const rows = this.sand.side / 2;
    const { x, y, width, height } = TOWEL;
    const row = Math.floor((thing - 1) / 2);
    // Odd things stand on the left, even ones on the right. With six things there are three rows,
    // so thing 3 is in row 1 at y = 78 + 186.7 × 1.5 = 358.
    return { x: x + width * (thing % 2 ? 0.26 : 0.74), y: y + 8 + (height / rows) * (row + 0.5) };
  }

  private middleOf(cell: number) {
    const { size, square } = this;
    const { side } = this.sand;
    return { x: square.x + ((cell % side) + 0.5) * size, y: square.y + (Math.floor(cell / side) + 0.5) * size };
  }

  private settle(piece: Piece, cell: number): void {
    piece.cell = cell;
    // Scales the piece to 86% of a cell: 198 × 0.86 / 150 is about 1.14 for 4×4, and about 0.84
    // for 6×6.
    piece.set({ name: `put${cell}`, ...this.middleOf(cell), scale: (this.size * 0.86) / SIDE });
    this.pieces.set(cell, piece);
  }

  private lift(piece: Piece): void {
    const { cell, thing } = piece;
    // Only a piece that leaves the towel is replaced. One lifted from a cell already has its
    // successor there.
    if (this.stock.get(thing) === piece) this.lay(thing);
    if (cell !== undefined) {
      // The cell is emptied at once, so a piece dropped back onto it does not find itself as the
      // old occupant.
      this.sand.take(cell);
      this.pieces.delete(cell);
    }
    piece.cell = undefined;
    this.chosen = piece;
    this.light();
    SoundManager.playSound('common/click-2');
  }

  /** Returns the first cell that contains the picture's centre or its upper left corner. */
  private cellBelow(piece: Piece): number | undefined {
    const { size, square } = this;
    const { side } = this.sand;
    const found = [0, -REACH * size].flatMap((shift) => {
      const [column, row] = [piece.x - square.x, piece.y - square.y].map((at) => Math.floor((at + shift) / size));
      return [column!, row!].every((at) => at >= 0 && at < side) ? [row! * side + column!] : [];
    });
    // The lower index wins if the two points lie in different cells. With cells of 198, a centre
    // at (210, 100) is in cell 1, but the corner at (160.5, 50.5) is in cell 0, so 0 is returned.
    // A centre just past the right or lower edge can still count through its corner.
    return found.length ? Math.min(...found) : undefined;
  }

  private letGo(piece: Piece): void {
    const cell = this.cellBelow(piece);
    // Given cells cannot be covered, and a piece still held when the round ends goes home too.
    if (cell === undefined || this.sand.given.has(cell) || this.round.isOver) return this.sendHome(piece);
    const old = this.pieces.get(cell);
    // The old piece only flies away here. Its entries in the sand and in the map are replaced by
    // put and settle below.
    if (old) this.sendHome(old);
    this.sand.put(cell, piece.thing);
    const { x, y } = piece;
    this.settle(piece, cell);
    const { x: endX, y: endY } = piece;
    // settle has moved the piece to its final place, so it is set back to where it was dropped and
    // glides from there.
    piece.set({ x, y });
    tween(piece, { x: endX, y: endY }, 90, 'cubicOut');
    SoundManager.playSound('common/bead');
    this.light();
    if (this.sand.isFull) this.round.end(!this.sand.wrong.length);
    else this.keepUnfinished();
  }

  /** Sends a thing back to the towel. */
  private sendHome(piece: Piece): void {
    // The piece cannot be grabbed in flight, since it is destroyed on arrival. The towel already
    // holds another of its kind.
    piece.mouseEnabled = false;
    piece.name = '';
    if (this.chosen === piece) this.chosen = undefined;
    this.light();
    animate(
      piece,
      to(piece, this.homeOf(piece.thing), FLIGHT, 'cubicOut'),
      call(() => piece.destroy()),
    );
  }

  private putBack(): void {
    const { chosen } = this;
    if (chosen?.cell === undefined) return;
    // sendHome does not touch the sand or the map, so the cell has to be cleared here first.
    this.sand.take(chosen.cell);
    this.pieces.delete(chosen.cell);
    this.sendHome(chosen);
    this.keepUnfinished();
  }

  private choose(piece: Piece): void {
    SoundManager.playSound('common/click-2');
    this.chosen = piece;
    this.light();
  }

  private frame(cell: number, fill: string, line = ''): void {
    const { lights, size, sand } = this;
    const [x, y] = [(cell % sand.side) * size, Math.floor(cell / sand.side) * size];
    lights.rect(x + 5, y + 6, size - 10, size - 11, { fill, line, lineWidth: 8, radius: 26 });
  }

  /** Highlights the selected thing and others of its kind, and the cell below the dragged thing. */
  private light(target?: number): void {
    const { lights, chosen, sand } = this;
    const { gold, goldEdge, goldLight } = tokens.color;
    // Everything is redrawn on each call, so calling this without a target also removes the frame
    // below a dragged piece.
    lights.clear();
    if (chosen)
      for (const [cell, thing] of sand.things)
        if (thing === chosen.thing) this.frame(cell, cell === chosen.cell ? gold : goldLight, gold);
    if (target !== undefined && !sand.given.has(target)) this.frame(target, goldLight, goldEdge);
    this.backBtn.visible = chosen?.cell !== undefined && !sand.given.has(chosen.cell);
  }

  /** Marks the duplicates, one after another. */
  private judge(): void {
    // Without a chosen thing no gold frames remain, and the red ones stand alone.
    this.chosen = undefined;
    this.light();
    this.mark(this.sand.wrong);
  }

  /** Highlights the things that conflict with the one in this cell. */
  private showTwins(cell: number): void {
    const { things, square } = this.sand;
    for (const [other, thing] of things)
      if (thing === things.get(cell) && meets(square, cell, other)) this.frame(other, tokens.color.wrongBright);
  }

  /**
   * Takes the first cell off the list and calls itself with the rest after MARK milliseconds,
   * until the list is empty. Frames add up, as nothing clears the lights in between.
   */
  private mark([cell, ...rest]: readonly number[]): void {
    if (cell === undefined) return;
    const piece = this.pieces.get(cell)!;
    this.showTwins(cell);
    const seal = new Image();
    seal.set({ skin: 'common/mark-wrong', anchorX: 0.5, anchorY: 0.5, x: SIDE - 14, y: 18, scale: 0.62 });
    piece.add(seal);
    popIn(seal);
    shake(piece);
    playMark(false);
    timers.once(MARK, this, this.mark, rest);
  }

  /** The time is up, so the missing things appear by themselves. */
  private solve(): void {
    const { puzzle, things } = this.sand;
    puzzle.solution.forEach((thing, cell) => {
      // Correct things stay as they are. The sand itself is not changed, so the counts still
      // describe the pupil's own work.
      if (things.get(cell) === thing) return;
      this.pieces.get(cell)?.destroy();
      const piece = new Piece(thing, true);
      this.settle(piece, cell);
      this.field.add(piece);
      popIn(piece, cell * 30);
    });
  }

  /** A wave covers the square, smooths the sand and leaves the things in a row. */
  private wash(): void {
    const { side } = this.sand;
    const { width, height } = stage;
    const wave = new Drawing();
    const edge = (low: number) =>
      Array.from({ length: 25 }, (_, i) => [(width / 24) * i, height + low + 34 * Math.sin(i * 0.9)]).flat();
    // Each later colour ends higher up than the one before and covers it, which leaves a white and
    // a pale band along the lower edge.
    for (const [low, fill] of [
      [60, '#FFFFFF'],
      [20, '#BFE6F7'],
      [-50, '#7CC6EA'],
    ] as const)
      wave.poly([0, 0, ...edge(low), width, 0], { fill });
    // The lowest point of the edge is at height + 60 + 34, so 120 extra hides the wave completely
    // above the stage.
    wave.set({ name: 'wave', mouseEnabled: false, y: -height - 120 });
    this.insert(wave, this.children.indexOf(this.bar));
    SoundManager.playSound('comic/splash');
    animate(
      wave,
      wait(350),
      to(wave, { y: 0 }, WAVE, 'sineOut'),
      call(() => {
        // The wave now covers the whole stage, as its white edge ends at least 26 below it, so the
        // exchange of field and things is not seen.
        this.field.visible = false;
        for (let thing = 1; thing <= side; thing++) this.strand(thing);
      }),
      together(to(wave, { y: -height - 120 }, WAVE, 'cubicIn')),
    );
  }

  private strand(thing: number): void {
    const { side } = this.sand;
    const found = new Image();
    // Centres the row with 210 between things. Four things are at -315, -105, 105 and 315 from the
    // middle.
    const x = stage.width / 2 + (thing - (side + 1) / 2) * 210;
    found.set({
      skin: thingPicture(thing),
      anchorX: 0.5,
      anchorY: 0.5,
      x,
      y: stage.height * 0.62,
      mouseEnabled: false,
    });
    this.stranded.push(found);
    // The hidden field's place is below the wave, so the things come into view as it withdraws.
    this.insert(found, this.children.indexOf(this.field));
    const hop = [to(found, { y: found.y - 70 }, 160, 'quadOut'), to(found, { y: found.y }, 200, 'bounceOut')];
    animate(found, wait(WAVE * 0.7 + thing * 90), ...hop);
  }
}
