import { randomInt, shuffle } from '../../../engine/random';

/** The finished picture. */
export const PICTURE = { width: 880, height: 660 };
/** Neighbours that are let go so near to a fit click together. */
const REACH = 60;

const levels = [
  { columns: 2, rows: 2, limit: 120_000 },
  { columns: 3, rows: 2, limit: 180_000 },
  { columns: 3, rows: 3, limit: 300_000 },
  { columns: 4, rows: 3, limit: 420_000 },
  { columns: 5, rows: 4, limit: 900_000 },
] as const;

export const limitOf = (level: number): number => levels[level - 1]!.limit;

export interface Size {
  width: number;
  height: number;
}

/** Pieces as they were left, and the milliseconds that were used. */
export interface Left {
  shifts: { x: number; y: number }[];
  groups: number[];
  used: number;
}

/** One edge of a piece: its knob points out, in, or there is none. */
export type Knob = 1 | -1 | 0;

/** The pieces of a picture on a table whose middle is (0, 0). */
export class Jigsaw {
  readonly columns: number;
  readonly rows: number;
  /** Of a piece, without its knobs. */
  readonly width: number;
  readonly height: number;
  /** How far each piece lies from its place in the finished picture; joined ones lie equally far. */
  private readonly shifts: { x: number; y: number }[];
  /** Joined pieces have the same number. */
  private readonly groups: number[];
  /** Of each piece's right and lower edge. */
  private readonly knobs: readonly (readonly [Knob, Knob])[];

  constructor(
    level: number,
    private table: Size,
  ) {
    const { columns, rows } = levels[level - 1]!;
    this.columns = columns;
    this.rows = rows;
    this.width = PICTURE.width / columns;
    this.height = PICTURE.height / rows;
    const pieces = Array.from({ length: columns * rows }, (_, piece) => piece);
    const knob = () => (randomInt(0, 1) ? 1 : -1);
    this.knobs = pieces.map((piece) => [
      piece % columns < columns - 1 ? knob() : 0,
      piece < columns * (rows - 1) ? knob() : 0,
    ]);
    this.groups = [...pieces];
    this.shifts = pieces.map(() => ({ x: 0, y: 0 }));
  }

  get count(): number {
    return this.groups.length;
  }

  /** Throws the pieces onto the table: each into another field than its own, and none beside its neighbour. */
  scatter(): void {
    const { columns, rows, table, count } = this;
    const pieces = [...this.groups];
    let fields = pieces;
    const isMixed = () =>
      fields.every((field, piece) => {
        const isApart = this.neighbours(piece).every((other) => fields[other]! - field !== other - piece);
        return field !== piece && isApart;
      });
    for (let tries = 0; tries < 2000 && !isMixed(); tries++) fields = shuffle([...pieces]);
    for (let piece = 0; piece < count; piece++) {
      const field = fields[piece]!;
      const middle = {
        x: (((field % columns) + 0.5) / columns - 0.5) * table.width,
        y: ((Math.floor(field / columns) + 0.5) / rows - 0.5) * table.height,
      };
      const home = this.home(piece);
      this.shifts[piece] = { x: middle.x - this.width / 2 - home.x, y: middle.y - this.height / 2 - home.y };
    }
  }

  get left(): Omit<Left, 'used'> {
    return { shifts: this.shifts, groups: this.groups };
  }

  /** Throws the pieces to where they lay when the pupil left. */
  restore({ shifts, groups }: Left): void {
    for (let piece = 0; piece < this.count; piece++) {
      this.shifts[piece] = shifts[piece]!;
      this.groups[piece] = groups[piece]!;
    }
    this.resize(this.table);
  }

  /** Where the corner of a piece lies. */
  placeOf(piece: number): { x: number; y: number } {
    const [home, shift] = [this.home(piece), this.shifts[piece]!];
    return { x: home.x + shift.x, y: home.y + shift.y };
  }

  /** The piece and all that are joined to it. */
  groupOf(piece: number): number[] {
    return [...this.groups.keys()].filter((other) => this.groups[other] === this.groups[piece]);
  }

  /** Top, right, bottom and left edge: where one piece has a knob, its neighbour has a hollow. */
  edges(piece: number): readonly [Knob, Knob, Knob, Knob] {
    const { columns, knobs } = this;
    const [right, bottom] = knobs[piece]!;
    const top = piece >= columns ? knobs[piece - columns]![1] : 0;
    const left = piece % columns ? knobs[piece - 1]![0] : 0;
    return [(0 - top) as Knob, right, bottom, (0 - left) as Knob];
  }

  /** Puts a piece there, and with it what is joined to it. */
  move(piece: number, x: number, y: number): void {
    const home = this.home(piece);
    this.shift(this.groupOf(piece), { x: x - home.x, y: y - home.y });
  }

  /** It was let go: it clicks to neighbours, and stays on the table. How many pieces came to it. */
  drop(piece: number): number {
    const before = this.groupOf(piece).length;
    for (let near = this.nearest(piece); near !== undefined; near = this.nearest(piece)) {
      this.shift(this.groupOf(piece), this.shifts[near]!);
      const [old, joined] = [this.groups[piece], this.groups[near]!];
      this.groups.forEach((group, i) => group === old && (this.groups[i] = joined));
    }
    this.keepOnTable(piece);
    return this.groupOf(piece).length - before;
  }

  /** The screen has another size. */
  resize(table: Size): void {
    this.table = table;
    for (let piece = 0; piece < this.count; piece++) this.keepOnTable(piece);
  }

  /** Pieces of the largest group. */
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

  /** The neighbour of a piece's group that fits best, and is near enough. */
  private nearest(piece: number): number | undefined {
    const { shifts, groups } = this;
    const { x, y } = shifts[piece]!;
    const far = (other: number) => Math.hypot(shifts[other]!.x - x, shifts[other]!.y - y);
    return this.groupOf(piece)
      .flatMap((one) => this.neighbours(one))
      .filter((other) => groups[other] !== groups[piece] && far(other) <= REACH)
      .sort((one, other) => far(one) - far(other))[0];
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
