import { measureText, stopTweens, timers, tween, type Node } from '../../../engine';
import { tokens } from '../../../art/tokens';
import {
  formateQ,
  formateQues,
  getQWitdh,
  isProduct,
  replaceEqualSign,
  staySize,
  Strip,
  type Piece,
} from '../../question';
import type { GameMainView } from './player';
import type { Mode } from './types';

const SIZE = 200;

/** How long something takes to cross the screen and its own length; its front crosses the screen in `seconds`. */
export const scrollTime = (seconds: number, length: number, screen: number): number =>
  seconds * 1000 * (1 + length / screen);

/** A product stays for a while, a sum moves across the screen once; then it is answered from memory. */
export class MentalMode implements Mode {
  private row?: Strip;

  constructor(private readonly player: GameMainView) {}

  present(): void {
    this.player.announce(this.player.qIndex + 1, () => this.show());
  }

  stop(): void {
    timers.clear(this);
  }

  private show(): void {
    const { player } = this;
    const { params, question } = player;
    player.hideQuestion();
    if (isProduct(question.q)) {
      this.stay(question.q);
      timers.once(params.stay * 1000, this, this.end);
    } else if (params.isScroll === 2) this.moveRow(question.q);
    else this.moveColumn(question.q);
  }

  private stay(q: string): void {
    const { player } = this;
    const { params, questionSprite } = player;
    const area = player.area();
    if (params.isScroll === 1 && q.split(',').length === 2) {
      if (q.includes('*')) questionSprite.product(q, area, false);
      else questionSprite.division(q, area, false);
      return;
    }
    const text = replaceEqualSign(formateQues(q), params);
    const { size, wraps } = staySize(text);
    if (wraps) player.showLines(text, size);
    else player.showLine(text, size);
  }

  /** From below the screen to above it. */
  private moveColumn(q: string): void {
    const { player } = this;
    const { questionSprite: sprite, params } = player;
    const { height } = player.area();
    sprite.column(q, player.area(), false);
    sprite.y = height;
    this.move(sprite, { y: -sprite.height }, scrollTime(params.scroll, sprite.height, height), () =>
      sprite.reveal(0, height),
    );
  }

  /** From the right edge to beyond the left one. */
  private moveRow(q: string): void {
    const { player } = this;
    const { params, scene } = player;
    const { width, height } = player.area();
    const line = formateQ(q);
    const text = params.from === 'round' ? line.replace('=', '≈') : line;
    const length = getQWitdh(text, SIZE);
    const row = new Strip('x', piecesOf(text), { fontSize: SIZE, color: tokens.night.text, height: 230 });
    this.row = row;
    row.set({ name: 'row', x: width, y: (height - 230) / 2 - 20 });
    scene.add(row);
    this.move(row, { x: -length }, scrollTime(params.scroll, length, width), () => row.reveal(-row.x, width - row.x));
  }

  private move(node: Node, to: { x?: number; y?: number }, ms: number, reveal: () => void): void {
    tween(node, to, ms, 'linear', () => this.end());
    timers.frame(this, reveal);
  }

  private end(): void {
    const { player } = this;
    timers.clear(this);
    stopTweens(player.questionSprite);
    this.row?.destroy();
    this.row = undefined;
    player.hideQuestion();
    player.ask('写答案');
  }
}

/** The terms, one close after the other. */
function piecesOf(text: string): Piece[] {
  let at = 0;
  return (text.match(/[-+]?[^-+]+/g) ?? [text]).map((piece) => {
    const length = measureText(piece, { font: 'tvhand', fontSize: SIZE }).width;
    at += length;
    return { text: piece, at: at - length, length };
  });
}
