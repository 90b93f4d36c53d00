import { animate, Box, call, nth, to, together, tween, wait, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const friends = ['fox', 'koala', 'panda', 'lion', 'hamster', 'polar-bear'] as const;
const STRIPES = 24;
/** Width of a stripe of the scarf. All together are 900 pixels wide. */
const WIDE = 37.5;
const LEFT = -456;
const SEAT = 226;
/** Height of each animal's head above the bench, where the snow lies. */
const tall = [236, 222, 232, 232, 214, 232] as const;
const spot = (i: number) => (i - 2.5) * 162;
const neck = (x: number) => 122 + 8 * Math.cos((x / 162 + 0.5) * 2 * Math.PI);

/** Six friends are freezing on a bench. A scarf is knitted until it is long enough for all of them. */
export class ScarfStory extends Story {
  private friends: { image: Image; cap: Image; isWarm: boolean }[] = [];
  private scarf!: Box;
  private stripes: Image[] = [];
  private fringe!: Image;
  private needles!: Image;
  private yarn!: Image;
  private long = 0;

  protected start(): void {
    this.long = 0;
    this.friends = friends.map((name, i) => ({
      image: this.place(`game1015/${name}`, spot(i), SEAT, { anchorY: 0.97 }),
      cap: this.place('game1015/cap', spot(i), SEAT - tall[i]!),
      isWarm: false,
    }));
    this.scarf = new Box();
    this.add(this.scarf);
    this.stripes = Array.from({ length: STRIPES }, (_, i) => {
      const x = LEFT + (i + 0.5) * WIDE;
      return this.place(nth('game1015/stripe', (i % 2) + 1), x, neck(x));
    });
    this.fringe = this.place('game1015/fringe', LEFT - 20, neck(LEFT) + 22, { visible: false });
    this.scarf.add(this.fringe, ...this.stripes);
    this.keep(this.stripes);
    this.yarn = this.place('game1015/yarn', 0, SEAT - 12);
    this.needles = this.place('game1015/needles', 0, 0);
    this.hero = this.yarn;
    this.cast = this.friends.map(({ image }) => image);
    this.knitOn(0, 0);
  }

  private get end(): number {
    return LEFT + this.long * WIDE;
  }

  /** Knits some more stripes. The needles are at the scarf's end, and the ball of wool rolls along below. */
  private knitOn(count: number, ms: number): void {
    const from = this.end;
    this.long += count;
    this.fringe.visible = this.long > 0;
    const x = this.end;
    this.slide(this.needles, { x: x + 6, y: neck(x) }, ms);
    this.slide(this.yarn, { x: x + 70, rotation: this.yarn.rotation + (x - from) }, ms);
  }

  private click(): void {
    const { needles } = this;
    this.sound('game1015/knit');
    animate(needles, ...[12, -12, 12, -12, 12, 0].map((rotation) => to(needles, { rotation }, 120, 'sineInOut')));
  }

  goOn(p: number): void {
    this.click();
    this.knitOn(this.show(p), 700);
    this.friends.forEach((one, i) => {
      if (one.isWarm) return;
      if (spot(i) + 40 > this.end) return this.shake(one.image, 5);
      one.isWarm = true;
      this.later(420 + (i % 2) * 130, () => this.warm(i));
    });
  }

  /** The scarf reaches an animal. The snow falls off its head, and it leans on its neighbour. */
  private warm(i: number): void {
    const { image, cap } = this.friends[i]!;
    const heart = this.place('game1015/heart', image.x, SEAT - 230, { scale: 0.3 });
    this.slide(image, { rotation: i % 2 ? -5 : 5 }, 300);
    this.slide(cap, { rotation: 80 }, 300);
    this.fly(cap, cap.x + 70, SEAT + 30, 30, 380, () => cap.destroy());
    animate(
      heart,
      together(to(heart, { y: SEAT - 300 }, 420, 'sineOut'), to(heart, { scale: 1 }, 260, 'backOut')),
      to(heart, { alpha: 0 }, 160),
      call(() => heart.destroy()),
    );
  }

  /** A cat pulls at the wool. One stripe comes undone and is knitted again. */
  mishap(): void {
    const last = this.stripes[this.long - 1];
    const { yarn } = this;
    const { x } = yarn;
    const cat = this.place('game1015/cat', x + 560, SEAT - 36);
    this.sound('game1015/ravel');
    animate(
      cat,
      to(cat, { x: x + 110 }, 260, 'sineOut'),
      call(() => this.sound('calls/cat')),
      to(cat, { x: x + 190 }, 220, 'sineInOut'),
      wait(120),
      to(cat, { x: x + 800 }, 280, 'cubicIn'),
      call(() => cat.destroy()),
    );
    animate(
      yarn,
      wait(260),
      to(yarn, { x: x + 80, rotation: yarn.rotation + 200 }, 220, 'sineInOut'),
      wait(100),
      to(yarn, { x, rotation: yarn.rotation }, 260, 'sineInOut'),
    );
    if (!last) return;
    animate(last, wait(300), to(last, { alpha: 0 }, 80), wait(240), to(last, { alpha: 1 }, 200));
    this.later(560, () => this.click());
  }

  /** A snail at the end of the scarf wants to be warm, too. It pulls, and everybody moves closer together. */
  won(): void {
    this.knitOn(this.show(1), 150);
    this.friends.forEach((one, i) => {
      if (!one.isWarm) this.warm(i);
    });
    const { needles, yarn, scarf } = this;
    const snail = this.place('game1015/snail', 700, SEAT - 30);
    this.slide(needles, { y: -500 }, 300, () => needles.destroy());
    this.slide(yarn, { x: 900, rotation: 700 }, 500);
    this.slide(snail, { x: 474 }, 420, () => {
      this.sound('game1015/purr');
      const ms = 420;
      const close = 0.79;
      tween(scarf, { scaleX: close }, ms);
      this.slide(snail, { x: 474 * close + 14 }, ms);
      this.friends.forEach(({ image }, i) => {
        this.slide(image, { x: spot(i) * close, rotation: i < 3 ? 6 : -6 }, ms, () => this.hop(image, 10, 2, 300));
      });
      this.later(ms, () => {
        for (let i = 0; i < 5; i++) {
          const heart = this.place('game1015/heart', (i - 2) * 130, SEAT - 240, { scale: 0.3 });
          animate(
            heart,
            wait(i * 70),
            together(
              to(heart, { y: SEAT - 350 - (i % 2) * 40 }, 700, 'sineOut'),
              to(heart, { scale: 1.2 }, 300, 'backOut'),
            ),
            to(heart, { alpha: 0 }, 300),
          );
        }
      });
    });
  }
}
