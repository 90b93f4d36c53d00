import { fitting, makePuzzle, meets, sideOf, type Puzzle, type Square } from '../../play/thinking/sudoku';

/** An unfinished square: the things that the pupil has placed, and the milliseconds used. */
export interface Left {
  puzzle: Puzzle;
  put: [cell: number, thing: number][];
  used: number;
}

export function isWhole(square: Square, { puzzle, put, used }: Left): boolean {
  const size = sideOf(square) ** 2;
  const isFree = ([cell, thing]: Left['put'][number]) =>
    puzzle.signs[cell] === 0 && thing >= 1 && thing <= sideOf(square);
  return used >= 0 && puzzle.signs.length === size && puzzle.solution.length === size && put.every(isFree);
}

/** The things in the sand: given ones, and those that the pupil has placed. */
export class Sand {
  /** The thing in each cell, in the order of placement. Given things come first. */
  readonly things: Map<number, number>;
  readonly given: ReadonlySet<number>;

  constructor(
    readonly square: Square,
    empty: number,
    readonly puzzle: Puzzle = makePuzzle(square, empty),
  ) {
    this.things = new Map([...puzzle.signs.entries()].filter(([, thing]) => thing));
    this.given = new Set(this.things.keys());
  }

  get side(): number {
    return sideOf(this.square);
  }

  put(cell: number, thing: number): void {
    this.take(cell);
    this.things.set(cell, thing);
  }

  take(cell: number): void {
    this.things.delete(cell);
  }

  get isFull(): boolean {
    return this.things.size === this.side ** 2;
  }

  /** Cells in which the pupil's thing has a duplicate in its row, column or patch, sorted by kind. */
  get wrong(): number[] {
    const twice = new Set<number>();
    for (const [one, thing] of this.things)
      for (const [other, same] of this.things)
        if (thing === same && meets(this.square, one, other)) twice.add(other).add(one);
    return [...twice]
      .filter((cell) => !this.given.has(cell))
      .sort((one, other) => this.things.get(one)! - this.things.get(other)!);
  }

  get total(): number {
    return this.side ** 2 - this.given.size;
  }

  /** Number of cells that the pupil has filled correctly. */
  get right(): number {
    const { things, given, puzzle } = this;
    return [...things].filter(([cell, thing]) => !given.has(cell) && puzzle.solution[cell] === thing).length;
  }

  /** The empty cell for which the fewest things are possible. */
  get easiest(): number {
    const signs = this.puzzle.solution.map((_, cell) => this.things.get(cell) ?? 0);
    const empty = [...signs.keys()].filter((cell) => !signs[cell]);
    const options = (cell: number) => fitting(this.square, signs, cell).length;
    return empty.reduce((best, cell) => (options(cell) < options(best) ? cell : best), empty[0]!);
  }
}
