import { measureText, stopTweens, timers, tween, type Node } from '../../../../engine';
import { tokens } from '../../../../art/tokens';
import { sortOf } from '../../../../protocol/sorts';
import { formateQ, getQWitdh, isProduct, Strip, writeCalculation, type Piece } from '../../../question';
import type { Mode, ModeHost, RoundQuestion } from '../types';

const SIZE = 200;
/** Largest font size of a product that doesn't move. */
const LARGEST = 225;

/**
 * Returns the milliseconds that a text needs to cross the screen completely. Its front edge crosses the screen in
 * `seconds`.
 */
export const scrollTime = (seconds: number, length: number, screen: number): number =>
  seconds * 1000 * (1 + length / screen);

/** Shows a product for a while, or moves a sum across the screen once. The pupil then answers from memory. */
export class MentalMode implements Mode {
  private row?: Strip;

  constructor(private readonly host: ModeHost) {}

  present([question]: readonly RoundQuestion[]): void {
    const { params } = this.host;
    const { q } = question!;
    if (isProduct(q) || sortOf(question!.t)?.family === 'sqrt') {
      this.stay(question!);
      timers.once(params.stay * 1000, this, this.end);
      // Rounding questions need a line, because a column has no place for "≈".
    } else if (params.isScroll === 2 || params.from === 'round') this.moveRow(q);
    else this.moveColumn(q);
  }

  stop(): void {
    timers.clear(this);
  }

  private stay(question: RoundQuestion): void {
    const { board, params } = this.host;
    const { q } = question;
    if (params.isScroll === 1 && q.split(',').length === 2) board.write(q);
    else board.showText(writeCalculation(question, params), LARGEST);
  }

  /** Moves the sum from below the screen to above it. */
  private moveColumn(q: string): void {
    const { board, params } = this.host;
    const { questionSprite: sprite, height } = board;
    board.write(q);
    sprite.y = height;
    this.move(sprite, { y: -sprite.height }, scrollTime(params.scroll, sprite.height, height), () =>
      sprite.reveal(0, height),
    );
  }

  /** Moves the sum from the right edge to beyond the left one. */
  private moveRow(q: string): void {
    const { board, params } = this.host;
    const { width, height } = board;
    const line = formateQ(q);
    const text = params.from === 'round' ? line.replace('=', '≈') : line;
    const length = getQWitdh(text, SIZE);
    const row = new Strip('x', piecesOf(text), { fontSize: SIZE, color: tokens.night.text, height: 230 });
    this.row = row;
    row.set({ name: 'row', x: width, y: (height - 230) / 2 - 20 });
    board.add(row);
    this.move(row, { x: -length }, scrollTime(params.scroll, length, width), () => row.reveal(-row.x, width - row.x));
  }

  private move(node: Node, to: { x?: number; y?: number }, ms: number, reveal: () => void): void {
    tween(node, to, ms, 'linear', () => this.end());
    timers.frame(this, reveal);
  }

  private end(): void {
    const { board } = this.host;
    timers.clear(this);
    stopTweens(board.questionSprite);
    this.row?.destroy();
    this.row = undefined;
    board.hide();
    this.host.ask('写答案');
  }
}

/** Splits the text into terms and measures where each of them begins. */
function piecesOf(text: string): Piece[] {
  let at = 0;
  return (text.match(/[-+]?[^-+]+/g) ?? [text]).map((piece) => {
    const length = measureText(piece, { font: 'tvhand', fontSize: SIZE }).width;
    at += length;
    return { text: piece, at: at - length, length };
  });
}
