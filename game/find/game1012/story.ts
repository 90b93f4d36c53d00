import type { Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const [FROM, WAY] = [-430, 640];
const SEA = 120;

/** A dolphin pushes the rabbit's boat to an island. The island has other plans. */
export class BoatStory extends Story {
  private dolphin!: Image;
  private island!: Image;

  protected start(): void {
    this.island = this.place('game1012/island', 450, SEA - 20);
    this.dolphin = this.place('game1012/dolphin', FROM - 190, SEA + 80, { alpha: 0 });
    this.hero = this.place('game1012/boat', FROM, SEA - 10);
    this.place('game1012/wave', FROM + 200, SEA + 110);
    this.place('game1012/wave', 180, SEA + 130);
  }

  goOn(p: number): void {
    const hero = this.hero!;
    const dolphin = this.dolphin;
    const x = FROM + WAY * p;
    dolphin.set({ x: hero.x - 230, y: SEA + 90, alpha: 1, rotation: 20 });
    this.sound('comic/splash');
    this.fly(dolphin, hero.x - 150, SEA + 40, 120, 420, () => {
      this.slide(dolphin, { x: x - 150 }, 420, () => (dolphin.alpha = 0));
      this.slide(hero, { x }, 420);
      this.hop(hero, 18, 2, 220);
    });
  }

  /** A wave turns the boat once round; the rabbit puts on a ring. */
  mishap(): void {
    const hero = this.hero!;
    const wave = this.place('game1012/wave', hero.x + 300, SEA + 60, { scale: 1.4 });
    this.slide(wave, { x: hero.x - 300 }, 800, () => wave.destroy());
    this.sound('comic/whoosh');
    this.later(200, () => this.slide(hero, { rotation: 360 }, 560, () => (hero.rotation = 0)));
    const ring = this.place('game1012/ring', hero.x, SEA - 200);
    this.later(300, () => this.slide(ring, { y: SEA + 50 }, 300, () => ring.destroy()));
  }

  won(): void {
    const hero = this.hero!;
    this.slide(hero, { x: FROM + WAY + 60 }, 250);
    this.later(300, () => {
      const whale = this.place('game1012/whale', this.island.x, SEA + 120, { scaleX: -1 });
      this.insert(whale, 0);
      this.sound('comic/splash');
      this.slide(whale, { y: SEA + 60 }, 350);
      this.slide(this.island, { y: SEA - 130 }, 350, () => {
        for (const one of [whale, this.island, hero]) this.slide(one, { x: one.x + 900 }, 2600);
      });
    });
  }
}
