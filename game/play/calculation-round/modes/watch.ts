import { sortOf } from '../../../../protocol/sorts';
import { isProduct, writeCalculation } from '../../../question';
import type { Mode, ModeHost, RoundQuestion } from '../types';

/** Largest font size of a question on one line. */
const LARGEST = 200;

/** Shows the whole question beside the keypad until it is answered. */
export class WatchMode implements Mode {
  protected question?: RoundQuestion;

  constructor(protected readonly host: ModeHost) {
    host.board.on('resize', this, this.show);
  }

  present([question]: readonly RoundQuestion[]): void {
    this.question = question;
    this.show();
    this.host.ask();
  }

  clear(): void {
    this.question = undefined;
  }

  /** Shows the question, also again when the board has changed its size. */
  protected show(): void {
    if (!this.question) return;
    const { board, params } = this.host;
    const { q, t } = this.question;
    // The layout of two rows has no room for more than two factors.
    const isLine = isProduct(q) ? params.isScroll !== 1 || q.split(',').length > 2 : !q.includes(',');
    const { root } = sortOf(t) ?? {};
    if (root) board.questionSprite.root(q, root, board.area(true));
    else if (isLine) board.showText(writeCalculation(this.question, params), LARGEST, true);
    else board.write(q, true);
  }
}
