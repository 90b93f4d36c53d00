import { Box, Drag, Drawing, Image, stopTweens, type Node, type Point } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { DoubleTap } from '../../ui';
import { pictureOf, skinOf, stallOf, type StallName } from './stalls';

const { color } = tokens;
const STRIPES = 10;
/** Shorter than usual, because children also tap quickly to buy several pieces of a good. */
const DOUBLE = 125;
/**
 * Positions in a crate, by number of goods, from back to front: steps to the side, and whether the good is in the back
 * row.
 */
const piles: readonly (readonly (readonly [x: number, isBehind: boolean])[])[] = [
  [],
  [[0, false]],
  [
    [-0.5, false],
    [0.5, false],
  ],
  [
    [-1, false],
    [0, false],
    [1, false],
  ],
  [
    [0, true],
    [-1, false],
    [0, false],
    [1, false],
  ],
  [
    [-0.5, true],
    [0.5, true],
    [-1, false],
    [0, false],
    [1, false],
  ],
];

export interface StallActions {
  /** Returns the place in the basket for bought goods. */
  basket: () => Node;
  /** Called when a good is tapped or dropped into the basket. Returns whether it was bought. */
  buy(copy: Image, skin: string): boolean;
  /** Called while a good is dragged, with its position on the stage. */
  carry(x: number, y: number): void;
}

/** A piece of a good on the shelf. */
interface Piece {
  copy: Image;
  skin: string;
  drag: Drag;
  /** The position on the shelf. A piece that is being dragged returns to it. */
  home: Point;
}

/** A market stall of any size, with an awning and goods in crates on its shelves. */
export class StallView extends Box {
  private readonly back = new Drawing();
  private readonly fronts = new Drawing();
  private readonly copies = new Box();
  private shown: StallName = 'fruit';
  private pieces: Piece[] = [];
  private readonly taps = new DoubleTap(DOUBLE);

  constructor(
    private readonly stock: ReadonlyMap<string, number>,
    private readonly actions: StallActions,
  ) {
    super();
    this.set({ name: 'stall', mouseThrough: true });
    this.copies.mouseThrough = true;
    this.fronts.set({ zOrder: 1, mouseEnabled: false });
    this.back.mouseEnabled = false;
    this.copies.add(this.fronts);
    this.add(this.back, this.copies);
    this.on('resize', this, this.lay);
  }

  show(stall: StallName): void {
    this.shown = stall;
    this.lay();
  }

  /** Returns a good of this kind on the shelf. */
  copyOf(skin: string): Node | undefined {
    return this.copies.child(skin.replace('/', '-'));
  }

  private isFromHere(skin: string): boolean {
    return skin.startsWith(`${this.shown}/`);
  }

  /** Groups the goods that share a crate. */
  private get crates(): string[][] {
    const crates = new Map<string, string[]>();
    for (const [id] of stallOf(this.shown).goods) {
      const crate = id.split(/[._]/)[0]!;
      crates.set(crate, [...(crates.get(crate) ?? []), skinOf(this.shown, id)]);
    }
    return [...crates.values()];
  }

  /** Draws the stall again with the remaining stock. Pieces that are still there stay, so that the next tap counts. */
  lay(): void {
    const { width, height, back, fronts, crates } = this;
    if (!this.hasBox) return;
    const { columns, color: awning, holder } = stallOf(this.shown);
    // Pieces under a finger are kept first. They only disappear if another finger has bought the last one.
    const old = this.pieces.sort((one, other) => Number(other.drag.touched) - Number(one.drag.touched));
    this.pieces = [];
    back.clear();
    fronts.clear();
    const [roof, post] = [86, 26];
    back.rect(20, roof * 0.6, post, height - roof * 0.6, { fill: color.woodEdge });
    back.rect(width - 20 - post, roof * 0.6, post, height - roof * 0.6, { fill: color.woodEdge });
    back.rect(20 + post, roof * 0.6, width - 2 * (20 + post), height - roof * 0.6 - 10, { fill: '#F3DFBB' });
    const rows = Math.ceil(crates.length / columns);
    const high = (height - roof - 34) / rows;
    const wide = (width - 2 * (post + 30)) / columns;
    const front = holder === 'none' ? 0 : Math.min(64, high * 0.3);
    const shelf = 22;
    const size = Math.min(150, wide * 0.45, (high - front - shelf) * (holder === 'none' ? 0.98 : 1.14));
    crates.forEach((skins, i) => {
      const [column, row] = [i % columns, Math.floor(i / columns)];
      const x = post + 30 + column * wide;
      // The shelf's upper edge.
      const base = roof + 34 + (row + 1) * high - shelf;
      this.fill(old, skins, x + wide / 2, base - front + (front ? size * 0.2 : 2), size, wide);
      if (front) this.hold(x + 10, base - front, wide - 20, front);
    });
    for (const piece of old) {
      // The pupil can carry a good while another finger changes the stall.
      if (piece.drag.touched && !this.isFromHere(piece.skin)) this.pieces.push(piece);
      else piece.copy.destroy();
    }
    for (let row = 1; row <= rows; row++) {
      const y = roof + 34 + row * high - shelf;
      back.rect(0, y, width, shelf, { fill: color.woodEdge, radius: 9 });
      back.rect(0, y, width, shelf - 7, { fill: color.woodLight, radius: 7 });
    }
    this.drawRoof(awning, roof);
  }

  private drawRoof(awning: string, roof: number): void {
    const { width, back } = this;
    const stripe = (width + 40) / STRIPES;
    for (let i = 0; i < STRIPES; i++) {
      const x = -20 + i * stripe;
      const [fill, edge] = i % 2 ? [color.white, color.paperLine] : [awning, color.ink];
      // A shadow below each stripe of the awning.
      back.rect(x, 20, stripe, roof - 6, { fill: edge === color.ink ? awning : edge, radius: 30 });
      back.rect(x, 12, stripe, roof - 12, { fill, radius: 30 });
      back.rect(x, 6, stripe, 40, { fill });
    }
    back.rect(-26, -8, width + 52, 28, { fill: color.wood, radius: 14 });
    back.rect(-20, -6, width + 40, 9, { fill: color.woodLight, radius: 5 });
  }

  /** Draws the front of the crate or basin, which hides the goods' lower edges. */
  private hold(x: number, y: number, width: number, height: number): void {
    const { fronts, back } = this;
    const { holder } = stallOf(this.shown);
    if (holder === 'crate') {
      back.rect(x + 4, y - 26, width - 8, 50, { fill: '#8A5630', radius: 12 });
      fronts.rect(x, y, width, height + 4, { fill: color.woodEdge, radius: 12 });
      fronts.rect(x, y, width, height - 4, { fill: color.wood, radius: 12 });
      fronts.line(x + 18, y + height * 0.5, x + width - 18, y + height * 0.5, color.woodEdge, 5);
      fronts.line(x + 20, y + 9, x + width - 20, y + 9, color.woodLight, 5);
    } else if (holder === 'basin') {
      fronts.rect(x + 12, y, width - 24, height + 4, { fill: '#3C7FB0', radius: height * 0.55 });
      fronts.rect(x + 12, y, width - 24, height - 4, { fill: '#6DBBF2', radius: height * 0.5 });
      fronts.rect(x, y - 4, width, 20, { fill: '#9AD3FA', radius: 10 });
    } else if (holder === 'ice') {
      fronts.rect(x, y, width, height + 4, { fill: '#9CCDE6', radius: 16 });
      fronts.rect(x, y, width, height - 4, { fill: '#D7F0FB', radius: 16 });
      for (let i = 0; i < 7; i++) {
        const [left, top] = [x + 22 + ((width - 70) / 6) * i, y + (i % 2 ? 12 : 24)];
        fronts.rect(left, top, 24, 20, { fill: '#FFFFFF', radius: 6 });
      }
    } else {
      fronts.rect(x, y + 8, width, height - 4, { fill: '#D98AB4', radius: 12 });
      for (let i = 0; i < 9; i++)
        fronts.circle(x + (width / 9) * (i + 0.5), y + height - 6, width / 18, { fill: '#FFFFFF' });
      fronts.rect(x, y, width, height - 8, { fill: '#FFE3EE', radius: 12 });
    }
  }

  /** Fills a crate with the remaining goods. Takes as many as possible from the old pieces. */
  private fill(old: Piece[], skins: readonly string[], middle: number, foot: number, size: number, wide: number): void {
    const step = Math.min(size * 0.78, (wide - size - 16) / 2);
    const space = skins.length > 1 ? 1.7 : 1;
    const all = skins.flatMap((skin) => Array<string>(this.stock.get(skin) ?? 0).fill(skin));
    const pile = piles[all.length]!;
    all.forEach((skin, i) => {
      const [x, isBehind] = pile[i]!;
      const at = old.findIndex((piece) => piece.skin === skin);
      const piece = at < 0 ? this.createPiece(skin) : old.splice(at, 1)[0]!;
      const { copy, drag } = piece;
      piece.home = { x: middle + x * step * space, y: foot + size * (isBehind ? -0.32 : 0.09) };
      this.pieces.push(piece);
      if (drag.touched) return;
      stopTweens(copy);
      copy.set({ ...piece.home, scale: (size * 1.18) / copy.width, zOrder: 0 });
      this.copies.insert(copy, this.copies.children.indexOf(this.fronts));
    });
  }

  private createPiece(skin: string): Piece {
    const copy = new Image();
    copy.set({ name: skin.replace('/', '-'), skin: pictureOf(skin), anchorX: 0.5, anchorY: 1 });
    copy.on('click', this, () => {
      if (this.taps.repeats(skin)) return;
      // Another piece of the same good disappears, because a tap after one that has hidden its target is ignored.
      this.pieces = [piece, ...this.pieces.filter((one) => one !== piece)];
      this.actions.buy(copy, skin);
    });
    const drag = new Drag(copy, {
      edge: { share: 0.25, ms: 250 },
      home: () => piece.home,
      lift: () => (copy.zOrder = 5),
      onto: () => [this.actions.basket()],
      drop: (basket) => {
        copy.zOrder = 0;
        if (basket && this.actions.buy(copy, skin)) return;
        if (this.isFromHere(skin)) return false;
        this.lay();
      },
    });
    copy.on('move', this, (touch) => drag.held && this.actions.carry(touch.x, touch.y));
    const piece: Piece = { copy, skin, drag, home: { x: 0, y: 0 } };
    return piece;
  }
}
