import { Drawing, Image, Label } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { Square } from '../../play/thinking/sudoku';
import { sideOf } from '../../play/thinking/sudoku';

const { color } = tokens;
export const BOARD = 880;
/** Width of the grass between the beds, and of each bed's wooden rim. */
const PATH = 14;
const RIM = 12;

/** Positions of beds and cells on the board. */
export class Plan {
  readonly side: number;
  readonly cell: number;
  readonly width: number;
  readonly height: number;

  constructor(readonly square: Square) {
    const { wide, high } = square;
    this.side = sideOf(square);
    const rims = (beds: number) => beds * 2 * RIM + (beds - 1) * PATH;
    this.cell = Math.floor(Math.min((BOARD - rims(high)) / this.side, (BOARD - rims(wide)) / this.side));
    this.width = this.side * this.cell + rims(high);
    this.height = this.side * this.cell + rims(wide);
  }

  private at(place: number, size: number): number {
    return place * this.cell + RIM + Math.floor(place / size) * (2 * RIM + PATH);
  }

  /** Returns the centre of a cell. */
  middleOf(cell: number): [x: number, y: number] {
    const { x, y } = this.placeOf(cell);
    return [x + this.cell / 2, y + this.cell / 2];
  }

  /** Returns the corner of a cell. */
  placeOf(cell: number): { x: number; y: number } {
    const { wide, high } = this.square;
    return { x: this.at(cell % this.side, wide), y: this.at(Math.floor(cell / this.side), high) };
  }

  /** Returns the position and size of a bed with its rim. */
  bedOf(bed: number) {
    const { square, cell, side } = this;
    const { wide, high } = square;
    const first = Math.floor(bed / high) * high * side + (bed % high) * wide;
    const { x, y } = this.placeOf(first);
    return { x: x - RIM, y: y - RIM, width: wide * cell + 2 * RIM, height: high * cell + 2 * RIM };
  }
}

/** Draws earth in a wooden frame for each bed. */
export function drawBeds(plan: Plan): Drawing {
  const beds = new Drawing();
  for (let bed = 0; bed < plan.side; bed++) {
    const { x, y, width, height } = plan.bedOf(bed);
    beds.rect(x, y + 10, width, height, { fill: color.woodEdge, radius: 24 });
    beds.rect(x, y, width, height, { fill: color.wood, radius: 24 });
    beds.rect(x + 7, y + 7, width - 14, height - 14, { fill: '#7A4E2C', radius: 18 });
  }
  beds.mouseEnabled = false;
  return beds;
}

/** Width of three pencil marks with the spaces between them, for a font size of 1. */
const MARKS = 3 * 0.6 + 2 * 0.33;

type Ink = 'given' | 'own' | 'twin';
const inks: Record<Ink, string> = { given: color.ink, own: color.sky, twin: color.wrongText };

/**
 * A sheet on the earth, for one cell. Its digit or pencil marks are separate nodes, so that they are drawn above the
 * highlights.
 */
export class Sheet extends Image {
  readonly v = new Label();
  private readonly proper = new Label();
  private readonly strike = new Drawing();

  constructor(private readonly size: number) {
    super();
    const gap = Math.round(size * 0.03);
    const face = { width: size - 2 * gap, height: size - 2 * gap, anchorX: 0.5, anchorY: 0.5 };
    this.set({ ...face, mouseEnabled: true, hitScale: size / face.width });
    this.v.set({ name: 'v', font: 'tvhand', align: 'center', valign: 'middle', mouseEnabled: false, ...face });
    this.proper.set({ font: 'tvhand', fontSize: size * 0.46, color: color.rightText, visible: false });
    this.v.add(this.strike, this.proper);
  }

  /** Sets the position of the sheet's centre. */
  moveTo(x: number, y: number): void {
    this.set({ x, y });
    this.v.set({ x, y: y - 3 });
  }

  digit(text: number | string, ink: Ink): void {
    this.v.set({ text, fontSize: this.size * 0.68, leading: 0, color: inks[ink], align: 'center', padding: 0 });
  }

  marks(text: string): void {
    const { size, v } = this;
    const fontSize = size * 0.32;
    // All lines begin at the first place, so that the marks are aligned.
    const padding = `0,0,0,${(v.width - MARKS * fontSize) / 2}`;
    v.set({ text, fontSize, leading: -size * 0.125, color: color.inkSoft, align: 'left', padding });
  }

  /** Strikes out the wrong digit and shows the right one beside it. */
  correct(digit: number): void {
    const { size, v, proper, strike } = this;
    const [x, y, far] = [v.width / 2 - size * 0.18, v.height / 2 - size * 0.15, size * 0.19];
    strike.clear().line(x - far, y + far * 0.7, x + far, y - far * 0.7, color.wrongText, size * 0.05);
    v.set({ fontSize: size * 0.46, padding: `0,${size * 0.36},${size * 0.3},0` });
    proper.set({ text: digit, x: size * 0.54, y: size * 0.34, visible: true });
  }
}
