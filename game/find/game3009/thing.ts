import { Box, Image, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { narrowScale, popIn, shake, Text } from '../../ui';
import type { Good } from './rules';

export const SIZE = 180;

const badge = (skin: Picture, width: number, height: number, color: string, size: number) => {
  const box = new Box();
  const words = new Text();
  words.set({ font: 'tvhand', size, color, align: 'center', valign: 'middle', width, height: height - 6 });
  box.add(new Image().set({ skin }), words);
  box.set({ width, height, anchorX: 0.5, anchorY: 0.5, mouseEnabled: false, visible: false });
  return { box, words };
};

/** A good with its price or its quantity. */
export class Thing extends Box {
  private readonly tag = badge('game3009/price', 92, 46, tokens.color.ink, 36);
  private readonly dot = badge('game3009/count', 58, 58, tokens.color.white, 42);
  private many = 0;

  constructor(
    readonly good: Good,
    { hasPrice = false, count = 0 } = {},
  ) {
    super();
    const picture = new Image();
    picture.set({ skin: `goods/${good.name}`, anchorX: 0.5, anchorY: 0.5, x: SIZE / 2, y: SIZE / 2 - 6 });
    this.tag.words.words = good.price;
    this.tag.box.set({ x: SIZE / 2, y: SIZE - 14, visible: hasPrice, scale: 1.25 / Math.max(0.81, narrowScale()) });
    this.dot.box.set({ x: SIZE - 24, y: SIZE - 34, scale: 1.15 });
    this.set({ name: good.id, width: SIZE, height: SIZE, anchorX: 0.5, anchorY: 0.5 });
    this.add(picture.set({ mouseEnabled: false }), this.tag.box, this.dot.box);
    this.count = count;
  }

  /** The quantity. 0 hides the number. */
  get count(): number {
    return this.many;
  }
  set count(count: number) {
    this.many = count;
    this.dot.words.words = count;
    this.dot.box.visible = count > 0;
  }

  /** Shows a mark for right or wrong in the corner. */
  judge(isRight: boolean): void {
    const mark = new Image();
    mark.set({ skin: isRight ? 'common/mark-right' : 'common/mark-wrong', anchorX: 0.5, anchorY: 0.5 });
    this.add(mark.set({ x: SIZE - 18, y: 24, scale: 0.72, mouseEnabled: false }));
    popIn(mark);
    if (!isRight) shake(this, 8);
  }
}
