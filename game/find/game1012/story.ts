import { nth } from '../../../engine';
import type { Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';

const [FROM, WAY] = [-400, 530];
const SEA = 100;
const ISLAND = { x: 500, y: SEA + 204 };
/** Scale of the island while it is far away. */
const FAR = 0.5;
/**
 * Swimming rings behind the boat: distance of the first one, gap between two, and height. They are close together, so
 * that all are visible on narrow screens.
 */
const TOW = { first: 215, gap: 94, y: SEA + 122 };
const GUESTS = 6;

/**
 * A dolphin pushes a rabbit's boat to an island, and animals that can't swim are pulled along. The island turns out to
 * be a whale.
 */
export class BoatStory extends Story {
  override readonly needs = tall;
  private dolphin!: Image;
  private island!: Image;
  /** The rings and the animals in them, by turns. */
  private tow: Image[] = [];

  protected start(): void {
    this.island = this.place('game1012/island', ISLAND.x, ISLAND.y, { anchorY: 1, scale: FAR });
    const boat = this.place('game1012/boat', FROM, SEA);
    this.hero = boat;
    const guests = Array.from({ length: GUESTS }, (_, i) =>
      this.place(nth('game1012/guest', i + 1), this.behind(i, FROM), TOW.y - 62),
    );
    const rings = guests.map((_, i) => this.place('game1012/float', this.behind(i, FROM), TOW.y));
    this.tow = rings.flatMap((ring, i) => [ring, guests[i]!]);
    this.keep(this.tow);
    this.cast = [boat, ...guests];
    this.dolphin = this.place('game1012/dolphin', FROM - 250, SEA + 160, { visible: false });
  }

  /** Returns the position of ring `i` while the boat is at `x`. */
  private behind(i: number, x: number): number {
    return x - TOW.first - i * TOW.gap;
  }

  /** Moves the boat, and each ring a little later. */
  private sail(x: number, ms: number): void {
    this.slide(this.hero!, { x, rotation: 0 }, ms);
    this.tow.forEach((one, i) => this.slide(one, { x: this.behind(i >> 1, x) }, ms + (i >> 1) * 30));
  }

  /** The rabbit throws a ring, or an animal climbs into the last one. Then all move on, and the island comes nearer. */
  goOn(p: number): void {
    const hero = this.hero!;
    const { dolphin, tow } = this;
    const x = FROM + WAY * p;
    const last = tow.filter(({ visible }) => visible).length >> 1;
    const end = last ? this.behind(last - 1, hero.x) - 40 : hero.x - 150;
    dolphin.set({ x: end - 190, y: 330, visible: true, rotation: -30 });
    this.rise('game1012/splash', p);
    this.slide(dolphin, { rotation: 12 }, 400);
    this.fly(dolphin, end - 40, SEA + 96, 150, 400, () => {
      this.sail(x, 340);
      this.slide(dolphin, { x: this.behind(last, x) - 60 }, 340, () =>
        this.slide(dolphin, { y: 400, rotation: 40 }, 150, () => (dolphin.visible = false)),
      );
      this.hop(hero, 24, 2, 170);
    });
    this.show(p, (part, i) => {
      const { y } = part;
      const isRing = i % 2 === 0;
      part.set(isRing ? { x: hero.x - 60, y: SEA - 60 } : { y: y + 90 });
      if (isRing) this.fly(part, this.behind(i >> 1, hero.x), y, 110, 360);
      else this.slide(part, { y }, 260);
    });
    this.grow(this.island, FAR + (1 - FAR) * p, 700);
  }

  /** A wave turns the boat over once, and the rabbit puts on a ring. */
  mishap(): void {
    const hero = this.hero!;
    const wave = this.place('game1012/wave', hero.x + 520, SEA + 150, { scaleX: -1.3, scaleY: 1.3 });
    this.slide(wave, { x: hero.x - 460 }, 860, () => wave.destroy());
    this.sound('comic/whoosh');
    this.later(240, () => this.slide(hero, { rotation: -360 }, 480, () => (hero.rotation = 0)));
    this.tow.forEach((one, i) => this.later(440 + (i >> 1) * 50, () => this.hop(one, 34, 1, 240)));
    const ring = this.place('game1012/ring', hero.x - 60, SEA - 330, { visible: false, scale: 1.3 });
    this.later(560, () => {
      ring.visible = true;
      this.slide(ring, { y: SEA + 60 }, 240, () => this.later(600, () => ring.destroy()));
    });
  }

  won(): void {
    const hero = this.hero!;
    const { island, tow } = this;
    this.show(1);
    const whale = this.place('game1012/whale', ISLAND.x, 420);
    // Drawn in front of the island, which is on the whale's back.
    this.insert(whale, this.children.indexOf(island) + 1);
    this.sound('game1012/whale');
    this.slide(whale, { y: SEA + 26 }, 420);
    this.grow(island, 1, 300);
    this.slide(island, { x: ISLAND.x + 40, y: SEA - 70 }, 420);
    // The rabbit moves back in surprise.
    this.sail(ISLAND.x - 640, 420);
    this.later(460, () => {
      const spout = this.place('game1012/spout', ISLAND.x - 200, SEA - 90, { anchorY: 1, scale: 0.1 });
      this.insert(spout, 0);
      this.grow(spout, 1, 260);
      for (const one of [hero, ...tow]) this.hop(one, 50, 2);
      this.later(640, () => {
        for (const one of [whale, island, hero, spout, ...tow]) this.slide(one, { x: one.x - 160 }, 2600);
      });
    });
  }
}
