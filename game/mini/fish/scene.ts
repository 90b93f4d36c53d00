import { animate, call, to, wait, type Box, type Image, type Picture } from '../../../engine';
import { QuizScene, type Tapped } from '../../play/quiz/scene';

const ICE = 92;
const PENGUIN = { x: -184, y: ICE - 118 };
const HOLE = { x: 78, y: ICE + 16 };
/** The tip of the rod, exactly above the hole. */
const TIP = { x: HOLE.x, y: -107 };
const FLOAT = HOLE.y - 8;
/** Scale of the fish, which swim between the ice and the answers. */
const FISH = 0.54;
const finds = ['oyster', 'chest', 'carp'] as const;
const jokes = ['eel', 'boot'] as const;
/** Places for caught things beside the hole, the nearest first. */
const PILE = [
  [250, 84],
  [334, 70],
  [418, 86],
  [502, 70],
  [586, 86],
  [292, 12],
  [376, 4],
  [460, 14],
  [544, 4],
  [620, 12],
] as const;

/** A penguin fishes at a hole in the ice. Fish in the dark water carry the answers. */
export class IceFishScene extends QuizScene {
  protected readonly times = { right: 2600, wrong: 2400 };
  private penguin!: Image;
  private rod!: Image;
  private line!: Image;
  private float!: Image;
  private catch!: Box;
  private shadows: Image[] = [];

  protected start(): void {
    this.shadows = [0, 1, 2, 3].map((i) => this.place(`icefish/shadow-${i % 2 ? 2 : 1}`, 0, 0));
    this.place('icefish/hole', HOLE.x, HOLE.y);
    this.line = this.place('icefish/line', TIP.x, TIP.y, { anchorY: 0 });
    this.float = this.place('icefish/float', HOLE.x, FLOAT);
    this.catch = this.figure(HOLE.x, HOLE.y);
    this.penguin = this.place('icefish/penguin', PENGUIN.x, PENGUIN.y);
    this.rod = this.place('icefish/rod', PENGUIN.x + 68, PENGUIN.y + 80, { anchorX: 0.08, anchorY: 0.93 });
  }

  protected override dress(): void {
    this.tiles.forEach(({ x, y }, i) =>
      this.shadows[i]?.set({ x, y: y - 50, scaleX: i % 2 ? FISH : -FISH, scaleY: FISH }),
    );
  }

  protected rest(): void {
    this.penguin.set({ skin: 'icefish/penguin', ...PENGUIN, scale: 1, rotation: 0 });
    this.rod.rotation = 0;
    this.line.set({ height: FLOAT - TIP.y, visible: true });
    this.float.set({ x: HOLE.x, y: FLOAT, visible: true });
    for (const old of [...this.catch.children]) old.destroy();
    this.catch.set({ ...HOLE, rotation: 0, scale: 1, alpha: 1 });
  }

  protected works(tapped: Tapped): void {
    const find = this.choose('find', finds);
    this.sink(tapped);
    this.later(900, () => {
      const thing = this.pull(`icefish/${find}`, 1.1);
      this.sound('icefish/found');
      this.penguin.skin = 'icefish/glad';
      if (find === 'carp') {
        const wave = (skin: Picture) => [wait(150), call(() => (thing.skin = skin))];
        animate(thing, ...[0, 1, 2].flatMap(() => [...wave('icefish/carp-wave'), ...wave('icefish/carp')]));
      }
      this.later(300, () => this.hop(this.penguin, 50, 2, 340));
      this.later(1150, () => this.stow(find));
    });
  }

  protected fails(tapped: Tapped): void {
    const joke = this.choose('joke', jokes);
    this.sink(tapped);
    this.later(900, () => {
      this.pull(`icefish/${joke}`, 1);
      const { catch: thing, penguin } = this;
      if (joke === 'boot') {
        this.sound('comic/oops');
        this.later(350, () => this.shake(thing, 12));
        return this.later(700, () => {
          penguin.skin = 'icefish/glad';
          this.sound('comic/giggle');
          this.hop(penguin, 20, 2, 260);
        });
      }
      // The eel slips below the penguin's flippers.
      this.later(280, () => this.slide(thing, { x: PENGUIN.x + 30, y: PENGUIN.y + 30 }, 240));
      this.later(520, () => {
        this.sound('icefish/zap');
        penguin.skin = 'icefish/fuzzy';
        this.scatter('icefish/spark', PENGUIN.x, PENGUIN.y, 7, 190, 800);
        animate(
          penguin,
          to(penguin, { rotation: 5 }, 50),
          to(penguin, { rotation: -5 }, 80),
          to(penguin, { rotation: 0 }, 50),
        );
        this.later(200, () => this.sound('comic/giggle'));
        this.slide(thing, { x: PENGUIN.x - 240, y: ICE, alpha: 0 }, 700);
      });
    });
  }

  /** Drops the number into the hole as bait. */
  private sink(tapped: Tapped): void {
    this.sound('icefish/plop');
    const tag = this.fling(tapped, HOLE.x, HOLE.y + 6, () => {
      this.slide(tag, { y: HOLE.y + 60, alpha: 0 }, 200);
      this.scatter('icefish/drop', HOLE.x, HOLE.y, 6, 90, 500);
    });
    const { float, line, rod } = this;
    this.slide(float, { y: FLOAT + 26 }, 400);
    this.slide(line, { height: FLOAT - TIP.y + 26 }, 400);
    this.later(500, () => {
      this.sound('icefish/tug');
      this.penguin.skin = 'icefish/wow';
      animate(rod, ...[9, 2, 12, 0].map((rotation) => to(rod, { rotation }, 90)));
      this.shake(float, 8);
    });
  }

  /** Pulls something out of the water, high above the hole. */
  private pull(skin: Picture, scale: number): Image {
    const { rod, line, float } = this;
    this.sound('comic/splash');
    float.visible = line.visible = false;
    this.slide(rod, { rotation: -24 }, 200);
    const thing = this.place(skin, 0, 0);
    this.catch.add(thing);
    this.catch.set({ ...HOLE, scale: 0.4 });
    this.grow(this.catch, scale, 320);
    this.slide(this.catch, { y: -70 }, 280);
    this.scatter('icefish/drop', HOLE.x, HOLE.y - 10, 10, 170, 800);
    return thing;
  }

  protected override keepRight(): void {
    this.stow(this.choose('find', finds));
  }

  private stow(find: (typeof finds)[number]): void {
    const [x, y] = PILE[(this.rights - 1) % PILE.length]!;
    const small = this.place(`icefish/small-${find}`, HOLE.x, -70);
    this.leave(small);
    this.catch.alpha = 0;
    this.fly(small, x, y, 90, 380, () => this.sound('icefish/thud'));
  }
}
