import { Box, Image, stage, tween } from '../../../engine';
import { fitMiddle, isCalm, RoundButton, Shade, Text, type Words } from '../../ui';

const RISE = 500;
export const PAD = 56;
/** Height at which a dialog's own content begins. */
export const DIALOG_TOP = 150;

/** A card that slides up over the screen. A tap beside it closes it, unless the pupil has to choose. */
export class SlideUp extends Box {
  protected readonly card = new Box();
  protected readonly inner: number;

  constructor(
    name: string,
    title: Words,
    width: number,
    height: number,
    private readonly closed?: () => void,
  ) {
    super();
    this.inner = width - 2 * PAD;
    this.set({ name, left: 0, right: 0, top: 0, bottom: 0, zOrder: 100 });
    const shade = new Shade();
    const ground = new Image();
    ground.set({ skin: 'common/card-on-night', width, height, mouseEnabled: true });
    const caption = new Text();
    caption.set({ words: title, font: 'title', size: 64, x: PAD, y: 34, width: this.inner - 130, height: 100 });
    caption.valign = 'middle';
    this.card.set({ width, height });
    this.card.add(ground, caption);
    if (closed) {
      const close = new RoundButton({ name: 'close', icon: 'close', x: width - PAD - 96, y: 32 });
      close.on('click', this, this.close);
      shade.on('click', this, this.close);
      this.card.add(close);
    }
    this.add(shade, this.card);
    this.on('resize', this, this.fit);
    this.on('added', this, this.open);
  }

  private fit(): void {
    const { card } = this;
    // Places the card beside the back button or below it, wherever it can be larger.
    const beside = { top: 40, bottom: 40, side: 160 };
    fitMiddle(card, this, beside);
    const { scale } = card;
    fitMiddle(card, this, { top: 160, bottom: 30, side: 32 });
    if (card.scale < scale) fitMiddle(card, this, beside);
  }

  private open(): void {
    this.fit();
    if (isCalm()) return;
    const { card } = this;
    const { y } = card;
    card.y = stage.height;
    tween(card, { y }, RISE, 'backOut');
  }

  close(): void {
    if (this.destroyed) return;
    this.closed?.();
    this.destroy();
  }
}
