import { Animation, Box, Image, tween, type Picture } from '../../engine';
import { isCalm } from './motion';

const SIZE = 84;
const PITCH = 92;
/** Width of the heart in its animation. */
const DRAWN = 100;

/**
 * Hearts in a row. A lost heart shakes and leaves its outline. With another `picture`, a lost one fades instead. Hearts
 * are lost from the right, or from the left if `isFromLeft` is true.
 */
export class Hearts extends Box {
  private readonly hearts: readonly Image[];
  private full: number;

  constructor(
    readonly count = 3,
    private readonly isNight = false,
    private readonly picture: Picture = 'common/heart-on',
    private readonly isFromLeft = false,
  ) {
    super();
    this.full = count;
    this.hearts = Array.from({ length: count }, (_, i) => {
      const heart = new Image();
      heart.set({ name: `heart${i + 1}`, skin: picture, x: i * PITCH, width: SIZE, height: SIZE * 0.96 });
      return heart;
    });
    this.add(...this.hearts);
    this.mouseEnabled = false;
  }

  /** Number of hearts that are left. */
  get value(): number {
    return this.full;
  }
  set value(value: number) {
    const order = this.isFromLeft ? [...this.hearts].reverse() : this.hearts;
    const lost = order.slice(Math.max(0, value), this.full);
    const won = order.slice(this.full, value);
    this.full = value;
    for (const heart of won) heart.set({ skin: this.picture, alpha: 1 });
    for (const heart of lost) this.lose(heart);
  }

  private lose(heart: Image): void {
    if (this.picture !== 'common/heart-on') return void tween(heart, { alpha: 0.25 }, 400);
    const outline = this.isNight ? 'common/heart-off-night' : 'common/heart-off-paper';
    heart.skin = outline;
    if (isCalm()) return;
    const lost = new Animation();
    const { x, y, width, height } = heart;
    lost.set({
      source: this.isNight ? 'common/heart-lost-night' : 'common/heart-lost-paper',
      anchorX: 0.5,
      anchorY: 0.5,
    });
    lost.set({ scale: width / DRAWN, x: x + width / 2, y: y + height / 2 });
    heart.visible = false;
    lost.once('complete', this, () => {
      lost.destroy();
      heart.visible = true;
    });
    this.add(lost);
    lost.play();
  }
}
