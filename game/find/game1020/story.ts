import { Box, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const COLOURS = 6;
const SKY = 2600;

/** A hedgehog of all animals travels by balloon, from the meadow to the moon. */
export class BalloonStory extends Story {
  private sky!: Box;
  private ship!: Box;
  private balloons: Image[] = [];

  protected start(): void {
    this.sky = new Box();
    const passed = ['cloud', 'bird', 'cloud', 'bird', 'star', 'rocket', 'star', 'star'] as const;
    this.add(this.sky);
    this.sky.add(
      ...passed.map((name, i) =>
        this.place(`game1020/${name}`, i % 2 ? 400 : -400, 160 - ((i + 0.5) * SKY) / passed.length),
      ),
      this.place('game1020/moon', 0, -SKY - 160),
    );
    this.ship = new Box();
    this.add(this.ship);
    const place = (i: number) => ({
      x: (i % 4) * 62 - 93 + (Math.floor(i / 4) % 2) * 26,
      y: -60 - Math.floor(i / 4) * 62,
    });
    const first = this.place('game1020/balloon-1', 0, -40);
    this.balloons = Array.from({ length: 12 }, (_, i) =>
      this.place(`game1020/balloon-${((i % COLOURS) + 1) as 1}`, place(i).x, place(i).y),
    );
    this.hero = this.place('game1020/hedgehog', 0, 110);
    this.ship.add(first, ...this.balloons, this.hero, this.place('game1020/basket', 0, 170));
    this.keep(this.balloons);
  }

  goOn(p: number): void {
    this.sound('comic/pop');
    this.show(p);
    this.hop(this.ship, 60, 1, 800);
    this.slide(this.sky, { y: SKY * p * 0.9 }, 850);
  }

  /** A sneeze: one balloon goes "pfff", flies a loop and is blown up again. */
  mishap(): void {
    const balloon = this.balloons.findLast(({ visible }) => visible) ?? this.balloons[0]!;
    const { x, y, visible } = balloon;
    balloon.visible = true;
    this.sound('comic/sneeze');
    this.shake(this.hero!, 12);
    this.slide(balloon, { x: x + 220, y: y - 60, rotation: 300 }, 380, () =>
      this.slide(balloon, { x, y, rotation: 0 }, 420, () => (balloon.visible = visible)),
    );
  }

  won(): void {
    this.slide(this.sky, { y: SKY + 60 }, 600);
    this.later(620, () => {
      this.sound('comic/giggle');
      this.hop(this.ship, 40, 3, 240);
    });
  }
}
