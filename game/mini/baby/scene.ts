import { animate, follow, Path, to, type Box, type Image } from '../../../engine';
import { isCalm } from '../../ui';
import { QuizScene, type Tapped } from '../../play/quiz/scene';

const NEST = { x: 0, y: 168 };
const SNAIL = { x: 372, y: 128 };
const BEAK = 96;
/** Scale of the chick at the start, and how much it grows with each meal. */
const SMALL = 1.14;
const GROWTH = 0.03;
const fruits = ['cherries', 'strawberry', 'grapes', 'pear'] as const;
const joys = ['flap', 'sing', 'tumble'] as const;

/**
 * A hungry chick in a tall tree. The answers are on fruit. The chick eats the right ones, and a snail gets the wrong
 * ones.
 */
export class BabyScene extends QuizScene {
  protected readonly times = { right: 2600, wrong: 2300 };
  private chick!: Box;
  private face!: Image;
  private wings: Image[] = [];
  private snail!: Image;
  private fruits: Image[] = [];

  protected start(): void {
    this.place('baby/branch', 0, 200);
    this.snail = this.place('baby/snail', SNAIL.x, SNAIL.y);
    this.place('baby/nest-back', NEST.x, NEST.y - 46, { scale: SMALL });
    this.wings = [-1, 1].map((side) =>
      this.place('baby/wing', side * 92, -98, { anchorX: 0.1, anchorY: 0.2, scaleX: side, rotation: side * 34 }),
    );
    this.face = this.place('baby/shut', 0, -105);
    this.chick = this.figure(NEST.x, NEST.y, ...this.wings, this.face);
    this.place('baby/nest-front', NEST.x, NEST.y + 12, { scale: SMALL });
    this.fruits = fruits.map((name) => this.place(`baby/${name}`, 0, 0));
    this.above.add(...this.fruits);
  }

  protected override dress(): void {
    this.tiles.forEach(({ x, y, width }, i) => this.fruits[i]?.set({ x: x - width / 2 + 24, y: y - 26 }));
  }

  protected rest(): void {
    this.face.skin = 'baby/shut';
    this.chick.set({ ...NEST, rotation: 0, scale: this.size });
    for (const fruit of this.fruits) fruit.visible = true;
  }

  /** Scale of the chick. It grows with each of the first ten meals. */
  private get size(): number {
    return SMALL * (1 + GROWTH * Math.min(this.rights, 10));
  }

  protected works(tapped: Tapped): void {
    const { chick, face } = this;
    const food = this.pick(tapped);
    face.skin = 'baby/open';
    this.fly(food, NEST.x, NEST.y - BEAK * this.size, 190, 480, () => food.destroy());
    this.later(500, () => {
      face.skin = 'baby/chew';
      this.sound('baby/munch');
      const chew = () => [to(face, { scaleY: 0.92, scaleX: 1.06 }, 95), to(face, { scaleY: 1, scaleX: 1 }, 95)];
      animate(face, ...chew(), ...chew(), ...chew(), ...chew());
      this.grow(chick, this.size, 700);
    });
    this.later(1300, () => {
      face.skin = 'baby/sing';
      const joy = this.choose('joy', joys);
      this.sound('calls/bird');
      if (joy === 'flap') {
        this.flap(5);
        this.hop(chick, 90, 1, 900);
        this.scatter('baby/feather', NEST.x, NEST.y - 120, 7, 220, 1100);
      } else if (joy === 'sing') {
        this.sound('baby/song');
        [-1, 1, -1, 1].forEach((side, i) => this.later(i * 220, () => this.sing(side)));
        this.hop(chick, 18, 4, 260);
      } else {
        this.sound('comic/boing');
        this.hop(chick, 130, 1, 800);
        this.slide(chick, { rotation: 360 }, 800);
      }
    });
  }

  protected fails(tapped: Tapped): void {
    const { face, snail } = this;
    const food = this.pick(tapped);
    this.fly(food, 30, NEST.y - BEAK * this.size, 150, 480, () => {
      this.sound('baby/tock');
      this.shake(this.chick, 8);
      // The fruit rolls along the branch to the snail.
      animate(
        food,
        to(food, { x: 150, y: 20, rotation: 90 }, 200, 'quadOut'),
        to(food, { x: 220, y: 140, rotation: 190 }, 200, 'cubicIn'),
        to(food, { x: SNAIL.x - 66, y: 146, rotation: 360 }, 300, 'sineOut'),
      );
    });
    this.later(1250, () => {
      this.sound('comic/giggle');
      this.hop(snail, 34, 2, 320);
      this.scatter('baby/heart', SNAIL.x, SNAIL.y - 50, 5, 110, 900);
    });
    this.later(1300, () => {
      face.skin = 'baby/peer';
      const right = this.tiles[tapped.rightTile];
      if (right) this.slide(this.chick, { rotation: Math.max(-16, Math.min(16, right.x / 36)) }, 300);
    });
  }

  /** The chick has grown enough to fly. */
  override won(): number {
    const { chick } = this;
    // The chick flies through the whole picture, so the fruits are hidden.
    for (const fruit of this.fruits) fruit.visible = false;
    if (isCalm()) return 0;
    this.face.skin = 'baby/sing';
    this.sound('baby/song');
    this.flap(14);
    const loop = [
      [0, 168],
      [-330, 20],
      [-250, -170],
      [60, -160],
      [330, -60],
      [230, 60],
      [0, 168],
    ].map(([x, y]) => ({ x: x!, y: y! }));
    animate(chick, follow(chick, new Path(loop, { round: true }), 1900, { ease: 'sineInOut' }));
    return 2000;
  }

  /** Takes the fruit from its place, with the number on it. */
  private pick(tapped: Tapped): Box {
    const hanging = this.fruits[tapped.tile];
    if (hanging) hanging.visible = false;
    const food = this.figure(tapped.x, tapped.y);
    food.add(
      this.place(`baby/${fruits[tapped.tile] ?? 'pear'}`, 0, 0),
      this.tag(tapped.value, 0, 58).set({ scale: 0.7 }),
    );
    this.later(2200, () => food.destroy());
    return food;
  }

  private flap(times: number): void {
    this.wings.forEach((wing, i) => {
      const side = i ? 1 : -1;
      const beat = () => [to(wing, { rotation: side * -46 }, 70), to(wing, { rotation: side * 34 }, 70)];
      animate(wing, ...Array.from({ length: times }, beat).flat());
    });
  }

  private sing(side: number): void {
    const note = this.place('baby/note', side * 90, NEST.y - 190, { scale: 0.4 });
    this.grow(note, 1, 200);
    this.slide(note, { x: side * 230, y: NEST.y - 370, alpha: 0, rotation: side * 24 }, 900, () => note.destroy());
  }
}
