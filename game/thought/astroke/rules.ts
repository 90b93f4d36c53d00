import { pick, random } from '../../../engine/random';
import type { Level } from './levels';

/** Stars in a grid, counted row by row, with a line that goes through all of them. */
export interface Sky {
  rows: number;
  columns: number;
  /** The first one is where every line begins. */
  solution: readonly number[];
  /** For each place its neighbours that have a star; none for a hole. */
  ways: readonly (readonly number[])[];
}

const TURNS = 12;
const SKIES = 15;
const WALKS = 60;
/** Steps that the search for a mistake may take: some 50 ms on a phone. */
const PATIENCE = 60_000;

/** From one to the next through the whole grid. */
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

/** Its end reaches for a neighbour, and the loop that this makes is turned round: it still goes through everything. */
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

/** Whether somebody gets through who looks one step ahead, most of the time. */
function walk({ solution, ways }: Sky): boolean {
  const seen = new Set<number>();
  const free = (place: number) => ways[place]!.filter((other) => !seen.has(other));
  for (let now: number | undefined = solution[0]; now !== undefined;) {
    seen.add(now);
    const next = free(now);
    const least = Math.min(...next.map((place) => free(place).length));
    const tight = random() < 0.8 ? next.filter((place) => free(place).length === least) : next;
    now = tight.length ? pick(tight) : undefined;
  }
  return seen.size === solution.length;
}

/** How many of a hundred such walks get through. */
export const easeOf = (sky: Sky, walks = WALKS): number =>
  (Array.from({ length: walks }, () => walk(sky)).filter(Boolean).length / walks) * 100;

/** Of several skies the middle one, so that no level is easy or hard by luck. */
export function deal(level: Level): Sky {
  const skies = Array.from({ length: SKIES }, () => make(level)).map((sky) => ({ sky, ease: easeOf(sky) }));
  return skies.sort((a, b) => a.ease - b.ease)[SKIES >> 1]!.sky;
}

/** Whether a line can still go through all stars; undefined when that takes too long to find out. */
function canFinish({ ways, solution }: Sky, line: readonly number[], patience: { left: number }): boolean | undefined {
  const seen = new Set(line);
  const free = (place: number) => ways[place]!.filter((other) => !seen.has(other));
  const isWhole = (from: number) => {
    const reached = new Set([from]);
    for (const place of reached) for (const other of free(place)) reached.add(other);
    return reached.size === solution.length - seen.size + 1;
  };
  const go = (now: number): boolean | undefined => {
    if (seen.size === solution.length) return true;
    if (patience.left-- <= 0) return undefined;
    if (!isWhole(now)) return false;
    const next = free(now).sort((a, b) => free(a).length - free(b).length);
    for (const place of next) {
      seen.add(place);
      const can = go(place);
      seen.delete(place);
      if (can !== false) return can;
    }
    return false;
  };
  return go(line.at(-1)!);
}

/** The line that a pupil draws. */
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

  /** Only to a neighbour that isn't lit yet. */
  step(place: number): boolean {
    if (!this.sky.ways[this.head]!.includes(place) || this.places.includes(place)) return false;
    this.places.push(place);
    return true;
  }

  restart(): void {
    this.places.length = 1;
  }

  /** The first step after which it couldn't work any more, as an index of `places`. */
  get mistake(): number {
    const patience = { left: PATIENCE };
    let wrong = this.places.length - 1;
    while (wrong > 1 && canFinish(this.sky, this.places.slice(0, wrong), patience) === false) wrong--;
    return wrong;
  }
}
