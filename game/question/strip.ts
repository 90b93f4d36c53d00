import { Box, NumberLabel, type Node } from '../../engine';

export interface Piece {
  text: string;
  /** Start of the piece in the direction of the strip, and its length. */
  at: number;
  length: number;
}

/** Numbers in a row or column that may be many screens long. Only the visible ones are created. */
export class Strip extends Box {
  private readonly shown = new Map<Piece, Node>();

  constructor(
    private readonly axis: 'x' | 'y',
    private readonly pieces: readonly Piece[],
    private readonly look: { fontSize: number; color: string; width?: number; height?: number },
  ) {
    super();
    const { width, height } = look;
    const last = pieces.at(-1);
    const length = last ? last.at + last.length : 0;
    this.set(axis === 'x' ? { width: length, height } : { width, height: length });
  }

  /** Shows the part of the strip between two places. */
  reveal(from = 0, to = Infinity): void {
    for (const piece of this.pieces) {
      const isSeen = piece.at < to && piece.at + piece.length > from;
      const label = this.shown.get(piece);
      if (isSeen === Boolean(label)) continue;
      if (label) {
        label.destroy();
        this.shown.delete(piece);
      } else this.show(piece);
    }
  }

  private show(piece: Piece): void {
    const { axis, look } = this;
    const label = new NumberLabel();
    label.set({
      text: piece.text,
      fontSize: look.fontSize,
      color: look.color,
      ...(axis === 'x'
        ? { x: piece.at, height: look.height }
        : { y: piece.at, width: look.width, height: piece.length, align: 'right' as const }),
    });
    this.add(label);
    this.shown.set(piece, label);
  }
}
