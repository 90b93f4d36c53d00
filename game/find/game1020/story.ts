import { Box, Drawing, nth, type Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';

/** Colours of the sky from the meadow to the night, and of the clouds between them. Each layer has the same height. */
const airs = ['#DDF0FB', '#C3E2F7', '#9DCBEC', '#6FA8D6', '#3F79AE', '#1F4A70', '#14375A', '#0A1F34'] as const;
const rims = ['#F4FAFE', '#E6F3FC', '#C2E0F5', '#97C2E6', '#6799C6', '#3B6C98', '#27507A', '#0A1F34'] as const;
const AIR = 420;
const WAY = 2600;
const LANDING = WAY + 1100;
/** A different animal or thing appears at each height. */
const met = [
  'bird',
  'kite',
  'sheep',
  'owl',
  'airplane',
  'parachute',
  'rocket',
  'satellite',
  'planet',
  'saucer',
  'comet',
  'star',
] as const;
/** Things on the meadow, with their positions. */
const meadow = [
  ['house', -830, -128],
  ['tree', -410, -64],
  ['tent', 790, -120],
  ['tree', 1070, -150],
] as const;
const SHIP = { x: 320, y: 0 };
const KNOT = 96;

/** A hedgehog travels by balloon from the meadow to the moon. */
export class BalloonStory extends Story {
  override readonly needs = tall;
  private sky!: Box;
  private ship!: Box;
  private moon!: Image;
  private balloons: Image[] = [];

  protected start(): void {
    this.sky = new Box();
    this.add(this.sky);
    this.sky.add(this.paintAir(), ...this.landscape('bg/game1020'));
    this.folk = [
      ...meadow.map(([name, x, y]) => this.place(`game1020/${name}`, x, y)),
      ...met.map((name, i) => this.place(`game1020/${name}`, i % 2 ? -70 : -400, 5 - ((i + 1) * WAY) / met.length)),
    ];
    this.sky.add(...this.folk);
    // Stars around the moon.
    for (let i = 0; i < 9; i++)
      this.sky.add(
        this.place('game1020/star', -640 + ((i * 981) % 1300), 160 - LANDING - ((i * 239) % 420), {
          scale: 0.5 + (i % 3) * 0.25,
        }),
      );
    this.moon = this.place('game1020/moon', SHIP.x, 450 - LANDING);
    this.sky.add(this.moon);
    this.ship = new Box();
    this.add(this.ship.set({ ...SHIP }));
    this.balloons = Array.from({ length: 13 }, (_, i) => {
      // The first balloon is in the middle, the next ones on both sides in turn.
      const side = i % 2 ? 1 : -1;
      const rotation = side * Math.ceil(i / 2) * 7;
      const scale = [1.06, 0.86, 0.98, 0.8][i % 4]!;
      return this.place(nth('game1020/balloon', (i % 6) + 1), 0, KNOT, { anchorY: 1, rotation, scale });
    });
    const hedgehog = this.place('game1020/hedgehog', 0, 52);
    this.hero = hedgehog;
    this.cast = [hedgehog];
    this.ship.add(...this.balloons, this.hero, this.place('game1020/basket', 0, 186));
    this.keep(this.balloons.slice(1));
  }

  /** Draws the sky as sheets of paper, one behind the other. The highest is the farthest. */
  private paintAir(): Drawing {
    const air = new Drawing();
    const top = -540 - (airs.length - 1) * AIR;
    air.rect(-1400, top - 1400, 2800, 1400 + AIR, { fill: airs.at(-1)! });
    for (let i = 0; i < 60; i++)
      air.circle(((i * 754.9) % 2600) - 1300, top + 2.4 * AIR - ((i * 569.8) % 2300), 3 + (i % 3), { fill: '#A9C4E0' });
    for (let i = airs.length - 2; i >= 0; i--) {
      const y = -540 - i * AIR;
      for (const [fill, up] of [
        [rims[i]!, 12],
        [airs[i]!, 0],
      ] as const) {
        for (let j = 0; j < 15; j++)
          air.circle(j * 190 - 1330 + (i % 2) * 90, y + 70 - up, 96 + ((j * 7 + i * 5) % 5) * 17, { fill });
        air.rect(-1400, y + 70 - up, 2800, AIR, { fill });
      }
    }
    return air.set({ mouseEnabled: false });
  }

  /** Adds a balloon and rises. */
  goOn(p: number): void {
    this.rise('game1020/blow', p);
    this.show(p, (balloon) => {
      const { scale } = balloon;
      balloon.scale = 0.1;
      this.grow(balloon, scale, 420);
    });
    this.hop(this.ship, 46, 1, 860);
    this.slide(this.ship, { rotation: 5 }, 300, () => this.slide(this.ship, { rotation: 0 }, 500));
    this.slide(this.sky, { y: WAY * p }, 880);
    // Hides animals that are left behind, because they would be among the answers.
    for (const one of this.folk) if (one.y + WAY * p > 230) this.slide(one, { alpha: 0 }, 500);
  }

  /** The hedgehog sneezes, and a balloon loses its air. It flies a loop and is blown up again. */
  mishap(): void {
    const balloon = this.balloons.findLast(({ visible }) => visible)!;
    const { x, y, rotation, scale } = balloon;
    this.sound('game1020/pfff');
    this.shake(this.hero!, 12);
    this.grow(balloon, scale * 0.5, 700);
    this.slide(balloon, { x: x - 420, y: y - 160, rotation: rotation - 200 }, 330, () =>
      this.slide(balloon, { x: x - 160, y: y - 40, rotation: rotation - 400 }, 300, () => {
        balloon.rotation = rotation;
        this.grow(balloon, scale, 220);
        this.slide(balloon, { x, y }, 220);
      }),
    );
  }

  /** The moon is ticklish and laughs. */
  won(): void {
    this.slide(this.sky, { y: LANDING }, 360);
    this.slide(this.ship, { y: SHIP.y - 20 }, 240);
    this.later(380, () => {
      this.sound('comic/giggle');
      this.slide(this.moon, { rotation: 8 }, 160, () =>
        this.slide(this.moon, { rotation: -8 }, 240, () => this.slide(this.moon, { rotation: 0 }, 200)),
      );
      this.hop(this.ship, 50, 4, 250);
    });
  }
}
