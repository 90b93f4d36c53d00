import type { Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';

const [FROM, WAY] = [-430, 560];
const SEA = 100;
const ISLAND = 440;

/** A dolphin pushes the rabbit's boat to an island. The island has other plans. */
export class BoatStory extends Story {
  override readonly needs = tall;
  private dolphin!: Image;
  private island!: Image;

  protected start(): void {
    this.island = this.place('game1012/island', ISLAND, SEA + 24);
    this.hero = this.place('game1012/boat', FROM, SEA);
    this.dolphin = this.place('game1012/dolphin', FROM - 250, SEA + 160, { visible: false });
  }

  goOn(p: number): void {
    const hero = this.hero!;
    const { dolphin } = this;
    const x = FROM + WAY * p;
    dolphin.set({ x: hero.x - 330, y: 330, visible: true, rotation: -30 });
    this.rise('game1012/splash', p);
    this.slide(dolphin, { rotation: 12 }, 400);
    this.fly(dolphin, hero.x - 170, SEA + 90, 170, 400, () => {
      this.slide(hero, { x, rotation: 0 }, 340);
      this.slide(dolphin, { x: x - 170 }, 340, () =>
        this.slide(dolphin, { y: 400, rotation: 40 }, 150, () => (dolphin.visible = false)),
      );
      this.hop(hero, 24, 2, 170);
    });
  }

  /** A wave turns the boat once round; the rabbit puts on a ring. */
  mishap(): void {
    const hero = this.hero!;
    const wave = this.place('game1012/wave', hero.x + 520, SEA + 150, { scaleX: -1.3, scaleY: 1.3 });
    this.slide(wave, { x: hero.x - 460 }, 860, () => wave.destroy());
    this.sound('comic/whoosh');
    this.later(240, () => this.slide(hero, { rotation: -360 }, 480, () => (hero.rotation = 0)));
    const ring = this.place('game1012/ring', hero.x - 60, SEA - 330, { visible: false });
    this.later(560, () => {
      ring.visible = true;
      this.slide(ring, { y: SEA + 60 }, 240, () => this.later(600, () => ring.destroy()));
    });
  }

  won(): void {
    const hero = this.hero!;
    const whale = this.place('game1012/whale', ISLAND, 420);
    // The island lies on its back.
    this.insert(whale, this.children.indexOf(this.island) + 1);
    this.sound('game1012/whale');
    this.slide(whale, { y: SEA + 26 }, 420);
    this.slide(this.island, { x: ISLAND + 40, y: SEA - 250 }, 420);
    // The rabbit starts back.
    this.fly(hero, ISLAND - 640, SEA, 90, 420);
    this.later(460, () => {
      const spout = this.place('game1012/spout', ISLAND - 200, SEA - 90, { anchorY: 1, scale: 0.1 });
      this.insert(spout, 0);
      this.grow(spout, 1, 260);
      this.hop(hero, 50, 2);
      this.later(500, () => {
        for (const one of [whale, this.island, hero, spout]) this.slide(one, { x: one.x - 260 }, 2600);
      });
    });
  }
}
