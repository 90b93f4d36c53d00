import { nth } from '../../../engine';
import type { Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';

const JUG = 300;
const FLOOR = 250;
const LOW = 40;
const FULL = 330;
const CROW = { x: -60, y: 110 };

/** A thirsty crow drops stones into a tall jug until it can reach the water. */
export class CrowStory extends Story {
  override readonly needs = tall;
  private water!: Image;
  private stones = 0;

  protected start(): void {
    this.stones = 0;
    this.water = this.place('game1008/water', JUG, FLOOR - 14, { anchorY: 1, height: LOW });
    this.place('game1008/jug', JUG, FLOOR - 214);
    this.place('game1008/pile', -400, 200);
    const crow = this.place('game1008/crow', CROW.x, CROW.y);
    this.hero = crow;
    this.cast = [crow];
  }

  goOn(p: number): void {
    const i = this.stones++;
    const column = i % 3;
    const row = Math.floor(i / 3) % 5;
    const stone = this.place(nth('game1008/rock', (i % 3) + 1), CROW.x + 130, CROW.y - 90);
    // Inserted behind the jug's glass.
    this.insert(stone, 1 + i);
    this.hop(this.hero!, 90, 1, 380);
    const to = { x: JUG - 84 + column * 84 + (row % 2) * 6, y: FLOOR - 50 - row * 46 };
    this.fly(stone, to.x, -210, 40, 260, () =>
      this.slide(stone, { y: to.y, rotation: ((i * 7) % 5) * 9 - 18 }, 260, () =>
        this.slide(this.water, { height: LOW + (FULL - LOW) * p }, 260),
      ),
    );
    this.rise('game1008/plunk', p);
  }

  /** The stone walks away, because it is an offended turtle. */
  mishap(): void {
    const turtle = this.place('game1008/rock-1', CROW.x + 130, CROW.y - 90);
    this.fly(turtle, 70, 210, 60, 240, () => {
      turtle.skin = 'game1008/turtle';
      this.sound('comic/oops');
      this.hop(turtle, 30, 1, 160);
      this.slide(turtle, { x: -330 }, 560, () => this.slide(turtle, { alpha: 0 }, 100, () => turtle.destroy()));
    });
    this.later(300, () => this.shake(this.hero!, 12));
  }

  /** The crow takes out a straw, which it has had all the time. */
  won(): void {
    const crow = this.hero!;
    this.slide(this.water, { height: FULL }, 150);
    const straw = this.place('game1008/straw', -20, 60, { scaleX: -0.2, scaleY: 0.2 });
    this.grow(straw, 1, 250);
    this.fly(straw, JUG - 50, -130, 60, 360);
    this.later(380, () => this.fly(crow, JUG - 236, -104, 60, 300, () => this.sound('game1008/slurp')));
    this.later(700, () => this.slide(this.water, { height: FULL - 90 }, 700));
    for (let i = 0; i < 7; i++) {
      const small = this.place('game1008/crow-small', -900 - i * 60, -200);
      this.later(500 + i * 50, () => this.fly(small, -560 + i * 100, i % 2 ? 70 : 170, 60, 480));
    }
    this.later(950, () => this.sound('calls/bird'));
  }
}
