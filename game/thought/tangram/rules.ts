import { boxOf, eyes, outlinesOf, pieces, turnOf, type Point } from '../../../art/games/tangram';

/** Size of the paper with the figure's shadow, and its margin. */
export const PAPER = { width: 1200, height: 900, side: 30 };
/** Distance in pixels within which a dropped piece snaps to its place. */
const REACH = 90;
/** Distance in pixels within which a piece was almost right. */
const NEARLY = 200;

/** Time limits of the levels, in milliseconds. */
const limits = [120_000, 150_000, 210_000, 270_000, 300_000] as const;
export const limitOf = (level: number): number => limits[level - 1] ?? limits[0];

/** An unfinished figure: the place of each piece, the number of mistakes, and the milliseconds used. */
export interface Left {
  laid: [piece: number, place: number][];
  qwrong: number;
  used: number;
}

export interface Place {
  outline: readonly Point[];
  /** Corner of the place's bounding box. */
  x: number;
  y: number;
  width: number;
  height: number;
}

const SQUARE = 4;
const large = [0, 6];
/** Figures whose shadow doesn't show where the square belongs. Its border is therefore always visible. */
const withSquare = new Set([1, 18]);

/** Returns the places whose borders are visible on the shadow. */
export function borders(figure: number, level: number): readonly number[] {
  if (level <= 2) return pieces.map((_, i) => i);
  return [...(level === 3 ? large : []), ...(withSquare.has(figure) ? [SQUARE] : [])];
}

/** A figure in the centre of the paper, and the pieces placed on it. */
export class Tangram {
  /** The place of each piece. */
  readonly places: readonly Place[];
  readonly eyes: readonly Point[];
  /** Scale at which the figure is shown. */
  readonly scale: number;
  /** The place that each placed piece has taken. */
  readonly laid = new Map<number, number>();
  qwrong = 0;

  constructor(private readonly figure: number) {
    const outlines = outlinesOf(figure);
    const { x, y, width, height } = boxOf(outlines.flat());
    const room = { width: PAPER.width - 2 * PAPER.side, height: PAPER.height - 2 * PAPER.side };
    const scale = Math.min(1, room.width / width, room.height / height);
    const [left, top] = [(PAPER.width - width * scale) / 2, (PAPER.height - height * scale) / 2];
    const onPaper = ([px, py]: Point): Point => [left + (px - x) * scale, top + (py - y) * scale];
    this.scale = scale;
    this.eyes = eyes[figure]!.map(onPaper);
    this.places = outlines.map((points) => {
      const outline = points.map(onPaper);
      const box = boxOf(outline);
      return { outline, ...box, x: box.x + box.width / 2, y: box.y + box.height / 2 };
    });
  }

  get left(): Omit<Left, 'used'> {
    return { laid: [...this.laid], qwrong: this.qwrong };
  }

  restore({ laid, qwrong }: Left): void {
    this.qwrong = qwrong;
    for (const [piece, place] of laid)
      if (this.fits(piece, place) && ![...this.laid.values()].includes(place)) this.laid.set(piece, place);
  }

  get isDone(): boolean {
    return this.laid.size === this.places.length;
  }

  /**
   * Drops a piece with its centre at this position. Returns the place that it takes, which may be that of an identical
   * piece. Returns `undefined` if it fits nowhere.
   */
  drop(piece: number, x: number, y: number): Place | undefined {
    const near = this.nearest(piece, x, y, REACH);
    if (near === undefined) {
      this.qwrong++;
      return undefined;
    }
    this.laid.set(piece, near);
    return this.places[near];
  }

  /** Returns how far a dropped piece is from a place that it almost fits. */
  lean(piece: number, x: number, y: number): { x: number; y: number } | undefined {
    const near = this.nearest(piece, x, y, NEARLY);
    return near === undefined ? undefined : { x: this.places[near]!.x - x, y: this.places[near]!.y - y };
  }

  private nearest(piece: number, x: number, y: number, reach: number): number | undefined {
    const taken = new Set(this.laid.values());
    const far = (place: number) => Math.hypot(this.places[place]!.x - x, this.places[place]!.y - y);
    return this.places
      .map((_, place) => place)
      .filter((place) => !taken.has(place) && this.fits(piece, place) && far(place) <= reach)
      .sort((one, other) => far(one) - far(other))[0];
  }

  /** Returns a free place for this piece. */
  placeFor(piece: number): Place {
    const taken = new Set(this.laid.values());
    return this.places.find((_, place) => !taken.has(place) && this.fits(piece, place))!;
  }

  /** The pieces that aren't placed yet, with a place for each. */
  get missing(): { piece: number; place: Place }[] {
    const taken = new Set(this.laid.values());
    return this.places.flatMap((_, piece) => {
      if (this.laid.has(piece)) return [];
      const place = this.places.findIndex((_, one) => !taken.has(one) && this.fits(piece, one));
      taken.add(place);
      return { piece, place: this.places[place]! };
    });
  }

  /** Whether a piece fits a place. Pieces with the same shape and rotation can be swapped. */
  private fits(piece: number, place: number): boolean {
    const isTwin =
      pieces[piece]!.shape === pieces[place]!.shape && turnOf(this.figure, piece) === turnOf(this.figure, place);
    return piece === place || isTwin;
  }
}
