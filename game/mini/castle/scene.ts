import { animate, call, stopTweens, to, together, wait, type Box, type Image } from '../../../engine';
import { QuizScene, type Tapped } from '../../play/quiz/scene';

const ROAD = 148;
const AWAY = 1100;
/** Position up to which a monster comes quickly. From here on it walks slowly. */
const SEEN = 540;
const GATE = 40;
const OWL = { x: -452, y: -106 };
const CANNON = { x: -352, y: -92 };
const MUZZLE = { x: CANNON.x + 74, y: CANNON.y - 20 };
const SIZE = 0.86;
/** Positions of the flags. Mistakes take them from left to right. */
const FLAGS = [
  { x: -592, y: -186 },
  { x: -260, y: -92 },
  { x: -100, y: 176 },
] as const;
const SKY = [
  [460, -236],
  [180, -236],
  [320, -236],
  [600, -236],
  [250, -106],
  [530, -106],
  [40, -236],
  [390, -106],
  [110, -106],
  [660, -106],
] as const;

/** Fluffy monsters want to visit the castle. An owl sends them back in soap bubbles. */
export class CastleScene extends QuizScene {
  protected readonly times = { right: 2400, wrong: 2600 };
  private monster!: Box;
  private fur!: Image;
  private owl!: Image;
  private cannon!: Image;
  private bubble!: Image;
  private flags: Image[] = [];
  private count = 0;

  protected start(): void {
    this.count = 0;
    this.flags = FLAGS.map(({ x, y }) => this.place('bubbles/flag', x, y, { anchorX: 0.13, scale: 0.82 }));
    this.place('bubbles/castle', -400, 50);
    this.owl = this.place('bubbles/owl', OWL.x, OWL.y);
    this.cannon = this.place('bubbles/cannon', CANNON.x, CANNON.y, { scale: 0.72 });
    this.fur = this.place('bubbles/green-walk', 0, 0);
    this.monster = this.figure(AWAY, ROAD, this.fur).set({ scale: SIZE });
    this.bubble = this.place('bubbles/bubble', 0, 0, { visible: false });
  }

  /** Two monsters take turns. */
  private get color() {
    return this.count % 2 ? 'purple' : 'green';
  }

  protected rest(): void {
    this.count = this.rights + this.wrongs;
    stopTweens(this.monster);
    this.fur.set({ skin: `bubbles/${this.color}-walk`, rotation: 0 });
    this.monster.set({ x: AWAY, y: ROAD, rotation: 0, alpha: 1, scale: SIZE });
    this.owl.skin = 'bubbles/owl';
    this.bubble.visible = false;
    // Hides a flag that the last monster has taken home.
    for (const flag of this.flags) if (flag.parent === this.monster) flag.visible = false;
    this.slide(this.monster, { x: SEEN }, 500);
  }

  /** The monster reaches the gate when the time is up. */
  override timed(ms: number): void {
    stopTweens(this.monster);
    animate(this.monster, to(this.monster, { x: SEEN }, 500, 'sineOut'), to(this.monster, { x: GATE }, ms - 500));
  }

  protected works(tapped: Tapped): void {
    const { monster, bubble, fur } = this;
    this.load(tapped);
    this.later(300, () => {
      this.shoot();
      animate(bubble, together(to(bubble, { x: monster.x, y: ROAD, scale: 0.82 }, 400, 'sineOut')));
    });
    this.later(700, () => {
      this.sound('bubbles/caught');
      fur.skin = `bubbles/${this.color}-laugh`;
      this.shake(monster, 12);
      this.later(250, () => this.sound('comic/giggle'));
      const far = { x: 560, y: -190, scale: 0.3 };
      animate(bubble, wait(500), to(bubble, far, 1100, 'sineInOut'));
      animate(monster, wait(500), to(monster, { ...far, scale: 0.27, rotation: 380 }, 1100, 'sineInOut'));
    });
    this.later(2300, () => {
      bubble.visible = false;
      monster.alpha = 0;
      this.keepRight();
    });
  }

  /** The monster in its bubble stays in the sky. */
  protected override keepRight(): void {
    const [x, y] = SKY[(this.rights - 1) % SKY.length]!;
    const guest = this.place(`bubbles/${this.color}-sky`, 560, -190);
    this.insert(guest, 0);
    this.leave(guest);
    this.slide(guest, { x, y }, 500);
  }

  /** A monster that reached the gate has taken a flag home. */
  protected override keepWrong(isLate: boolean): void {
    const flag = this.flags[this.wrongs - 1];
    if (flag && !isLate) flag.visible = false;
  }

  protected fails(tapped: Tapped): number | void {
    const { monster, bubble, fur } = this;
    stopTweens(monster);
    // There was no shot, because the time is up.
    if (tapped.tile < 0) return this.call();
    this.load(tapped);
    this.later(300, () => {
      this.shoot();
      animate(
        bubble,
        to(bubble, { x: OWL.x + 60, y: OWL.y - 30, scale: 0.5 }, 260, 'sineOut'),
        call(() => {
          bubble.visible = false;
          this.sound('bubbles/splat');
          this.scatter('bubbles/drop', OWL.x, OWL.y - 20, 9, 130, 600);
          this.owl.skin = 'bubbles/owl-wet';
          this.shake(this.owl, 10);
        }),
      );
    });
    this.later(900, () => {
      fur.skin = `bubbles/${this.color}-laugh`;
      this.sound('comic/giggle');
      this.hop(fur, 40, 2, 300);
    });
    const flag = this.flags[this.wrongs - 1];
    this.later(1400, () => {
      fur.skin = `bubbles/${this.color}-wave`;
      if (flag) {
        // The flag lands in the monster's raised hand.
        this.fly(flag, monster.x - 118, monster.y - 86, 50, 380, () =>
          monster.add(flag.set({ x: -138, y: -120, scale: 1 })),
        );
      }
    });
    this.later(1860, () => {
      this.hop(fur, 26, 3, 240);
      this.slide(monster, { x: AWAY }, 740);
    });
  }

  private call(): number {
    this.sound('calls/owl');
    this.hop(this.owl, 30, 2, 300);
    this.fur.skin = `bubbles/${this.color}-laugh`;
    this.hop(this.fur, 30, 2, 400);
    return 1200;
  }

  private load(tapped: Tapped): void {
    const { monster } = this;
    stopTweens(monster);
    // After a very fast answer, the monster still comes into view.
    if (monster.x > SEEN) this.slide(monster, { x: SEEN }, 280);
    this.sound('bubbles/load');
    const tag = this.fling(tapped, CANNON.x - 40, CANNON.y, () => (tag.visible = false));
    this.shake(this.cannon, 6);
  }

  private shoot(): void {
    this.sound('bubbles/shoot');
    this.bubble.set({ ...MUZZLE, scale: 0.12, visible: true, alpha: 1 });
    const { cannon } = this;
    animate(cannon, to(cannon, { x: CANNON.x - 26 }, 70), to(cannon, { x: CANNON.x }, 200, 'backOut'));
  }
}
