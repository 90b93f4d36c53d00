import { Box, Drawing } from '../../../engine';
import { GoodTile } from './good';
import { SLOTS, type ListingItem } from './rules';

const GAP = 12;

/** A woven basket with a place for each kind of good. A tap takes one out again. */
export class BasketView extends Box {
  private readonly weave = new Drawing();
  readonly slots: readonly GoodTile[];
  private items: readonly ListingItem[] = [];

  constructor(putBack: (key: string) => void) {
    super();
    this.set({ name: 'basket', mouseEnabled: true });
    this.slots = Array.from({ length: SLOTS }, (_, i) => {
      const slot = new GoodTile();
      slot.set({ name: `slot${i}` }).on('click', this, () => this.items[i] && putBack(this.items[i].key));
      return slot;
    });
    this.weave.mouseEnabled = false;
    this.add(this.weave, ...this.slots);
    this.on('resize', this, this.lay);
  }

  show(items: readonly ListingItem[]): void {
    this.items = items;
    this.slots.forEach((slot, i) => slot.show(items[i]));
  }

  /** Returns the place of a good, or the next free one if the basket doesn't contain it. */
  slotOf(key: string): GoodTile {
    const at = this.items.findIndex((item) => item.key === key);
    return this.slots[at < 0 ? Math.min(this.items.length, SLOTS - 1) : at]!;
  }

  private lay(): void {
    const { width, height, weave, slots } = this;
    if (!this.hasBox) return;
    weave.clear();
    const sides = (low: number) => [18, 30, width - 18, 30, width - 48, height - low, 48, height - low];
    weave.poly(sides(0), { fill: '#8A5630', line: '#8A5630', lineWidth: 20 });
    weave.poly(sides(12), { fill: '#D99A55', line: '#D99A55', lineWidth: 20 });
    const columns = Math.floor((width - 110) / 49);
    for (let row = 0; row * 30 + 78 < height; row++)
      for (let column = 0; column < columns - (row % 2); column++)
        weave.rect(56 + column * 49 + (row % 2) * 24, 60 + row * 30, 38, 13, { fill: '#C58443', radius: 6 });
    weave.rect(0, 10, width, 44, { fill: '#8A5630', radius: 22 });
    weave.rect(0, 2, width, 42, { fill: '#E9B274', radius: 21 });
    for (let x = 26; x < width - 30; x += 47) weave.line(x, 12, x + 18, 34, '#C58443', 8);
    const wide = (width - 84 - (SLOTS - 1) * GAP) / SLOTS;
    slots.forEach((slot, i) => slot.set({ x: 42 + i * (wide + GAP), y: 66, width: wide, height: height - 88 }));
  }
}
