/*
 * Presents a whole question once its number has been announced, then asks for the answer. The
 * question's type and form choose between root, column, product and division layouts, and the rest
 * becomes one text. A flag lets a resize lay the question out again while it is on the screen.
 */
import { BigNumber, breakable, formateQues, isProduct, replaceEqualSign, watchSize } from '../../question';
import type { GameMainView } from './player';
import type { Mode } from './types';

/** Of a question on one line. */
const LARGEST = 200;

/** The whole question beside the keypad. It stays until it is answered. */
export class WatchMode implements Mode {
  /**
   * Stays false during the announcement, so a resize at that time doesn't reveal the question
   * early.
   */
  private isShown = false;

  constructor(private readonly player: GameMainView) {
    player.on('resize', this, () => this.isShown && this.show());
  }

  present(): void {
    this.player.announce(this.player.qIndex + 1, () => {
      this.player.hideQuestion();
      this.show();
      this.player.ask();
    });
  }

  clear(): void {
    this.isShown = false;
  }

  private show(): void {
    this.isShown = true;
    const { player } = this;
    const { questionSprite, params } = player;
    const { q, t } = player.question;
    const area = player.area(true);
    // The order of the cases matters. With `isScroll` 1, `12,*3` has two parts and reaches
    // `product`, but `2,*3,*4` has three and becomes a line.
    if (t.startsWith('sqrt')) questionSprite.root(q, t === 'sqrt3' ? 3 : 2, area);
    else if (t.startsWith('pow')) this.line(`${formateQues(q)}${t === 'pow3' ? '³' : '²'}=`);
    else if (params.from === 'round') this.line(replaceEqualSign(formateQues(q), params));
    else if (!isProduct(q)) questionSprite.column(q, area, true);
    // More than two factors have no place in a layout of two rows.
    else if (params.isScroll !== 1 || q.split(',').length > 2) this.line(replaceEqualSign(formateQues(q), params));
    else if (q.includes('*')) questionSprite.product(q, area, true);
    else questionSprite.division(q, area, true);
  }

  private line(text: string): void {
    const { qLabel, scene } = this.player;
    const { size, wraps } = watchSize(text);
    const { width } = this.player.area(true);
    // Centred on the scene's full height: at 1080, one line starts at (1080 - 288) / 2 = 396,
    // wrapped text at 260.
    qLabel.set({
      text: wraps ? breakable(text) : text,
      fontSize: wraps ? size : BigNumber.sizeFor([text], { x: 0, y: 0, width: width - 180, height: 288 }, LARGEST),
      x: 25,
      width: width - 50,
      y: (scene.height - (wraps ? 560 : 288)) / 2,
      height: wraps ? 560 : 288,
      align: 'center',
      wordWrap: wraps,
      leading: wraps ? 25 : 0,
      visible: true,
    });
  }
}
