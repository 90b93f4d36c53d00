import { Drawing, type Point } from '../../../engine';
import { pieces } from '../../../art/games/tangram';
import type { Place } from './rules';

const THICK = 14;

/** One of the seven pieces, rotated as in the figure. Its anchor is its centre. */
export class PieceShape extends Drawing {
  private readonly corners: readonly number[];
  /**
   * How far beside the piece a finger can still take it, in the piece's own pixels. Small pieces would be hard to hit
   * otherwise.
   */
  grip = { x: 0, y: 0 };
  /** The piece's position on the shelf. */
  home: Point = { x: 0, y: 0 };

  constructor(
    readonly piece: number,
    { outline, x, y, width, height }: Place,
  ) {
    super();
    this.corners = outline.flatMap(([px, py]) => [px - x + width / 2, py - y + height / 2]);
    this.set({ name: `piece${piece + 1}`, width, height, anchorX: 0.5, anchorY: 0.5 });
    this.show(false);
  }

  /** Draws the piece. Pieces on the paper are flat, so they have no visible thickness. */
  show(isFlat: boolean): void {
    const { color, edge } = pieces[this.piece]!;
    const lower = this.corners.map((at, i) => at + (i % 2 ? THICK : 0));
    this.clear();
    if (!isFlat) this.poly(lower, { fill: edge, line: edge, lineWidth: 12 });
    this.poly(this.corners, { fill: color, line: '#FFFFFF', lineWidth: isFlat ? 5 : 12 });
  }
  override contains({ x, y }: Point): boolean {
    const { width, height, grip } = this;
    return x >= -grip.x && x < width + grip.x && y >= -grip.y && y < height + grip.y;
  }
}
