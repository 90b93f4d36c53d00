import { Box, Drawing, Image, NumberLabel } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { dashes, popIn, shake } from '../../ui';
import type { ListingItem } from './rules';
import { pictureOf } from './stalls';

const { color } = tokens;
const BEAD = { width: 148, height: 68 };

/**
 * A good on white paper, with its quantity on a bead. Without a good, it is an empty place. Wide tiles have the bead at
 * the side.
 */
export class GoodTile extends Box {
  private readonly sheet = new Drawing();
  private readonly looks = new Box();
  private readonly count = new Image();
  private readonly number = new NumberLabel();
  private mark?: Image;

  constructor(
    private item?: ListingItem,
    private readonly face: string = color.white,
  ) {
    super();
    this.count.set({ skin: 'common/bead-board-blue', anchorX: 0.5, anchorY: 0.5 });
    this.number.set({ fontSize: 54, color: color.ink, align: 'center', valign: 'middle' });
    this.count.add(this.number.set({ width: BEAD.width, height: BEAD.height - 6 }));
    this.add(this.sheet, this.looks, this.count);
    for (const part of this.children) part.mouseEnabled = false;
    this.on('resize', this, this.lay);
  }

  show(item?: ListingItem): void {
    const isMore = !!item && item.num > (this.item?.num ?? 0);
    this.item = item;
    this.lay();
    if (isMore) popIn(this.looks);
  }

  /** Shows a mark for right or wrong in the corner. */
  judge(isRight: boolean): void {
    const { width, height } = this;
    this.mark?.destroy();
    this.mark = new Image();
    this.mark.set({ skin: isRight ? 'common/mark-right' : 'common/mark-wrong', anchorX: 0.5, anchorY: 0.5 });
    this.add(this.mark.set({ name: 'mark', x: width - 20, y: 18, scale: Math.min(0.84, height / 170) }));
    popIn(this.mark);
    if (!isRight) shake(this, 8);
  }

  private lay(): void {
    const { width, height, sheet, looks, count, item } = this;
    if (!this.hasBox) return;
    if (this.mark) this.mark.x = width - 20;
    sheet.clear();
    looks.destroyChildren();
    count.visible = !!item;
    const radius = Math.min(34, height / 4);
    if (!item) {
      sheet.rect(0, 0, width, height - 6, { fill: this.face === color.white ? '#E9B274' : '#F5EAD8', radius });
      dashes(sheet, { x: 5, y: 5, width: width - 10, height: height - 16 }, radius - 4, {
        line: this.face,
        lineWidth: 5,
      });
      return;
    }
    sheet.rect(0, 8, width, height - 8, { fill: color.paperEdge, radius });
    sheet.rect(0, 0, width, height - 8, { fill: this.face, radius });
    const isWide = width > height * 1.3;
    const size = Math.min(isWide ? height - 24 : height * 0.66, isWide ? width * 0.56 : width - 12);
    const scale = isWide ? Math.min(0.95, (width * 0.4) / BEAD.width) : Math.min(0.72, (width - 8) / BEAD.width);
    const middle = isWide ? (width - BEAD.width * scale - 12) / 2 : width / 2;
    count.set({
      scale,
      x: isWide ? width - (BEAD.width * scale) / 2 - 16 : width / 2,
      y: isWide ? height * 0.6 : height - 16 - (BEAD.height * scale) / 2,
    });
    this.number.text = item.num;
    // Different pictures of one good overlap like a fan.
    item.skins.forEach((skin, i) => {
      const one = new Image();
      const part = size / (1 + 0.35 * (item.skins.length - 1));
      one.set({ skin: pictureOf(skin), anchorX: 0.5, anchorY: 0.5, y: isWide ? height / 2 - 5 : 6 + size / 2 });
      one.set({ scale: (part * 1.12) / one.width, x: middle + (i - (item.skins.length - 1) / 2) * part * 0.5 });
      looks.add(one);
    });
  }
}
