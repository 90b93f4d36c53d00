import { Box, Image } from '../../../engine';
import { popIn, Text, type Words } from '../../ui';
import { GoodTile } from './good';
import type { ListingItem } from './rules';

const TOP = 128;
const PAD = 36;
const GAP = 18;
const MOST = 230;
/** Cream colour, which stands out from white paper. */
const FACE = '#FFF4DC';

/** A sheet of paper with goods in two columns. Missing goods leave their places empty. */
export class GameListingView extends Box {
  private readonly card = new Image();
  private readonly tape = new Image();
  private readonly title = new Text();
  readonly tiles: readonly GoodTile[];

  constructor(title: Words, items: readonly (ListingItem | undefined)[]) {
    super();
    this.card.skin = 'common/card';
    this.tape.set({ skin: 'common/tape-yellow', anchorX: 0.5, y: -26, rotation: -2 });
    this.title.set({
      words: title,
      font: 'title',
      size: 60,
      align: 'center',
      valign: 'middle',
      height: 84,
      x: 40,
      y: 32,
    });
    this.tiles = items.map((item, i) => {
      const tile = new GoodTile(item, FACE);
      tile.name = `item${i}`;
      return tile;
    });
    this.add(this.card, this.title, ...this.tiles, this.tape);
    this.mouseEnabled = false;
    this.on('resize', this, this.lay);
  }

  open(): void {
    this.tiles.forEach((tile, i) => popIn(tile, 120 + i * 70));
  }

  private lay(): void {
    const { width, height, card, tape, title, tiles } = this;
    if (!this.hasBox) return;
    card.set({ width, height });
    tape.x = width / 2;
    title.width = width - 80;
    const rows = Math.max(1, Math.ceil(tiles.length / 2));
    const wide = (width - 2 * PAD - GAP) / 2;
    const free = height - TOP - PAD;
    const high = Math.min(MOST, (free + GAP) / rows - GAP);
    const start = TOP + (free - rows * (high + GAP) + GAP) / 2;
    tiles.forEach((tile, i) => {
      const [column, row] = [i % 2, Math.floor(i / 2)];
      tile.set({ width: wide, height: high, x: PAD + column * (wide + GAP), y: start + row * (high + GAP) });
    });
  }
}
