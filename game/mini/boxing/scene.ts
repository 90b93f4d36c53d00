import { animate, Box, call, Image, to, wait, type Picture } from '../../../engine';
import { QuizScene, type Tapped } from '../../play/quiz/scene';

const SAND = 236;
const ROPE = { x: -210, y: -196 };
/** Position of the kangaroo's feet. The parts are relative to them. */
const HOME = { x: 170, y: SAND - 8 };
const SIZE = 0.88;
const JOEY = { x: -22, y: -104 };
const ARMS = [
  { x: 66, y: -184, rotation: -6 },
  { x: 20, y: -226, rotation: 8 },
] as const;
const toys = [1, 2, 3, 4, 5, 6, 7, 8] as const;

/**
 * A kangaroo boxes against a sack on the beach, with its baby in the pouch. A right answer makes a toy fall out of the
 * sack.
 */
export class BoxingScene extends QuizScene {
  protected readonly times = { right: 3300, wrong: 3300 };
  private sack!: Box;
  private kangaroo!: Box;
  private head!: Image;
  private joey!: Image;
  private arms: Box[] = [];
  private dizzy!: Image;

  protected start(): void {
    this.place('boxing/palm', -400, SAND - 288);
    this.sack = this.figure(ROPE.x, ROPE.y);
    this.sack.add(this.place('boxing/sack', 0, 0, { anchorY: 0 }));
    this.arms = ARMS.map(({ x, y }) =>
      this.figure(
        x,
        y,
        this.place('boxing/arm', 0, 0, { anchorX: 1 }),
        this.place('boxing/glove', -160, 0, { rotation: -90 }),
      ),
    );
    this.head = this.place('boxing/ready', -8, -318, { anchorX: 112 / 236, anchorY: 172 / 290 });
    this.joey = this.place('boxing/joey', JOEY.x, JOEY.y, { anchorY: 82 / 140 });
    this.dizzy = this.place('boxing/dizzy', -10, -520, { visible: false });
    this.kangaroo = this.figure(
      HOME.x,
      HOME.y,
      ...this.arms,
      this.place('boxing/body', 0, 0, { anchorX: 170 / 400, anchorY: 306 / 330 }),
      this.joey,
      this.place('boxing/pouch', JOEY.x, -70),
      this.head,
      this.dizzy,
    ).set({ scale: SIZE });
  }

  protected rest(): void {
    // A new sack replaces the one that has burst.
    if (this.sack.alpha < 1) this.sack.scale = 0.3;
    this.sack.set({ rotation: 0, alpha: 1 });
    this.grow(this.sack, 1);
    this.slide(this.kangaroo, { ...HOME, rotation: 0 }, 240);
    this.arms.forEach((arm, i) => this.slide(arm, ARMS[i]!, 240));
    this.head.set({ skin: 'boxing/ready', rotation: 0 });
    this.joey.set({ skin: 'boxing/joey', ...JOEY });
    this.dizzy.visible = false;
  }

  protected works(tapped: Tapped): void {
    this.aim(tapped);
    this.later(800, () => {
      this.punch(3);
      // The sack swings once around the trunk.
      animate(
        this.sack,
        wait(180),
        to(this.sack, { rotation: 24 }, 120, 'sineOut'),
        to(this.sack, { rotation: 8 }, 100),
        to(this.sack, { rotation: 34 }, 120, 'sineOut'),
        to(this.sack, { rotation: 10 }, 100),
        to(this.sack, { rotation: 372 }, 380, 'sineInOut'),
      );
    });
    this.later(1800, () => {
      this.sound('boxing/burst');
      this.slide(this.sack, { alpha: 0 }, 160);
      this.grow(this.sack, 1.25, 160);
      this.scatter('boxing/scrap', ROPE.x, ROPE.y + 240, 10, 220, 900);
      this.keepRight();
      this.cheer();
    });
  }

  protected fails(tapped: Tapped): void {
    this.aim(tapped);
    this.later(800, () => {
      this.sound('comic/whoosh');
      this.punch(1, 150);
      animate(
        this.sack,
        to(this.sack, { rotation: 46 }, 420, 'sineOut'),
        to(this.sack, { rotation: -52 }, 420, 'sineInOut'),
        call(() => this.sitDown()),
        to(this.sack, { rotation: 14 }, 420, 'sineInOut'),
        to(this.sack, { rotation: 0 }, 300, 'sineInOut'),
      );
    });
  }

  /** The number sticks to the sack, and the kangaroo prepares to hit it. */
  private aim(tapped: Tapped): void {
    this.sound('comic/whoosh');
    const tag = this.fling(tapped, ROPE.x, ROPE.y + 236, () => {
      this.sack.add(tag.set({ x: 0, y: 236 }));
      this.sound('boxing/punch');
    });
    this.slide(this.kangaroo, { rotation: 9, x: HOME.x + 44 }, 500);
    this.slide(this.joey, { y: JOEY.y - 26 }, 300);
    const arm = this.arms[1]!;
    animate(arm, wait(200), to(arm, { rotation: 60, x: 50 }, 260, 'sineOut'), to(arm, ARMS[1], 300, 'cubicIn'));
  }

  private punch(times: number, far = 110): void {
    this.slide(this.kangaroo, { rotation: -7, x: HOME.x - 26 }, 160);
    for (let i = 0; i < times; i++) {
      const n = (i + 1) % 2;
      const arm = this.arms[n]!;
      const { x } = ARMS[n]!;
      animate(
        arm,
        wait(i * 210),
        to(arm, { x: x - far }, 100, 'cubicIn'),
        call(() => times > 1 && this.sound('boxing/punch')),
        to(arm, { x }, 140),
      );
    }
  }

  /** The kangaroo raises both gloves, and the baby jumps in its pouch. */
  private cheer(): void {
    const { arms, joey, head, kangaroo } = this;
    head.skin = 'boxing/glad';
    joey.skin = 'boxing/joey-glad';
    this.slide(kangaroo, { rotation: 0, x: HOME.x }, 200, () => this.hop(kangaroo, 60, 3, 380));
    this.slide(arms[1]!, { x: -30, y: -210, rotation: 54 }, 240);
    this.slide(arms[0]!, { x: 44, y: -210, rotation: 126 }, 240);
    this.hop(joey, 24, 5, 260);
  }

  private sitDown(): void {
    const { kangaroo, head, joey, dizzy, arms } = this;
    this.sound('comic/boing');
    head.skin = 'boxing/silly';
    this.slide(arms[1]!, { x: -30, rotation: 40 }, 200);
    this.slide(arms[0]!, { x: 44, rotation: 150 }, 200);
    this.slide(kangaroo, { rotation: 24, x: HOME.x + 120, y: HOME.y + 10 }, 260, () => {
      this.sound('comic/giggle');
      dizzy.visible = true;
      this.shake(dizzy, 10);
      animate(head, ...[-9, 9, -6, 6, 0].map((rotation) => to(head, { rotation }, 190, 'sineInOut')));
      joey.skin = 'boxing/joey-glad';
      this.hop(joey, 20, 4, 240);
    });
    const puff = this.place('boxing/puff', HOME.x + 170, SAND - 10, { scale: 0.4 });
    this.grow(puff, 1.6, 500);
    this.slide(puff, { alpha: 0 }, 600, () => puff.destroy());
  }

  /** Brings a toy. */
  protected override keepRight(): void {
    const toy = this.place(`boxing/toy-${this.choose('toy', toys)}` satisfies Picture, ROPE.x, ROPE.y + 240);
    this.leave(toy);
    const place = (this.rights - 1) % this.kept;
    // Toys are placed along the water's edge, beginning on the right.
    const x = 640 - (place % 5) * 76;
    const y = place < 5 ? SAND - 150 : SAND - 62;
    this.insert(toy, 0);
    this.fly(toy, x, y, 120, 900);
    this.slide(toy, { rotation: 360 }, 900);
  }
}
