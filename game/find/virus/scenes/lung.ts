import { animate, call, stopTweens, to, together, wait, type Image } from '../../../../engine';
import type { Tapped } from '../../../play/numbered/story';
import { isCalm } from '../../../ui';
import { GermPlace } from './germs';
import { LOOK } from './place';

const UPPER = 20;
const LOWER = 344;
const REST = { x: 800, y: 420 };

/** Seven germs in a lung that looks like a cloud. A guard tickles the lung, which then sneezes the germs out. */
export class LungPlace extends GermPlace {
  override readonly signs = [
    ...[-690, -230, 230, 690].map((x) => ({ x, y: UPPER, width: 420 })),
    ...[-460, 0, 460].map((x) => ({ x, y: LOWER, width: 420 })),
  ];
  override readonly rises = 0.5;
  protected readonly germ = { scale: 0.74, up: 54 };
  private lung!: Image;
  private guard!: Image;

  protected start(): void {
    this.lung = this.place('virus/lung', 0, 170);
    this.settle();
    this.guard = this.place('virus/guard', REST.x, REST.y, { scale: 0.8 });
    this.breathe(this.guard);
  }

  private bring(place: number): void {
    const { x, y } = this.signs[place]!;
    // The guard holds the duster in its right hand, and stays visible next to the outermost germ.
    this.fly(this.guard, Math.max(-790, x - 170), y - 70, 130, 380);
  }

  private home(): void {
    this.fly(this.guard, REST.x, REST.y, 90, 420);
  }

  private tickle(): void {
    const { guard } = this;
    if (isCalm()) return;
    const sweep = (rotation: number) => to(guard, { rotation }, 80, 'sineInOut');
    animate(guard, sweep(14), sweep(-6), sweep(14), sweep(-6), sweep(14), sweep(0));
  }

  private puff(x: number, y: number, far: number): void {
    for (let i = 0; i < 3; i++) {
      const dust = this.place('virus/dust', x, y, { scale: 0.3 });
      animate(
        dust,
        wait(i * 60),
        together(to(dust, { x: x + far + i * 26, y: y - 30 + i * 30 }, 360, 'sineOut'), to(dust, { scale: 1 }, 360)),
        to(dust, { alpha: 0 }, 160),
        call(() => dust.destroy()),
      );
    }
  }

  goOn(p: number, { tile }: Tapped): number {
    this.bring(tile);
    this.rise('virus/dust', p);
    this.later(400, () => this.tickle());
    this.later(900, () => {
      this.sneezeOut(tile);
      this.deepBreath();
      this.home();
    });
    return 1700 + LOOK;
  }

  private sneezeOut(place: number): void {
    const germ = this.leave(place);
    const side = germ.x < 0 ? -1 : 1;
    this.sound('virus/sneeze');
    this.puff(germ.x, germ.y, -side * 60);
    animate(
      germ,
      to(germ, { scaleX: germ.scaleX * 1.2, scaleY: germ.scaleY * 0.8 }, 120, 'sineOut'),
      together(
        to(germ, { x: side * 1400, y: germ.y - 420 }, isCalm() ? 1 : 620, 'sineOut'),
        to(germ, { rotation: side * 540 }, isCalm() ? 1 : 620),
      ),
      call(() => (germ.visible = false)),
    );
  }

  private deepBreath(): void {
    const { lung } = this;
    if (isCalm()) return;
    animate(lung, to(lung, { scale: 1.035 }, 380, 'sineInOut'), to(lung, { scale: 1 }, 420, 'sineInOut'));
  }

  mishap(_k: number, { tile, rightTile: right }: Tapped): number {
    const germ = this.germs[tile]!;
    this.bring(tile);
    this.later(400, () => {
      this.sound('virus/sneeze');
      this.puff(germ.x - 60, germ.y, -120);
      this.shake(this.guard, 16);
    });
    this.later(900, () => {
      this.home();
      this.wave(this.germs[right]!);
    });
    return 1500 + LOOK;
  }

  /** The lung is clean and takes a deep breath. The guard celebrates in front of it. */
  won(): number {
    this.germs.forEach((germ, place) => germ.visible && this.later(place * 90, () => this.sneezeOut(place)));
    this.later(700, () => this.deepBreath());
    const { guard } = this;
    stopTweens(guard);
    this.fly(guard, 0, 250, 90, 600, () => this.hop(guard, 60, 3));
    this.grow(guard, 1.8, 600);
    return 1900;
  }
}
