import { animate, call, to, together, wait, type Image } from '../../../../engine';
import type { Tapped } from '../../../play/numbered/story';
import { isCalm } from '../../../ui';
import { GermPlace } from './germs';
import { LOOK } from './place';

/** Positions of the fingertips and of the dirt on each finger. */
const FINGERS = [
  { x: -698, y: 278, dirt: { x: -440, y: 440 } },
  { x: -356, y: 78, dirt: { x: -262, y: 296 } },
  { x: -4, y: 24, dirt: { x: -8, y: 286 } },
  { x: 346, y: 66, dirt: { x: 252, y: 286 } },
  { x: 686, y: 210, dirt: { x: 486, y: 384 } },
] as const;
const REST = { x: 868, y: 420 };

/** A germ on each finger. The spray carries them away in soap bubbles. */
export class HandPlace extends GermPlace {
  override readonly signs = FINGERS.map(({ x, y }) => ({ x, y, width: 320 }));
  protected readonly germ = { scale: 1.06, up: 42 };
  private dirt: Image[] = [];
  private spray!: Image;
  private glasses!: Image;

  protected start(): void {
    this.place('virus/hand', 0, 250);
    this.dirt = FINGERS.map(({ dirt }) => this.place('virus/dirt', dirt.x, dirt.y));
    this.place('virus/soap', -870, 440);
    this.settle();
    this.glasses = this.place('virus/sunglasses', 0, 0, { visible: false });
    this.spray = this.place('virus/spray', REST.x, REST.y);
  }

  override question(): void {
    super.question();
    this.glasses.visible = false;
  }

  /** Moves the spray to the right of the germ, because its nozzle points to the left. */
  private bring(finger: number): void {
    const { x, y } = FINGERS[finger]!;
    this.fly(this.spray, x + 196, y - 70, 120, 380);
  }

  private squirt(finger: number, up = 0): void {
    const { x, y } = FINGERS[finger]!;
    for (let i = 0; i < 3; i++) {
      const puff = this.place('virus/puff', x + 100, y - 140, { scale: 0.2, alpha: 0 });
      animate(
        puff,
        wait(i * 150),
        call(() => puff.set({ alpha: 1 })),
        together(
          to(puff, { x: x - 40 + i * 30, y: y - 110 - up + i * 20 }, 320, 'sineOut'),
          to(puff, { scale: 1 }, 320, 'sineOut'),
        ),
        to(puff, { alpha: 0 }, 160),
        call(() => puff.destroy()),
      );
    }
  }

  goOn(p: number, { tile }: Tapped): number {
    this.bring(tile);
    this.rise('virus/spray', p);
    this.later(400, () => this.squirt(tile));
    this.later(900, () => {
      this.sailOff(tile);
      this.fly(this.spray, REST.x, REST.y, 60, 500);
      this.clean(tile);
    });
    return 1600 + LOOK;
  }

  private sailOff(finger: number): void {
    const germ = this.leave(finger);
    const bubble = this.place('virus/bubble', germ.x, germ.y, { scale: 0.3 });
    this.sound('virus/giggle');
    this.grow(bubble, 1, 240);
    this.grow(germ, 0.72, 240);
    const drift = germ.x + (finger % 2 ? 70 : -70);
    const away = (one: Image) =>
      animate(
        one,
        wait(240),
        together(
          to(one, { y: -760 }, isCalm() ? 1 : 1300, 'cubicIn'),
          to(one, { x: drift }, isCalm() ? 1 : 1300, 'sineInOut'),
        ),
        call(() => (one === germ ? (germ.visible = false) : one.destroy())),
      );
    away(germ);
    away(bubble);
  }

  /** Washes a finger. */
  private clean(finger: number): void {
    const spot = this.dirt[finger]!;
    animate(spot, to(spot, { alpha: 0 }, 300));
    const { x, y } = FINGERS[finger]!.dirt;
    this.glint(x - 30, y - 20);
    this.later(160, () => this.glint(x + 34, y + 16));
  }

  mishap(_k: number, { tile, rightTile: right }: Tapped): number {
    this.bring(tile);
    this.sound('virus/miss');
    const germ = this.germs[tile]!;
    this.later(400, () => this.squirt(tile, 190));
    this.later(600, () => {
      this.glasses.set({ x: germ.x, y: germ.y - 150, visible: true, scale: 1 });
      this.slide(this.glasses, { y: germ.y - 36 }, 200);
    });
    this.later(900, () => {
      this.fly(this.spray, REST.x, REST.y, 60, 400);
      this.wave(this.germs[right]!);
    });
    return 1400 + LOOK;
  }

  /** Removes all remaining germs. The clean hand gets the sunglasses. */
  won(): number {
    this.germs.forEach((germ, finger) => {
      if (germ.visible) this.later(finger * 120, () => this.sailOff(finger));
      this.later(finger * 120, () => this.clean(finger));
    });
    const { glasses } = this;
    this.later(800, () => {
      glasses.set({ x: 0, y: 160, visible: true, scale: 1.3 });
      this.slide(glasses, { y: 320 }, 300);
      this.fly(this.spray, 700, 420, 60, 500);
    });
    return 2100;
  }
}
