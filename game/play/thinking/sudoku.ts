import { shuffle } from '../../../engine';

/** A square of `wide * high` signs. Each stands once in every row, column and patch; a patch is `wide` x `high` cells. */
export interface Square {
  wide: number;
  high: number;
}

/** Signs from 1, row by row; 0 is an empty cell. */
export type Signs = readonly number[];

export const sideOf = ({ wide, high }: Square): number => wide * high;

/** The patch in which a cell lies, from 0. */
export function patchOf({ wide, high }: Square, cell: number): number {
  const side = wide * high;
  return Math.floor(cell / side / high) * high + Math.floor((cell % side) / wide);
}

/** Whether two cells may not hold the same sign. */
export function meets(square: Square, one: number, other: number): boolean {
  const side = sideOf(square);
  return (
    one !== other &&
    (one % side === other % side ||
      Math.floor(one / side) === Math.floor(other / side) ||
      patchOf(square, one) === patchOf(square, other))
  );
}

const known = new Map<string, readonly (readonly number[])[]>();

/** For each cell those that it meets. */
function peersOf(square: Square): readonly (readonly number[])[] {
  const key = `${square.wide}x${square.high}`;
  const cells = [...Array(sideOf(square) ** 2).keys()];
  const peers = known.get(key) ?? cells.map((one) => cells.filter((other) => meets(square, one, other)));
  known.set(key, peers);
  return peers;
}

/** Signs that still fit into a cell. */
export function fitting(square: Square, signs: Signs, cell: number): number[] {
  const taken = new Set(peersOf(square)[cell]!.map((peer) => signs[peer]));
  return Array.from({ length: sideOf(square) }, (_, i) => i + 1).filter((sign) => !taken.has(sign));
}

/** Fills the cells in place and tells of each solution, until that says that it is enough. */
function search(square: Square, signs: number[], found: () => boolean): boolean {
  let tightest: { cell: number; options: number[] } | undefined;
  for (let cell = 0; cell < signs.length; cell++) {
    if (signs[cell]) continue;
    const options = fitting(square, signs, cell);
    if (!tightest || options.length < tightest.options.length) tightest = { cell, options };
    if (options.length < 2) break;
  }
  if (!tightest) return found();
  for (const sign of shuffle(tightest.options)) {
    signs[tightest.cell] = sign;
    if (search(square, signs, found)) return true;
  }
  signs[tightest.cell] = 0;
  return false;
}

/** How many solutions there are; it stops counting at `most`. */
export function solutions(square: Square, signs: Signs, most = 2): number {
  let count = 0;
  search(square, [...signs], () => ++count >= most);
  return count;
}

export interface Puzzle {
  signs: Signs;
  solution: Signs;
}

/** A puzzle with this many empty cells and one solution. */
export function makePuzzle(square: Square, empty: number): Puzzle {
  for (;;) {
    const solution = Array<number>(sideOf(square) ** 2).fill(0);
    search(square, solution, () => true);
    const signs = [...solution];
    let left = empty;
    for (const cell of shuffle([...signs.keys()])) {
      if (!left) break;
      signs[cell] = 0;
      if (solutions(square, signs) > 1) signs[cell] = solution[cell]!;
      else left--;
    }
    if (!left) return { signs, solution };
  }
}
