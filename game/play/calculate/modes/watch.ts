import { formateQues, isProduct, replaceEqualSign } from '../../../question';
import type { Mode, ModeHost, RoundQuestion } from '../types';

/** Of a question on one line. */
const LARGEST = 200;

/** The whole question beside the keypad. It stays until it is answered. */
export class WatchMode implements Mode {
  private question?: RoundQuestion;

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

  private show(): void {
    if (!this.question) return;
    const { board, params } = this.host;
    const { q, t } = this.question;
    const line = (text: string) => board.showText(text, LARGEST, true);
    if (t.startsWith('sqrt')) board.questionSprite.root(q, t === 'sqrt3' ? 3 : 2, board.area(true));
    else if (t.startsWith('pow')) line(`${formateQues(q)}${t === 'pow3' ? '³' : '²'}=`);
    // More than two factors have no place in a layout of two rows.
    else if (params.from === 'round' || (isProduct(q) && (params.isScroll !== 1 || q.split(',').length > 2)))
      line(replaceEqualSign(formateQues(q), params));
    else board.write(q, true);
  }
}
