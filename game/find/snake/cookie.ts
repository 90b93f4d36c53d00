import { Box, Image, NumberLabel, tween, type Node } from '../../../engine';

export const SIZE = 160;
/** Font sizes by the number of characters. */
const SIZES = [88, 74, 50] as const;

/** A cookie with a number. Its position is that of its centre. Dark cookies are subtracted. */
export class Cookie extends Box {
  private readonly dough = new Image();
  private readonly digits = new NumberLabel();
  private readonly kind: '' | '-minus';

  constructor(number: number) {
    super();
    const text = String(number);
    this.kind = number < 0 ? '-minus' : '';
    this.dough.set({ width: SIZE, height: SIZE * 1.03 });
    this.digits.set({ text, fontSize: SIZES[text.length - 1]!, align: 'center', width: SIZE, height: SIZE * 0.98 });
    this.set({ width: SIZE, height: SIZE, anchorX: 0.5, anchorY: 0.5, mouseEnabled: false });
    this.add(this.dough, this.digits);
    this.isBitten = false;
  }

  get isBitten(): boolean {
    return !this.digits.visible;
  }
  set isBitten(isBitten: boolean) {
    this.dough.skin = `snake/${isBitten ? 'bitten' : 'cookie'}${this.kind}`;
    this.digits.visible = !isBitten;
  }

  /** Grows while the sprite is at this cookie. */
  grow(scale: number): void {
    tween<Node>(this, { scale }, 160, 'backOut');
  }
}
