import { animate, Box, call, Image, timers, to, together, wait } from '../../../../engine';
import type { Tapped } from '../../../play/numbered/story';
import { isCalm, popIn } from '../../../ui';
import { LOOK, Place } from './place';

const CAGES = [-660, -220, 220, 660] as const;
const HEIGHT = 20;
/** Position of the key. */
const HOOK = { x: 0, y: -20 };
const FLAP = 120;

interface Cage {
  bat: Image;
  door: Image;
  lock: Image;
}

/** Returns the position of a freed bat in the evening sky. */
const skyPlace = (i: number) => {
  const step = Math.floor(i / 2);
  return { x: (i % 2 ? 1 : -1) * (420 + step * 96), y: -262 + (step % 2) * 56 };
};

/** Four bats in cages. The key opens the cage with the right answer. */
export class CavePlace extends Place {
  override readonly signs = CAGES.map((x) => ({ x, y: 216, width: 400 }));
  override readonly rises = 0.4;
  private cages: Cage[] = [];
  private key!: Image;
  private free = 0;

  protected start(): void {
    this.free = 0;
    this.cages = CAGES.map((x) => this.cage(x));
    this.holders = this.children.slice(0, CAGES.length);
    this.key = this.place('virus/key', HOOK.x, HOOK.y, { scale: 0.8, rotation: 90 });
  }

  private cage(x: number): Cage {
    const box = new Box().set({ x: x - 150, y: HEIGHT - 165, width: 300, height: 330 });
    const door = this.place('virus/cage-door', 40, 162, { anchorX: 0 });
    const lock = this.place('virus/lock', 246, 176, { scale: 0.8 });
    const bat = this.place('virus/bat-asleep', 150, 52, { anchorY: 0 });
    this.breathe(bat);
    box.add(this.place('virus/cage-back', 150, 165), bat, door, this.place('virus/cage', 150, 165), lock);
    this.add(box);
    return { bat, door, lock };
  }

  private bring(to: number): void {
    const [x, high] = [CAGES[to]! + 84, this.key.x === HOOK.x ? 60 : 90];
    this.key.rotation = 0;
    this.fly(this.key, x - 60, HEIGHT + 14, high, 380);
  }

  private hang(): void {
    this.fly(this.key, HOOK.x, HOOK.y, 80, 360, () => (this.key.rotation = 90));
  }

  goOn(p: number, { tile }: Tapped): number {
    const { bat, door, lock } = this.cages[tile]!;
    const { y } = lock;
    this.bring(tile);
    this.rise('virus/free', p);
    animate(
      lock,
      wait(400),
      together(to(lock, { y: y + 130, rotation: 40 }, 300, 'cubicIn'), to(lock, { alpha: 0 }, 300, 'cubicIn')),
      wait(760),
      call(() => lock.set({ y, rotation: 0 })),
      to(lock, { alpha: 1 }, 160),
    );
    animate(
      door,
      wait(500),
      to(door, { scaleX: 0.16 }, 200, 'sineOut'),
      wait(720),
      to(door, { scaleX: 1 }, 180, 'sineOut'),
    );
    this.later(700, () => {
      bat.visible = false;
      this.flyAway(tile);
      this.hang();
    });
    this.later(1400, () => {
      bat.visible = true;
      popIn(bat);
    });
    return 1700 + LOOK;
  }

  /** The bat leaves its cage and flies up to the others. */
  private flyAway(tile: number): void {
    const bat = this.place('virus/bat-1', CAGES[tile]!, HEIGHT - 10, { scale: 0.9 });
    const { x, y } = skyPlace(this.free++);
    this.flap(bat);
    this.fly(bat, x, y, 60, 800);
    this.grow(bat, 0.34, 800);
  }

  private flap(bat: Image): void {
    if (isCalm()) return;
    let isUp = true;
    timers.loop(FLAP, bat, () => {
      isUp = !isUp;
      bat.skin = isUp ? 'virus/bat-1' : 'virus/bat-2';
    });
  }

  mishap(_k: number, { tile, rightTile: right }: Tapped): number {
    this.bring(tile);
    this.sound('virus/stuck');
    this.later(400, () => {
      this.shake(this.key, 10);
      this.shake(this.cages[tile]!.bat, 12);
    });
    this.later(900, () => {
      this.hang();
      this.glint(CAGES[right]! + 96, HEIGHT + 6);
    });
    return 1400 + LOOK;
  }

  won(): number {
    for (const { door, lock } of this.cages) {
      lock.visible = false;
      animate(door, to(door, { scaleX: 0.16 }, 260, 'sineOut'));
    }
    this.later(260, () =>
      this.cages.forEach(({ bat }, i) => {
        bat.visible = false;
        // The last bats stay in front of their cages, where the photo of the end shows them.
        const free = this.place('virus/bat-1', CAGES[i]!, HEIGHT - 10, { scale: 0.9 });
        this.flap(free);
        this.fly(free, CAGES[i]! * 0.9, HEIGHT - (i % 2 ? 90 : 10), 60, 800);
        this.grow(free, 1.2, 800);
      }),
    );
    return 1500;
  }
}
