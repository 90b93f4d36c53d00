import { pick, random } from '../../../engine/random';
import type { Level } from './levels';

/** Stars in a grid, numbered row by row, and a line that passes through all of them. */
export interface Sky {
  rows: number;
  columns: number;
  /** A line through all stars. Every line begins at its first star. */
  solution: readonly number[];
  /** For each place, the neighbours that have a star. Empty for a place without a star. */
  ways: readonly (readonly number[])[];
}

const TURNS = 12;
const SKIES = 15;
const WALKS = 60;
/**
 * Largest number of steps that the search for a mistake may take. They need less than 50 ms on a slow phone, and are
 * rarely all used.
 */
const PATIENCE = 12_000;

/** Returns a line that passes through the whole grid row by row. */
function zigzag({ rows, columns }: Level): number[] {
  return Array.from({ length: rows * columns }, (_, i) => {
    const row = Math.floor(i / columns);
    const column = i % columns;
    return row * columns + (row % 2 ? columns - 1 - column : column);
  });
}

function neighbours(place: number, { rows, columns }: Pick<Level, 'rows' | 'columns'>): number[] {
  const column = place % columns;
  return [
    ...(column ? [place - 1] : []),
    ...(column < columns - 1 ? [place + 1] : []),
    ...(place >= columns ? [place - columns] : []),
    ...(place < (rows - 1) * columns ? [place + columns] : []),
  ];
}

/**
 * Changes the line at random. Its end connects to a neighbour, and the loop that this creates is reversed, so the line
 * still passes through every place.
 */
function tangle(line: number[], level: Level): void {
  if (random() < 0.5) line.reverse();
  const end = line.at(-1)!;
  const at = line.indexOf(pick(neighbours(end, level)));
  line.push(...line.splice(at + 1).reverse());
}

function make(level: Level): Sky {
  const line = zigzag(level);
  for (let i = TURNS * line.length; i > 0; i--) tangle(line, level);
  const solution = line.slice(0, line.length - level.holes);
  const open = new Set(solution);
  const ways = line.map((_, place) =>
    open.has(place) ? neighbours(place, level).filter((other) => open.has(other)) : [],
  );
  return { rows: level.rows, columns: level.columns, solution, ways };
}

/** Whether a simulated child gets through all stars. Most of the time it looks one step ahead. */
function walk({ solution, ways }: Sky): boolean {
  /** Number of free neighbours of each place, or `-Infinity` for a place that was visited. */
  const doors = ways.map(({ length }) => length);
  let now = solution[0]!;
  for (let left = solution.length - 1; left; left--) {
    doors[now] = -Infinity;
    let [next, least]: [number[], number] = [[], Infinity];
    const isCareful = random() < 0.8;
    for (const place of ways[now]!) {
      const count = --doors[place]!;
      if (count < 0 || (isCareful && count > least)) continue;
      if (isCareful && count < least) next = [];
      least = count;
      next.push(place);
    }
    if (!next.length) return false;
    now = pick(next);
  }
  return true;
}

/** Returns how many percent of the simulated children get through. */
export const easeOf = (sky: Sky, walks = WALKS): number =>
  (Array.from({ length: walks }, () => walk(sky)).filter(Boolean).length / walks) * 100;

/** Makes several skies and returns the one of medium difficulty, so that no level is easy or hard by chance. */
export function deal(level: Level): Sky {
  const skies = Array.from({ length: SKIES }, () => make(level)).map((sky) => ({ sky, ease: easeOf(sky) }));
  return skies.sort((a, b) => a.ease - b.ease)[SKIES >> 1]!.sky;
}

/** Finds out whether a line can still pass through all stars, and remembers the positions from which it can't. */
class Solver {
  private readonly free: boolean[];
  private readonly colors: readonly number[];
  /** Each star's bit. A JavaScript number has enough bits for all of them. */
  private readonly bits: readonly number[];
  /** For each place, the sets of remaining stars for which there was no way from here. */
  private readonly closed: readonly Set<number>[];
  /** The remaining stars: their number, and the sum of their bits. */
  private left = 0;
  private rest = 0;

  constructor(
    private readonly sky: Sky,
    /** Largest number of steps that the search may take. */
    private patience: number,
  ) {
    const { ways, columns, solution } = sky;
    this.free = ways.map(() => false);
    this.colors = ways.map((_, place) => (Math.floor(place / columns) + (place % columns)) % 2);
    this.bits = ways.map((_, place) => 2 ** Math.max(0, solution.indexOf(place)));
    this.closed = ways.map(() => new Set());
  }

  /** Returns `undefined` if the search takes too many steps. */
  canFinish(line: readonly number[]): boolean | undefined {
    const { free, colors } = this;
    const head = line.at(-1)!;
    free.fill(false);
    this.left = this.rest = 0;
    let others = 0;
    for (const place of this.sky.solution) {
      if (line.includes(place)) continue;
      this.put(place, true);
      if (colors[place] !== colors[head]) others++;
    }
    // Each step changes the colour, as on a chessboard. So the remaining stars must have both colours equally often, or
    // one more of the next star's colour.
    if (this.left !== 2 * others && this.left !== 2 * others - 1) return false;
    return this.go(head);
  }

  private put(place: number, isFree: boolean): void {
    this.free[place] = isFree;
    this.left += isFree ? 1 : -1;
    this.rest += isFree ? this.bits[place]! : -this.bits[place]!;
  }

  private doors(place: number): number {
    let doors = 0;
    for (const other of this.sky.ways[place]!) if (this.free[other]) doors++;
    return doors;
  }

  /** Whether all remaining stars can be reached, and at most one of them is a dead end. */
  private isOpen(now: number): boolean {
    const { free, sky } = this;
    const reached = [now];
    const seen = new Uint8Array(free.length);
    seen[now] = 1;
    let ends = 0;
    for (const place of reached) {
      let doors = 0;
      for (const other of sky.ways[place]!) {
        if (!free[other] && other !== now) continue;
        doors++;
        if (!seen[other]) reached.push(other);
        seen[other] = 1;
      }
      if (place !== now && doors < 2 && ++ends > 1) return false;
    }
    return reached.length === this.left + 1;
  }

  private go(now: number): boolean | undefined {
    if (!this.left) return true;
    const closed = this.closed[now]!;
    if (closed.has(this.rest)) return false;
    if (this.patience-- <= 0) return undefined;
    if (this.isOpen(now)) {
      const next = this.sky.ways[now]!.filter((place) => this.free[place]);
      for (const place of next.sort((one, other) => this.doors(one) - this.doors(other))) {
        this.put(place, false);
        const can = this.go(place);
        this.put(place, true);
        if (can !== false) return can;
      }
    }
    closed.add(this.rest);
    return false;
  }
}

/** The line that the pupil draws. */
export class Line {
  readonly places: number[];

  constructor(readonly sky: Sky) {
    this.places = [sky.solution[0]!];
  }

  get head(): number {
    return this.places.at(-1)!;
  }

  get left(): number {
    return this.sky.solution.length - this.places.length;
  }

  get isDone(): boolean {
    return !this.left;
  }

  get isStuck(): boolean {
    return !this.isDone && !this.sky.ways[this.head]!.some((place) => !this.places.includes(place));
  }

  /** Moves the line to a place. Returns false if it isn't a neighbour or is already on the line. */
  step(place: number): boolean {
    if (!this.sky.ways[this.head]!.includes(place) || this.places.includes(place)) return false;
    this.places.push(place);
    return true;
  }

  restart(): void {
    this.places.length = 1;
  }

  /** Index in `places` of the first step after which the line could no longer be completed. */
  get mistake(): number {
    const solver = new Solver(this.sky, PATIENCE);
    let wrong = this.places.length - 1;
    while (wrong > 1 && solver.canFinish(this.places.slice(0, wrong)) === false) wrong--;
    return wrong;
  }
}
