import { boxOf, eyes, outlinesOf, pieces, turnOf, type Point } from '../../../art/games/tangram';

/** The paper on which the figure's shadow stands. */
export const PAPER = { width: 1200, height: 900, side: 30 };
/** A piece that is let go so near to its place belongs there. */
const REACH = 90;
/** And so near it was nearly right. */
const NEARLY = 200;

/** Milliseconds. */
const limits = [120_000, 150_000, 210_000, 270_000, 300_000] as const;
export const limitOf = (level: number): number => limits[level - 1] ?? limits[0];

/** A figure as it was left: which piece took which place, and the milliseconds that were used. */
export interface Left {
  laid: [piece: number, place: number][];
  qwrong: number;
  used: number;
}

export interface Place {
  outline: readonly Point[];
  /** Place of its box. */
  x: number;
  y: number;
  width: number;
  height: number;
}

const SQUARE = 4;
const large = [0, 6];
/** Their shadows leave open where the square lies, so that its border always shows. */
const withSquare = new Set([1, 18]);

/** Which places' borders show on the shadow. */
export function borders(figure: number, level: number): readonly number[] {
  if (level <= 2) return pieces.map((_, i) => i);
  return [...(level === 3 ? large : []), ...(withSquare.has(figure) ? [SQUARE] : [])];
}

/** A figure in the middle of the paper, and the pieces that lie on it. */
export class Tangram {
  /** By piece. */
  readonly places: readonly Place[];
  readonly eyes: readonly Point[];
  /** How much smaller than its pieces the figure is shown. */
  readonly scale: number;
  /** The place that each laid piece took. */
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

  /** A piece was let go with its middle there. It takes the place that it fits, its own or its twin's. */
  drop(piece: number, x: number, y: number): Place | undefined {
    const near = this.nearest(piece, x, y, REACH);
    if (near === undefined) {
      this.qwrong++;
      return undefined;
    }
    this.laid.set(piece, near);
    return this.places[near];
  }

  /** How far a piece that is let go there lies from a place that it nearly met. */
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

  /** A free place for it. */
  placeFor(piece: number): Place {
    const taken = new Set(this.laid.values());
    return this.places.find((_, place) => !taken.has(place) && this.fits(piece, place))!;
  }

  /** The pieces that don't lie yet, with a place for each. */
  get missing(): { piece: number; place: Place }[] {
    const taken = new Set(this.laid.values());
    return this.places.flatMap((_, piece) => {
      if (this.laid.has(piece)) return [];
      const place = this.places.findIndex((_, one) => !taken.has(one) && this.fits(piece, one));
      taken.add(place);
      return { piece, place: this.places[place]! };
    });
  }

  /** Pieces of one shape that are turned alike can take each other's place. */
  private fits(piece: number, place: number): boolean {
    const isTwin =
      pieces[piece]!.shape === pieces[place]!.shape && turnOf(this.figure, piece) === turnOf(this.figure, place);
    return piece === place || isTwin;
  }
}
