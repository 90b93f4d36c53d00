import { stopTweens, tween } from '../../../engine';
import { isProduct } from '../../question';
import { WatchMode, type RoundQuestion } from '../calculate';

/** A column comes up from below the screen to its place; who is quick adds it up on the way. */
export class RisingMode extends WatchMode {
  override present(questions: readonly RoundQuestion[]): void {
    super.present(questions);
    const { questionSprite: sprite, height } = this.host.board;
    if (isProduct(questions[0]!.q) || !sprite.visible) return;
    const { y } = sprite;
    sprite.y = height;
    // Higher screens are crossed faster.
    const speed = (height * height) / 7000;
    tween(sprite, { y }, ((height - y) / speed) * 1000);
  }

  override clear(): void {
    stopTweens(this.host.board.questionSprite);
    super.clear();
  }
}
