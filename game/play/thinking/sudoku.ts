import { random, shuffle } from '../../../engine';

/**
 * A square of `wide * high` signs. Each sign appears once in every row, column and patch. A patch is `wide` x `high`
 * cells.
 */
export interface Square {
  wide: number;
  high: number;
}

/** Signs row by row, numbered from 1. 0 is an empty cell. */
export type Signs = readonly number[];

export const sideOf = ({ wide, high }: Square): number => wide * high;

/** Returns the index of the patch in which a cell is. */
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

/** Returns for each cell all cells that may not hold the same sign. */
function peersOf(square: Square): readonly (readonly number[])[] {
  const key = `${square.wide}x${square.high}`;
  const cells = [...Array(sideOf(square) ** 2).keys()];
  const peers = known.get(key) ?? cells.map((one) => cells.filter((other) => meets(square, one, other)));
  known.set(key, peers);
  return peers;
}

/** Returns the signs that a cell's peers hold, as one bit for each sign. */
function takenAt(peers: readonly number[], signs: Signs): number {
  let taken = 0;
  for (const peer of peers) taken |= 1 << signs[peer]!;
  return taken;
}

const optionsOf = (side: number, taken: number): number[] =>
  Array.from({ length: side }, (_, i) => i + 1).filter((sign) => !(taken & (1 << sign)));

/** Returns the signs that still fit into a cell. */
export const fitting = (square: Square, signs: Signs, cell: number): number[] =>
  optionsOf(sideOf(square), takenAt(peersOf(square)[cell]!, signs));

/** Fills the cells in place. Calls `found` for each solution, until it returns true. */
function search(square: Square, signs: number[], found: () => boolean): boolean {
  const peers = peersOf(square);
  const side = sideOf(square);
  let tightest = -1;
  let fewest = Infinity;
  let least = 0;
  for (let cell = 0; cell < signs.length && fewest > 1; cell++) {
    if (signs[cell]) continue;
    const taken = takenAt(peers[cell]!, signs);
    let count = 0;
    for (let sign = 1; sign <= side; sign++) if (!(taken & (1 << sign))) count++;
    if (count < fewest) [tightest, fewest, least] = [cell, count, taken];
  }
  if (tightest < 0) return found();
  for (const sign of shuffle(optionsOf(side, least))) {
    signs[tightest] = sign;
    if (search(square, signs, found)) return true;
  }
  signs[tightest] = 0;
  return false;
}

/** Returns the number of solutions, but stops counting at `most`. */
export function solutions(square: Square, signs: Signs, most = 2): number {
  let count = 0;
  search(square, [...signs], () => ++count >= most);
  return count;
}

export interface Puzzle {
  signs: Signs;
  solution: Signs;
}

/** Creates a puzzle with this many empty cells and exactly one solution. */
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

/** Returns the first solution that is found. */
export function solve(square: Square, signs: Signs): Signs {
  const solution = [...signs];
  if (!search(square, solution, () => true)) throw new Error('The sudoku has no solution.');
  return solution;
}

/** Returns indexes that are shuffled in groups: the groups among each other, and the indexes within each group. */
const mixed = (groups: number, size: number): number[] =>
  shuffle([...Array(groups).keys()]).flatMap((group) =>
    shuffle([...Array(size).keys()]).map((place) => group * size + place),
  );

/** Returns the same puzzle with other signs in other places. It is as hard as before, but nobody recognises it. */
export function disguise(square: Square, { signs, solution }: Puzzle): Puzzle {
  const { wide, high } = square;
  const side = sideOf(square);
  const names = [0, ...mixed(1, side).map((name) => name + 1)];
  const [rows, columns] = [mixed(wide, high), mixed(high, wide)];
  const isTurned = wide === high && random() < 0.5;
  const places = signs.map((_, cell) => {
    const [row, column] = [rows[Math.floor(cell / side)]!, columns[cell % side]!];
    return isTurned ? column * side + row : row * side + column;
  });
  const dress = (all: Signs) => places.map((place) => names[all[place]!]!);
  return { signs: dress(signs), solution: dress(solution) };
}
