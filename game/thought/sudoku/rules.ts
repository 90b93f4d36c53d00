import { disguise, fitting, meets, patchOf, sideOf, solve, type Puzzle, type Square } from '../../play/thinking/sudoku';
import { boardOf, squareOf, type Mode } from './levels';

export interface Cell {
  /** The given digit, or 0 if the pupil fills the cell. */
  t: number;
  /** The digit that the pupil has written. */
  u?: number;
  /** The pencil marks, and whether they are visible. They are hidden below a digit. */
  m?: string;
  f?: boolean;
}

/** An unfinished board, as it is stored. */
export interface Kept {
  cells: Cell[];
  solution: readonly number[];
  /** Milliseconds played. */
  used: number;
}

/** Formats the pencil marks as three lines with three places each, in ascending order from the first place on. */
export function formateSign(marks: string | readonly string[] | undefined, side: number): string {
  if (!marks?.length) return '';
  const slots = Array.from({ length: side }, (_, i) => String(i + 1)).filter((digit) => marks.includes(digit));
  return [0, 3, 6].map((start) => [0, 1, 2].map((i) => slots[start + i] ?? ' ').join(' ')).join('\n');
}

/** A sudoku board, and what the pupil writes on it. */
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

  /** Returns the digit in a cell, or 0 if it is empty. */
  at(cell: number): number {
    const { t, u = 0 } = this.cells[cell]!;
    return t || u;
  }

  /** Returns the cells with the same digit that conflict with this one. */
  twins(cell: number, digit = this.at(cell)): number[] {
    if (!digit) return [];
    return [...this.cells.keys()].filter((other) => this.at(other) === digit && meets(this.square, cell, other));
  }

  /** Writes a digit, or removes it if it is already there. The pencil marks below it then appear again. */
  write(cell: number, digit: number): void {
    const one = this.cells[cell]!;
    if (one.t) return;
    if (one.u === digit) delete one.u;
    else one.u = digit;
    one.f = !one.u && !!one.m;
  }

  /** Adds or removes a pencil mark. Cells with a digit don't change. */
  mark(cell: number, digit: number): void {
    const one = this.cells[cell]!;
    if (one.t || one.u) return;
    const { m = '' } = one;
    one.m = m.includes(String(digit)) ? m.replace(String(digit), '') : m + String(digit);
    one.f = one.m !== '';
  }

  /** Returns the visible pencil marks. Digits that are already in the same row, column or bed are left out. */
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

  /** Whether the pupil has written anything. */
  get isTouched(): boolean {
    return this.cells.some(({ u, m }) => u || m);
  }

  get isFull(): boolean {
    return this.cells.every(({ t, u }) => t || u);
  }

  /** Cells that the pupil has filled with a wrong digit, row by row. */
  get wrong(): number[] {
    return [...this.cells.keys()].filter((cell) => this.cells[cell]!.u && this.at(cell) !== this.solution[cell]);
  }

  get total(): number {
    return this.cells.filter(({ t }) => !t).length;
  }

  get right(): number {
    return this.cells.filter(({ t, u }, cell) => !t && u === this.solution[cell]).length;
  }

  /** Beds that are full and have no duplicates. */
  get grown(): number[] {
    const { square, cells, side } = this;
    const open = new Set(
      [...cells.keys()]
        .filter((cell) => !this.at(cell) || this.twins(cell).length)
        .map((cell) => patchOf(square, cell)),
    );
    return [...Array(side).keys()].filter((bed) => !open.has(bed));
  }

  /** Returns how many times a digit is on the board. */
  count(digit: number): number {
    return [...this.cells.keys()].filter((cell) => this.at(cell) === digit).length;
  }

  /** The empty cell for which the fewest digits are possible. */
  get easiest(): number {
    const signs = this.cells.map((_, cell) => this.at(cell));
    const empty = [...signs.keys()].filter((cell) => !signs[cell]);
    const options = (cell: number) => fitting(this.square, signs, cell).length;
    return empty.reduce((best, cell) => (options(cell) < options(best) ? cell : best), empty[0]!);
  }
}
