import { randomInt, shuffle } from '../../../engine/random';

/** Size of the finished picture. */
export const PICTURE = { width: 880, height: 660 };
/**
 * Greatest distance at which two neighbours click together: a share of the piece's shorter side, but at least this many
 * pixels.
 */
const REACH = { share: 0.3, least: 60 };
/** A piece within this multiple of that distance almost fits. */
const NEARLY = 2;
/** Gap between loose pieces, as a share of the shorter side. Knobs extend into it. */
const GAP = 0.2;
/** Share of a piece that others may cover. */
const COVERED = 0.1;
/** The table needs this many times the area of the picture, so that loose pieces fit around it. */
const ROOMY = 2.75;

const levels = [
  { columns: 2, rows: 2, limit: 120_000 },
  { columns: 3, rows: 2, limit: 180_000 },
  { columns: 3, rows: 3, limit: 300_000 },
  { columns: 4, rows: 3, limit: 420_000 },
  { columns: 5, rows: 4, limit: 900_000 },
] as const;

/** The last level in which the table shows the picture, and pieces click into their places. */
const HELP = 2;

export const limitOf = (level: number): number => levels[level - 1]!.limit;
export const piecesIn = (level: number): number => levels[level - 1]!.columns * levels[level - 1]!.rows;

export interface Size {
  width: number;
  height: number;
}

interface Point {
  x: number;
  y: number;
}

/** Unfinished pieces as the pupil left them, and the milliseconds used. */
export interface Left {
  shifts: { x: number; y: number }[];
  groups: number[];
  /** Missing in puzzles that an earlier version has stored. */
  knobs?: Knobs;
  used: number;
}

/** An edge of a piece: 1 is a knob, -1 a hollow, 0 a straight edge. */
export type Knob = 1 | -1 | 0;
/** The knobs at each piece's right and lower edge. */
type Knobs = readonly (readonly [Knob, Knob])[];

/** Returns `count` positions, evenly spaced over `length` and centred on 0. */
const row = (count: number, length: number): number[] =>
  Array.from({ length: count }, (_, i) => (count > 1 ? (i / (count - 1) - 0.5) * length : 0));

/**
 * The pieces of a picture on a table whose centre is (0, 0). The pupil may join them anywhere. Loose pieces lie around
 * the joined ones and move out of their way.
 */
export class Jigsaw {
  readonly hasHelp: boolean;
  readonly columns: number;
  readonly rows: number;
  /** Size of a piece without its knobs. */
  readonly width: number;
  readonly height: number;
  /** Distance of each piece from its place in the finished picture. It is the same for joined pieces. */
  private readonly shifts: { x: number; y: number }[];
  /** The group of each piece. Joined pieces have the same number. */
  private readonly groups: number[];
  private readonly knobs: Knobs;
  /** The space on the screen, and the same space in the coordinates of the pieces. */
  private room!: Size;
  private table!: Size;
  /**
   * Scale at which everything is shown. It is smaller than 1 if there would be no space for a piece beside the picture.
   */
  scale = 1;

  /** `room` is the space on the screen. An unfinished puzzle has the same knobs as before. */
  constructor(level: number, room: Size, knobs?: Knobs) {
    const { columns, rows } = levels[level - 1]!;
    this.hasHelp = level <= HELP;
    this.columns = columns;
    this.rows = rows;
    this.width = PICTURE.width / columns;
    this.height = PICTURE.height / rows;
    const pieces = Array.from({ length: columns * rows }, (_, piece) => piece);
    const knob = () => (randomInt(0, 1) ? 1 : -1);
    this.knobs = pieces.map((piece) => [
      piece % columns < columns - 1 ? (knobs?.[piece]?.[0] ?? knob()) : 0,
      piece < columns * (rows - 1) ? (knobs?.[piece]?.[1] ?? knob()) : 0,
    ]);
    this.groups = [...pieces];
    this.shifts = pieces.map(() => ({ x: 0, y: 0 }));
    this.measure(room);
  }

  get count(): number {
    return this.groups.length;
  }

  private get short(): number {
    return Math.min(this.width, this.height);
  }

  private measure(room: Size): void {
    const { width, height } = (this.room = room);
    const free = (size: number) => 2 * (size + GAP * this.short);
    const beside = width / (PICTURE.width + free(this.width));
    const above = height / (PICTURE.height + free(this.height));
    const roomy = Math.sqrt((width * height) / (ROOMY * PICTURE.width * PICTURE.height));
    this.scale = Math.min(1, roomy, Math.max(beside, above));
    this.table = { width: width / this.scale, height: height / this.scale };
  }

  /** Scatters the pieces around the table's centre. No piece has a neighbour on the side where it belongs. */
  scatter(): void {
    const { width, height, table, count, short } = this;
    const gap = GAP * short;
    const room = { width: table.width - gap, height: table.height - gap };
    const across = row(Math.floor(room.width / (width + gap)), room.width - width);
    const down = row(Math.floor(room.height / (height + gap)), room.height - height);
    const far = ({ x, y }: Point) => Math.max(Math.abs(x) / table.width, Math.abs(y) / table.height);
    const fields = down
      .flatMap((y) => across.map((x): Point => ({ x, y })))
      .sort((one, other) => far(other) - far(one))
      .slice(0, count);
    for (let tries = 0; tries < 2000; tries++) {
      shuffle(fields).forEach(({ x, y }, piece) => {
        const home = this.home(piece);
        this.shifts[piece] = { x: x - width / 2 - home.x, y: y - height / 2 - home.y };
      });
      if (this.isMixed) return;
    }
  }

  get left(): Omit<Left, 'used'> {
    return { shifts: this.shifts, groups: this.groups, knobs: this.knobs };
  }

  /** Restores the pieces of an unfinished puzzle. */
  restore({ shifts, groups }: Left): void {
    for (let piece = 0; piece < this.count; piece++) {
      this.shifts[piece] = shifts[piece]!;
      this.groups[piece] = groups[piece]!;
    }
    this.resize(this.room);
  }

  /** Returns the position of a piece's corner. */
  placeOf(piece: number): { x: number; y: number } {
    const [home, shift] = [this.home(piece), this.shifts[piece]!];
    return { x: home.x + shift.x, y: home.y + shift.y };
  }

  /** Returns the piece and all pieces joined to it. */
  groupOf(piece: number): number[] {
    return [...this.groups.keys()].filter((other) => this.groups[other] === this.groups[piece]);
  }

  /** Returns the top, right, bottom and left edge. A knob always faces a hollow. */
  edges(piece: number): readonly [Knob, Knob, Knob, Knob] {
    const { columns, knobs } = this;
    const [right, bottom] = knobs[piece]!;
    const top = piece >= columns ? knobs[piece - columns]![1] : 0;
    const left = piece % columns ? knobs[piece - 1]![0] : 0;
    return [(0 - top) as Knob, right, bottom, (0 - left) as Knob];
  }

  /** Moves a piece, and all pieces joined to it. */
  move(piece: number, x: number, y: number): void {
    const home = this.home(piece);
    this.shift(this.groupOf(piece), { x: x - home.x, y: y - home.y });
  }

  /**
   * Drops a piece, which then clicks to its neighbours and stays on the table. Returns the number of pieces that were
   * added to its group.
   */
  drop(piece: number): number {
    const before = this.groupOf(piece).length;
    for (let near = this.nearest(piece); near !== undefined; near = this.nearest(piece)) {
      this.shift(this.groupOf(piece), this.shifts[near]!);
      const [old, joined] = [this.groups[piece], this.groups[near]!];
      this.groups.forEach((group, i) => group === old && (this.groups[i] = joined));
    }
    const { x, y } = this.shifts[piece]!;
    if (this.hasHelp && Math.hypot(x, y) <= this.reach) this.shift(this.groupOf(piece), { x: 0, y: 0 });
    this.keepOnTable(piece);
    return this.groupOf(piece).length - before;
  }

  /** Whether the piece is exactly at its place in the picture that the table shows. */
  isHome(piece: number): boolean {
    const { x, y } = this.shifts[piece]!;
    return this.hasHelp && !x && !y;
  }

  /** Returns the distance to a neighbour that the piece almost fits, or `undefined` if there is none. */
  lean(piece: number): Point | undefined {
    const near = this.nearest(piece, NEARLY * this.reach);
    if (near === undefined) return undefined;
    const [from, to] = [this.shifts[piece]!, this.shifts[near]!];
    return { x: to.x - from.x, y: to.y - from.y };
  }

  /** Moves the pieces that this group would cover to the nearest free place. Larger groups and held pieces stay. */
  makeRoom(piece: number, held: readonly number[] = []): void {
    const { groups } = this;
    const own = this.groupOf(piece);
    const kept = new Set([piece, ...held].map((one) => groups[one]));
    const above = this.placesOf(own);
    const below = this.heads.filter((other) => {
      const group = this.groupOf(other);
      return (
        !kept.has(groups[other]) && group.length <= own.length && this.covered(this.placesOf(group), above) > COVERED
      );
    });
    const { x, y } = this.shifts[piece]!;
    const picture = groups.map((_, one) => ({ x: this.home(one).x + x, y: this.home(one).y + y }));
    for (const other of this.largestFirst(below)) this.moveAside(other, picture);
  }

  /** Adapts the table to another screen size. */
  resize(room: Size): void {
    this.measure(room);
    for (const piece of this.heads) this.keepOnTable(piece);
    for (const piece of this.largestFirst(this.heads)) this.makeRoom(piece);
  }

  /** One piece of each group. */
  private get heads(): number[] {
    return [...this.groups.keys()].filter((piece) => this.groups.indexOf(this.groups[piece]!) === piece);
  }

  private largestFirst(pieces: readonly number[]): number[] {
    return [...pieces].sort((one, other) => this.groupOf(other).length - this.groupOf(one).length);
  }

  private placesOf(pieces: readonly number[]): Point[] {
    return pieces.map((piece) => this.placeOf(piece));
  }

  /** Returns the covered share of the piece that is covered most. Others closer than `gap` also count. */
  private covered(pieces: readonly Point[], others: readonly Point[], gap = 0): number {
    const { width, height } = this;
    let most = 0;
    for (const { x, y } of pieces) {
      let area = 0;
      for (const other of others) {
        const wide = width + gap - Math.abs(other.x - x);
        const high = height + gap - Math.abs(other.y - y);
        if (wide > 0 && high > 0) area += wide * high;
      }
      most = Math.max(most, area);
    }
    return most / (width * height);
  }

  /**
   * Moves a group to the nearest free place, or the one that is covered least. Avoids the area where the picture grows.
   */
  private moveAside(piece: number, picture: readonly Point[]): void {
    const { width, height, table, short } = this;
    const group = this.groupOf(piece);
    const places = this.placesOf(group);
    const others = this.placesOf([...this.groups.keys()].filter((other) => !group.includes(other)));
    const ways = (axis: 'x' | 'y', own: number, size: number) => {
      const all = places.map((place) => place[axis]);
      const [start, end] = [-size / 2 - Math.min(...all), size / 2 - own - Math.max(...all)];
      const steps = Math.ceil((end - start) / (short / 5));
      return Array.from({ length: steps + 1 }, (_, i) => start + ((end - start) * i) / steps);
    };
    const [across, down] = [ways('x', width, table.width), ways('y', height, table.height)];
    let best = { x: 0, y: 0, cost: Infinity };
    for (const x of across)
      for (const y of down) {
        const far = Math.hypot(x, y);
        if (far >= best.cost) continue;
        const there = places.map((place) => ({ x: place.x + x, y: place.y + y }));
        const [lies, touches] = [this.covered(there, others), this.covered(there, others, GAP * short)];
        const cost = far + 1e5 * lies + 1e4 * touches + 1e3 * this.covered(there, picture);
        if (cost < best.cost) best = { x, y, cost };
      }
    this.move(group[0]!, places[0]!.x + best.x, places[0]!.y + best.y);
  }

  /** Number of pieces in the largest group, or 0 if none are joined. */
  get joined(): number {
    const most = Math.max(...this.groups.map((_, piece) => this.groupOf(piece).length));
    return most > 1 ? most : 0;
  }

  get isDone(): boolean {
    return this.joined === this.count;
  }

  private home(piece: number) {
    const { columns, width, height } = this;
    return {
      x: (piece % columns) * width - PICTURE.width / 2,
      y: Math.floor(piece / columns) * height - PICTURE.height / 2,
    };
  }

  private neighbours(piece: number): number[] {
    const { columns, count } = this;
    const beside = [...(piece % columns ? [piece - 1] : []), ...((piece + 1) % columns ? [piece + 1] : [])];
    return [...beside, piece - columns, piece + columns].filter((other) => other >= 0 && other < count);
  }

  private shift(pieces: readonly number[], { x, y }: { x: number; y: number }): void {
    for (const piece of pieces) this.shifts[piece] = { x, y };
  }

  private get reach(): number {
    return Math.max(REACH.least, REACH.share * this.short);
  }

  /** Returns how far two pieces are from fitting together. */
  private gapOf(one: number, other: number): number {
    const [a, b] = [this.shifts[one]!, this.shifts[other]!];
    return Math.hypot(a.x - b.x, a.y - b.y);
  }

  /** Whether no piece has its right neighbour beside it, or its lower neighbour below it. */
  private get isMixed(): boolean {
    const { columns, count } = this;
    const places = this.groups.map((_, piece) => this.placeOf(piece));
    return places.every(({ x, y }, piece) => {
      const right = (piece + 1) % columns ? places[piece + 1] : undefined;
      const lower = piece + columns < count ? places[piece + columns] : undefined;
      return !(right?.y === y && right.x > x) && !(lower?.x === x && lower.y > y);
    });
  }

  /** Returns the best-fitting neighbour of the piece's group, if it is near enough. */
  private nearest(piece: number, reach = this.reach): number | undefined {
    return this.groupOf(piece)
      .flatMap((one) => this.neighbours(one))
      .filter((other) => this.groups[other] !== this.groups[piece] && this.gapOf(other, piece) <= reach)
      .sort((one, other) => this.gapOf(one, piece) - this.gapOf(other, piece))[0];
  }

  private keepOnTable(piece: number): void {
    const group = this.groupOf(piece);
    const places = group.map((one) => this.placeOf(one));
    const back = (axis: 'x' | 'y', own: number, size: number) => {
      const all = places.map((place) => place[axis]);
      const [start, end] = [Math.min(...all), Math.max(...all) + own];
      return Math.max(0, -size / 2 - start) - Math.max(0, end - size / 2);
    };
    const { x, y } = this.shifts[piece]!;
    const { table, width, height } = this;
    this.shift(group, { x: x + back('x', width, table.width), y: y + back('y', height, table.height) });
  }
}
