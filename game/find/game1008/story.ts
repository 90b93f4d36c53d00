import type { Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const FLOOR = 220;
const FULL = 240;

/** A thirsty crow lets stones fall into a tall jug until the water comes up to it. */
export class CrowStory extends Story {
  private water!: Image;
  private stones: Image[] = [];

  protected start(): void {
    this.water = this.place('game1008/water', 60, FLOOR - 8, { anchorY: 1, height: 24 });
    this.stones = [];
    this.place('game1008/jug', 60, FLOOR - 160);
    this.hero = this.place('game1008/crow', -230, 110);
  }

  goOn(p: number): void {
    const i = this.stones.length;
    const stone = this.place('game1008/rock', -170, 40);
    this.insert(stone, 1);
    this.stones.push(stone);
    this.hop(this.hero!, 90, 1, 400);
    this.fly(stone, 60 - 60 + (i % 4) * 40, FLOOR - 36 - Math.floor(i / 4) * 34, 230, 520, () => {
      this.sound('common/bead');
      this.slide(this.water, { height: 24 + (FULL - 24) * p }, 300);
    });
  }

  /** The stone walks off. It was a turtle, and it is offended. */
  mishap(): void {
    const turtle = this.place('game1008/rock', -150, 60);
    this.fly(turtle, -110, 180, 60, 240, () => {
      turtle.skin = 'game1008/turtle';
      this.sound('comic/oops');
      this.hop(turtle, 20, 2, 200);
      this.slide(turtle, { x: -520 }, 620, () => turtle.destroy());
    });
    this.later(300, () => this.shake(this.hero!, 12));
  }

  won(): void {
    this.slide(this.water, { height: FULL }, 200);
    const straw = this.place('game1008/straw', -190, 60, { scale: 0.2 });
    this.grow(straw, 1, 250);
    this.fly(straw, 20, -40, 80, 400);
    this.later(450, () => this.slide(this.hero!, { x: -100, y: -130 }, 300));
    for (let i = 0; i < 7; i++) {
      const small = this.place('game1008/crow-small', 700 + i * 40, -200);
      this.later(600 + i * 70, () => this.fly(small, 240 + (i % 4) * 84, 60 + Math.floor(i / 4) * 100, 60, 450));
    }
    this.later(1000, () => this.sound('calls/bird'));
  }
}
