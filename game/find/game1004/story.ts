import type { Image } from '../../../engine';
import { Story, tall, type Tapped } from '../../play/numbered/story';

/** Positions of the four lily pads with the answers. */
export const pads = [
  { x: -525, y: -8, width: 336 },
  { x: -175, y: 50, width: 336 },
  { x: 175, y: 50, width: 336 },
  { x: 525, y: -8, width: 336 },
] as const;
const HOME = { x: 0, y: 330 };
const LOTUS = 12;
/** Height of the far bank. The highest answers end below it. */
const BANK = -206;

/** A frog jumps onto the answers, and the lotus flowers open one after another. */
export class FrogStory extends Story {
  override readonly needs = tall;
  private leaves: Image[] = [];
  private flowers: Image[] = [];

  protected start(): void {
    const places = Array.from({ length: LOTUS }, (_, i) => {
      // Six flowers on each side of the question.
      const x = i < 6 ? -660 + i * 80 : 260 + (i - 6) * 80;
      return { x, y: BANK + (i % 2) * 14 };
    });
    for (const { x, y } of places) this.place('game1004/bud', x, y);
    this.flowers = places.map(({ x, y }) => this.place('game1004/lotus', x, y));
    this.keep(this.flowers);
    this.leaves = pads.map(({ x, y }) => this.place('game1004/pad', x, y + 72, { scale: 1.14 }));
    const frog = this.place('game1004/frog', HOME.x, HOME.y);
    this.hero = frog;
    this.cast = [frog];
    this.above.add(this.hero);
  }

  goOn(p: number, { tile, x, y }: Tapped): void {
    this.rise('game1004/croak', p);
    this.leap(x, y - 66, 0.68, () => {
      this.dip(tile, 14);
      this.show(p);
    });
    this.later(1500, () => this.leap(HOME.x, HOME.y, 1));
  }

  private leap(x: number, y: number, scale: number, done?: () => void): void {
    const hero = this.hero!;
    this.grow(hero, scale, 460);
    this.fly(hero, x, y, 120, 460, done);
  }

  private dip(tile: number, deep: number): void {
    const pad = this.leaves[tile]!;
    const y = pads[tile]!.y + 66;
    this.slide(pad, { y: y + deep }, 120, () => this.slide(pad, { y }, 240));
  }

  /** The lily pad sinks. Only the frog's eyes and a bubble are visible for a moment. */
  mishap(_k: number, { tile, x }: Tapped): void {
    const hero = this.hero!;
    const y = pads[tile]!.y + 190;
    this.fly(hero, x, y - 60, 170, 330, () => {
      this.sound('game1004/sink');
      this.dip(tile, 30);
      hero.visible = false;
      const sunk = this.place('game1004/sunk', x, y);
      const bubble = this.place('game1004/bubble', x + 70, y - 30, { scale: 0.3 });
      this.above.add(sunk, bubble);
      this.grow(bubble, 1, 260);
      this.slide(bubble, { y: y - 120 }, 420, () => bubble.destroy());
      this.later(480, () => {
        sunk.destroy();
        hero.visible = true;
        this.fly(hero, HOME.x, HOME.y, 70, 300);
      });
    });
  }

  /** The last flower is already taken by a small frog. */
  won(): void {
    this.show(1);
    const last = this.flowers.at(-1)!;
    this.leap(HOME.x, HOME.y, 1);
    this.later(500, () => {
      const small = this.place('game1004/small', last.x, last.y - 20, { scale: 0.2 });
      this.grow(small, 1, 260);
      this.sound('calls/frog');
      this.hop(small, 60, 3, 240);
      this.later(420, () => this.hop(this.hero!, 70, 2, 260));
    });
  }
}
