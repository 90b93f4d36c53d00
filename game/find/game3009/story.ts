import { nth, type Image, type Node, type Picture } from '../../../engine';
import { Story } from '../../play/numbered/story';
import { popIn } from '../../ui';
import { goodsOf, STALLS } from './rules';

const STALL = { x: -402, y: -42, pitch: 268, scale: 0.52, good: 0.4, columns: [-74, 0, 74], shelves: [-56, 28, 112] };
const BASKET = { x: -70, y: 190, scale: 0.56, goods: 122, pitch: 58, good: 0.56 };
const SHOPPER = { x: 440, y: 152 };
const TABLE = { y: 196, goods: 118, pitch: 82, guests: { x: -440, y: 62, pitch: 176, scale: 0.56 } };
/** Number of neighbours who come to dinner. */
const NEIGHBOURS = 5;
/** The goods that are bought at each stall, one from each shelf. */
const BOUGHT = [1, 5, 6] as const;

/** A hedgehog pays at one stall after another and fills its basket. At the end, all neighbours come to dinner. */
export class MarketStory extends Story {
  private basket!: Image;
  /** The goods that will be bought, on their shelves and in the basket. */
  private offers: Image[] = [];
  private goods: Image[] = [];

  protected start(): void {
    this.offers = [];
    for (let stall = 1; stall <= STALLS; stall++) {
      const { x: left, y, pitch, scale, good, columns, shelves } = STALL;
      const x = left + (stall - 1) * pitch;
      this.place(nth('game3009/stall', stall), x, y, { scale });
      const offers = goodsOf(stall).map(({ name }, i) =>
        this.place(`goods/${name}`, x + columns[i % 3]!, y + shelves[Math.floor(i / 3)]!, { scale: good }),
      );
      this.offers.push(...BOUGHT.map((i) => offers[i]!));
    }
    const { x, y, scale, goods, pitch, good } = BASKET;
    this.goods = this.offers.map(({ skin }, i) =>
      this.place(skin as Picture, x + (i - (this.offers.length - 1) / 2) * pitch, goods, { scale: good }),
    );
    this.keep(this.goods);
    this.basket = this.place('game3009/basket', x, y, { scale });
    this.hero = this.place('game3009/shopper', SHOPPER.x, SHOPPER.y);
    this.cast = [this.hero as Image];
  }

  goOn(p: number): void {
    this.sound('game3009/coins');
    this.hop(this.hero!, 40);
    this.show(p, (good, i) => {
      const { x, y } = good;
      const offer = this.offers[i]!;
      offer.visible = false;
      good.set({ x: offer.x, y: offer.y, scale: STALL.good });
      this.grow(good, BASKET.good, 500);
      this.fly(good, x, y, 60, 520);
    });
  }

  /** The last good jumps out of the basket and back. */
  mishap(): void {
    this.sound('comic/boing');
    this.shake(this.hero!);
    const good = this.goods.findLast(({ visible }) => visible);
    if (good) this.hop(good, 110, 1, 700);
    else this.shake(this.basket);
  }

  /** The basket becomes a laid table, and the neighbours sit down behind it. */
  won(): void {
    const { y, goods, pitch, guests } = TABLE;
    const hero = this.hero!;
    const behind = (node: Node) => this.insert(node, this.children.indexOf(this.goods[0]!));
    for (let i = 0; i < NEIGHBOURS; i++) {
      const x = guests.x + i * guests.pitch;
      const guest = this.place(nth('game3009/role', i + 2), x, guests.y, { scale: guests.scale });
      behind(guest);
      popIn(guest, i * 90);
      this.later(500 + i * 90, () => this.hop(guest, 40, 2));
    }
    this.basket.visible = false;
    behind(hero);
    this.fly(hero, guests.x + NEIGHBOURS * guests.pitch, guests.y + 10, 40, 400, () => this.hop(hero, 50, 2));
    const table = this.place('game3009/table', 0, y + 200);
    behind(table);
    this.slide(table, { y }, 300);
    this.goods.forEach((good, i) => this.fly(good, (i - (this.goods.length - 1) / 2) * pitch, goods, 60, 400));
    this.sound('comic/giggle');
  }
}
