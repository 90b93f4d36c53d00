import { animate, call, to, together, wait, type Image } from '../../../engine';
import { QuizScene, type Tapped } from '../../play/quiz/scene';

const COUNT = 9;
const HILL = 400;
const SPRITE = { x: 0, y: 116 };

/** Nine suns are still up late in the evening. The sprite throws them their nightcaps, one for each right answer. */
export class SunScene extends QuizScene {
  protected readonly times = { right: 2500, wrong: 2500 };
  private suns: Image[] = [];
  private sprite!: Image;
  private cap!: Image;

  protected start(): void {
    this.suns = Array.from({ length: COUNT }, (_, i) => this.place('shootsun/awake', this.home(i).x, this.home(i).y));
    this.sprite = this.place('shootsun/stand', SPRITE.x, SPRITE.y);
    this.cap = this.place('shootsun/cap', SPRITE.x, SPRITE.y, { visible: false });
  }

  /** The suns are in an arc above the sprite. */
  private home(i: number) {
    const side = i - (COUNT - 1) / 2;
    return { x: side * 146, y: -206 + side * side * 13 };
  }

  protected rest(): void {
    this.sprite.skin = 'shootsun/stand';
    this.cap.visible = false;
    const down = this.rights % COUNT;
    this.suns.forEach((sun, i) => {
      if (i < down) return;
      // After the last sun has gone to bed, all of them get up again.
      const home = this.home(i);
      if (sun.y > SPRITE.y) this.slide(sun, home, 500);
      sun.set({ skin: 'shootsun/awake', scale: 1, rotation: 0 });
    });
  }

  protected works(tapped: Tapped): void {
    const sun = this.suns[(this.rights - 1) % COUNT]!;
    this.toHand(tapped, () => {
      this.sprite.skin = 'shootsun/throw';
      this.sound('comic/whoosh');
      this.fly(this.cap, sun.x, sun.y - 60, 90, 450);
    });
    this.later(700, () => {
      this.cap.visible = false;
      sun.skin = 'shootsun/yawn';
      this.sprite.skin = 'shootsun/cheer';
      this.sound('comic/yawn');
      animate(sun, to(sun, { scale: 1.15 }, 400, 'sineOut'), to(sun, { scale: 1 }, 300, 'sineInOut'));
    });
    this.later(1500, () => {
      sun.skin = 'shootsun/asleep';
      this.slide(sun, { y: HILL, rotation: 24 }, 900);
    });
  }

  /** The sun is behind the hills. */
  protected override keepRight(): void {
    this.suns[(this.rights - 1) % COUNT]!.set({ skin: 'shootsun/asleep', y: HILL, rotation: 24 });
  }

  protected fails(tapped: Tapped): void {
    const sun = this.suns[Math.min(COUNT - 1, Math.max(this.rights % COUNT, 4))]!;
    this.toHand(tapped, () => {
      this.sprite.skin = 'shootsun/throw';
      // The cap flies straight up and falls over the sprite's eyes.
      animate(
        this.cap,
        together(to(this.cap, { y: -90, rotation: 180 }, 240, 'quadOut')),
        to(this.cap, { y: SPRITE.y + 6, x: SPRITE.x, rotation: 360 }, 260, 'cubicIn'),
        call(() => {
          this.sprite.skin = 'shootsun/puzzled';
          this.sound('comic/oops');
          this.shake(this.sprite, 10);
        }),
      );
    });
    this.later(900, () => {
      this.sound('comic/giggle');
      this.add(sun);
      animate(
        sun,
        to(sun, { scale: 1.6 }, 400, 'backOut'),
        call(() => (sun.skin = 'shootsun/laugh')),
        to(sun, { rotation: -9 }, 120),
        to(sun, { rotation: 9 }, 160),
        to(sun, { rotation: -9 }, 160),
        to(sun, { rotation: 0 }, 120),
        wait(200),
        to(sun, { scale: 1 }, 260, 'sineInOut'),
      );
    });
  }

  /** Moves the number to the cap in the sprite's hand. */
  private toHand(tapped: Tapped, then: () => void): void {
    const hand = { x: SPRITE.x + 120, y: SPRITE.y - 60 };
    this.cap.set({ ...hand, rotation: 0, visible: true });
    const tag = this.fling(tapped, hand.x, hand.y, () => {
      tag.visible = false;
      then();
    });
  }
}
