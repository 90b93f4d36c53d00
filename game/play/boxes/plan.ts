import { pick, random } from '../../../engine';

/** Two boxes that change places. */
export type Swap = readonly [number, number];
/** The swaps of one line, step by step. `undefined` for steps in which the line has no room to move. */
export type SwapPlan = (Swap | undefined)[];

interface Cell {
  x: number;
  y: number;
}

/** A cursor that moves over the boxes: its cell, and the other cell of its latest swap. */
interface Line {
  cursor?: Cell;
  partner?: Cell;
}

const isSame = (a: Cell | undefined, b: Cell) => a?.x === b.x && a.y === b.y;
/** Probability that a distracting line moves on with its box instead of staying. */
const FOLLOWS = 0.8;

/**
 * Plans `steps` swaps for each line. `grid` holds the box numbers, column by column. The first line moves box 0 in
 * every step of the first half. Further lines move other boxes at the same time. A player who watches box 0 can follow
 * it.
 */
export function planSwaps(grid: readonly (readonly number[])[], steps: number, lines = 1): SwapPlan[] {
  const board = grid.map((column) => [...column]);
  const cells = board.flatMap((column, x) => column.map((_, y): Cell => ({ x, y })));
  const at = ({ x, y }: Cell) => board[x]![y]!;
  const walkers: Line[] = Array.from({ length: lines }, () => ({}));
  walkers[0]!.cursor = cells.find((cell) => at(cell) === 0);
  const plans: SwapPlan[] = walkers.map(() => []);
  const hasJumps = lines === 1 && board.every(({ length }) => length === 1);
  const around = (cell: Cell) =>
    cells.filter(
      (other) =>
        !isSame(cell, other) && (hasJumps || (Math.abs(other.x - cell.x) <= 1 && Math.abs(other.y - cell.y) <= 1)),
    );

  const swap = (line: Line, to: Cell, follows: boolean): Swap => {
    const from = line.cursor!;
    const pair = [at(to), at(from)] as const;
    [board[to.x]![to.y], board[from.x]![from.y]] = [pair[1], pair[0]];
    line.partner = follows ? from : to;
    if (follows) line.cursor = to;
    return pair;
  };

  for (let step = 0; step < steps; step++) {
    walkers.forEach((line, i) => {
      const plan = plans[i]!;
      if (i === 0) {
        const near = around(line.cursor!);
        const fresh = near.length > 1 ? near.filter((cell) => !isSame(line.partner, cell)) : near;
        const isFirstHalf = steps - 1 - step >= Math.floor(steps / 2);
        return void plan.push(swap(line, pick(fresh), isFirstHalf || random() < 0.5));
      }
      const before = walkers.slice(0, i);
      const isFree = (cell: Cell) =>
        !before.some(({ cursor, partner }) => isSame(cursor, cell) || isSame(partner, cell));
      if (line.cursor && !isFree(line.cursor)) line.cursor = undefined;
      const free = cells.filter(isFree);
      if (!line.cursor && free.length) line.cursor = pick(free);
      const near = line.cursor ? around(line.cursor).filter(isFree) : [];
      plan.push(near.length ? swap(line, pick(near), random() <= FOLLOWS) : undefined);
    });
  }
  return plans;
}

/**
 * Plans swaps like `planSwaps`, but box 0 never ends where it began, so a player who didn't watch can't know its place.
 */
export function planAway(...how: Parameters<typeof planSwaps>): SwapPlan[] {
  const home = how[0].flat().indexOf(0);
  for (;;) {
    const plans = planSwaps(...how);
    if (placesAfter(how[0], plans)[home] !== 0) return plans;
  }
}

/** Returns the box numbers after all swaps, column by column. */
export function placesAfter(grid: readonly (readonly number[])[], plans: readonly SwapPlan[]): number[] {
  const numbers = grid.flat();
  for (const step of plans[0]!.keys()) {
    for (const plan of plans) {
      const [a, b] = (plan[step] ?? []).map((number) => numbers.indexOf(number));
      if (a !== undefined && b !== undefined) [numbers[a], numbers[b]] = [numbers[b]!, numbers[a]!];
    }
  }
  return numbers;
}
