import { Drawing, stopTweens, tween } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { BigNumber, columnLayout, isProduct, Passage, writeCalculation } from '../../question';
import { WatchMode, type ModeHost } from '../calculation-round';

/** Largest font size of a product. */
const LARGEST = 200;

/**
 * Moves a column up from below the screen, so that a quick pupil can add it up on the way. A short column stops in its
 * place. A long one moves past at full size, and can be pulled back when it has ended.
 */
export class RisingMode extends WatchMode {
  private readonly passage = new Passage('y');
  private readonly rule = new Drawing();

  constructor(host: ModeHost) {
    super(host);
    this.passage.set({ name: 'passage', visible: false });
    host.board.add(this.passage);
  }

  /** Shows the column. When the screen changes its size, the column continues from where it is. */
  protected override show(): void {
    const { board, params } = this.host;
    const { questionSprite: sprite, height } = board;
    const { passage, rule } = this;
    const at = sprite.visible ? sprite.y : height;
    const offset = passage.visible ? passage.offset : undefined;
    this.halt();
    const { question } = this;
    // Products and quotients stay on one line, however long they are.
    if (question && isProduct(question.q)) {
      const [text, room] = [writeCalculation(question, params), board.room(true)];
      return board.numShowLabel.show(text, room, BigNumber.sizeFor([text], room, LARGEST));
    }
    super.show();
    if (!question || !sprite.visible) return;
    const { q } = question;
    // Pixels per second. Columns move faster on higher screens.
    const speed = (height * height) / 7000;
    const move = (length: number) => (length / speed) * 1000;
    const { scale, terms, fontSize, step, width } = columnLayout(q, board.area(true), true);
    if (scale >= 1) {
      const { y } = sprite;
      sprite.y = Math.max(at, y);
      tween(sprite, { y }, move(sprite.y - y));
      return;
    }
    sprite.visible = false;
    const room = board.room(true);
    passage.set({ ...room, visible: true });
    const pieces = terms.map((text, i) => ({ text, at: i * step, length: step }));
    passage.show(pieces, fontSize, tokens.night.text);
    const end = terms.length * step + 10;
    rule.clear().line((room.width - width) / 2, end, (room.width + width) / 2, end, tokens.night.text, 6);
    passage.add(rule);
    passage.offset = offset ?? -room.height;
    tween<Passage>(passage, { offset: passage.reach }, move(passage.reach - passage.offset));
  }

  override clear(): void {
    this.halt();
    super.clear();
  }

  private halt(): void {
    stopTweens(this.host.board.questionSprite);
    this.passage.halt();
    this.passage.visible = false;
  }
}
