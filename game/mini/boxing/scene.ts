import { animate, Box, call, Image, to, wait, type Picture } from '../../../engine';
import { QuizScene, type Tapped } from '../../play/quiz/scene';

const SAND = 236;
const ROPE = { x: -210, y: -196 };
const HOME = { x: 120, y: SAND - 150 };
const GLOVES = [
  { x: 62, y: 70 },
  { x: 40, y: 104 },
] as const;
const toys = [1, 2, 3, 4, 5, 6, 7, 8] as const;

/** A kangaroo boxes on the beach. There is a toy in every sack, if one hits it. */
export class BoxingScene extends QuizScene {
  protected readonly times = { right: 3300, wrong: 3300 };
  private sack!: Box;
  private kangaroo!: Box;
  private gloves: Image[] = [];
  private dizzy!: Image;

  protected start(): void {
    this.place('boxing/palm', -400, SAND - 266);
    this.sack = this.figure(ROPE.x, ROPE.y);
    this.sack.add(this.place('boxing/sack', 0, 0, { anchorY: 0 }));
    this.kangaroo = this.figure(HOME.x, HOME.y + 150);
    this.kangaroo.add(this.place('boxing/kangaroo', 0, -150));
    this.gloves = GLOVES.map(({ x, y }) => {
      const glove = this.place('boxing/glove', -x, -y - 80, { rotation: -70 });
      this.kangaroo.add(glove);
      return glove;
    });
    this.dizzy = this.place('boxing/dizzy', HOME.x - 60, HOME.y - 170, { visible: false });
  }

  protected rest(): void {
    this.sack.set({ rotation: 0, scale: 1, alpha: 1 });
    this.kangaroo.set({ x: HOME.x, y: HOME.y + 150, rotation: 0 });
    this.dizzy.visible = false;
  }

  protected works(tapped: Tapped): void {
    this.aim(tapped);
    this.later(800, () => {
      this.punch(3);
      // Round the trunk once, with all its might.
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
      this.bringToy();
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

  /** The number sticks to the sack, and the kangaroo leans back. */
  private aim(tapped: Tapped): void {
    const tag = this.fling(tapped, ROPE.x, ROPE.y + 236, () => {
      this.sack.add(tag.set({ x: 0, y: 236 }));
      this.sound('boxing/punch');
    });
    this.slide(this.kangaroo, { rotation: 12, x: HOME.x + 40 }, 500);
  }

  private punch(times: number, far = 96): void {
    this.slide(this.kangaroo, { rotation: -6, x: HOME.x - 30 }, 160);
    for (let i = 0; i < times; i++) {
      const glove = this.gloves[i % 2]!;
      const { x } = glove;
      animate(
        glove,
        wait(i * 210),
        to(glove, { x: x - far }, 100, 'cubicIn'),
        call(() => times > 1 && this.sound('boxing/punch')),
        to(glove, { x }, 140),
      );
    }
  }

  private sitDown(): void {
    const { kangaroo, dizzy } = this;
    this.sound('comic/boing');
    this.slide(kangaroo, { rotation: 34, x: HOME.x + 110, y: HOME.y + 172 }, 260, () => {
      this.sound('comic/giggle');
      dizzy.set({ visible: true, x: HOME.x + 60 });
      this.shake(dizzy, 10);
    });
    const puff = this.place('boxing/puff', HOME.x + 130, SAND - 10, { scale: 0.4 });
    this.grow(puff, 1.6, 500);
    this.slide(puff, { alpha: 0 }, 600, () => puff.destroy());
  }

  private bringToy(): void {
    const toy = this.place(`boxing/toy-${this.choose('toy', toys)}` satisfies Picture, ROPE.x, ROPE.y + 240);
    this.leave(toy);
    const place = (this.rights - 1) % this.kept;
    // Along the water's edge, from the right.
    const x = 640 - (place % 5) * 68;
    const y = place < 5 ? SAND - 150 : SAND - 62;
    this.insert(toy, 0);
    this.fly(toy, x, y, 120, 900);
    this.slide(toy, { rotation: 360 }, 900);
  }
}
