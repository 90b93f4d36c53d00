import { disguise, fitting, meets, patchOf, sideOf, solve, type Puzzle, type Square } from '../../play/thinking/sudoku';
import { boardOf, squareOf, type Mode } from './levels';

export interface Cell {
  /** The digit that stood there from the start, or 0 for a cell of the child's. */
  t: number;
  /** What the child has written. */
  u?: number;
  /** The pencil marks, and whether they show: under a digit they wait. */
  m?: string;
  f?: boolean;
}

/** A board that was left, as it is stored. */
export interface Kept {
  cells: Cell[];
  solution: readonly number[];
  /** Milliseconds played. */
  used: number;
}

/** The marks in three lines of three slots, in ascending order from the first slot on. */
export function formateSign(marks: string | readonly string[] | undefined, side: number): string {
  if (!marks?.length) return '';
  const slots = Array.from({ length: side }, (_, i) => String(i + 1)).filter((digit) => marks.includes(digit));
  return [0, 3, 6].map((start) => [0, 1, 2].map((i) => slots[start + i] ?? ' ').join(' ')).join('\n');
}

/** A board of digits, and what the child writes into it. */
export class Garden {
  readonly square: Square;
  readonly cells: readonly Cell[];
  readonly solution: readonly number[];

  constructor(mode: Mode, level: number, kept?: Kept) {
    this.square = squareOf(mode);
    const { signs, solution }: Puzzle = kept
      ? { signs: kept.cells.map(({ t }) => t), solution: kept.solution }
      : Garden.deal(this.square, boardOf(mode, level));
    this.cells = kept?.cells ?? signs.map((t) => ({ t }));
    this.solution = solution;
  }

  private static deal(square: Square, signs: readonly number[]): Puzzle {
    return disguise(square, { signs, solution: solve(square, signs) });
  }

  get side(): number {
    return sideOf(this.square);
  }

  /** What stands in a cell; 0 is nothing. */
  at(cell: number): number {
    const { t, u = 0 } = this.cells[cell]!;
    return t || u;
  }

  /** Cells that hold a digit and may not stand together with it there. */
  twins(cell: number, digit = this.at(cell)): number[] {
    if (!digit) return [];
    return [...this.cells.keys()].filter((other) => this.at(other) === digit && meets(this.square, cell, other));
  }

  /** Writes a digit; the same one again takes it away, and the marks below it show again. */
  write(cell: number, digit: number): void {
    const one = this.cells[cell]!;
    if (one.t) return;
    if (one.u === digit) delete one.u;
    else one.u = digit;
    one.f = !one.u && !!one.m;
  }

  /** Sets a pencil mark or takes it away. A written digit stays. */
  mark(cell: number, digit: number): void {
    const one = this.cells[cell]!;
    if (one.t || one.u) return;
    const { m = '' } = one;
    one.m = m.includes(String(digit)) ? m.replace(String(digit), '') : m + String(digit);
    one.f = one.m !== '';
  }

  /** The marks that show: a digit that has found its place nearby isn't among them any more. */
  marksAt(cell: number): string {
    const { f, m = '' } = this.cells[cell]!;
    return f ? [...m].filter((digit) => !this.twins(cell, Number(digit)).length).join('') : '';
  }

  clear(): void {
    for (const cell of this.cells) {
      delete cell.u;
      delete cell.f;
      delete cell.m;
    }
  }

  /** Whether the child has written anything. */
  get isTouched(): boolean {
    return this.cells.some(({ u, m }) => u || m);
  }

  get isFull(): boolean {
    return this.cells.every(({ t, u }) => t || u);
  }

  /** Cells of the child's that are full and hold something else than the solution, row by row. */
  get wrong(): number[] {
    return [...this.cells.keys()].filter((cell) => this.cells[cell]!.u && this.at(cell) !== this.solution[cell]);
  }

  get total(): number {
    return this.cells.filter(({ t }) => !t).length;
  }

  get right(): number {
    return this.cells.filter(({ t, u }, cell) => !t && u === this.solution[cell]).length;
  }

  /** The beds that are full and have no digit twice. */
  get grown(): number[] {
    const { square, cells, side } = this;
    const open = new Set(
      [...cells.keys()]
        .filter((cell) => !this.at(cell) || this.twins(cell).length)
        .map((cell) => patchOf(square, cell)),
    );
    return [...Array(side).keys()].filter((bed) => !open.has(bed));
  }

  /** How often a digit stands on the board. */
  count(digit: number): number {
    return [...this.cells.keys()].filter((cell) => this.at(cell) === digit).length;
  }

  /** An empty cell into which the fewest digits fit. */
  get easiest(): number {
    const signs = this.cells.map((_, cell) => this.at(cell));
    const empty = [...signs.keys()].filter((cell) => !signs[cell]);
    const options = (cell: number) => fitting(this.square, signs, cell).length;
    return empty.reduce((best, cell) => (options(cell) < options(best) ? cell : best), empty[0]!);
  }
}
