import { Box, nth, type Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';

const SEAL = { x: 30, y: 136 };
/** Positions where the seal balances things: its nose and its tail. `baby` is where a baby seal waits for them. */
const ENDS = [
  { x: SEAL.x - 86, y: SEAL.y - 104, baby: -330 },
  { x: SEAL.x + 118, y: SEAL.y - 62, baby: 390 },
] as const;
const BABY = 190;
const CRAB = { x: -560, y: 190 };
const STEP = 53;
const THINGS = 12;

/** A seal balances more and more things on its nose and tail, until it has to sneeze. */
export class SealStory extends Story {
  override readonly needs = tall;
  private towers: Box[] = [];
  private things: Image[] = [];
  private crab!: Image;
  private babies: Image[] = [];

  protected start(): void {
    this.babies = ENDS.map(({ baby }, i) => this.place('game1007/baby', baby, BABY, { scaleX: i ? -1 : 1 }));
    const seal = this.place('game1007/seal', SEAL.x, SEAL.y);
    this.hero = seal;
    this.cast = [seal];
    this.place('game1007/rock', SEAL.x + 10, 256);
    this.crab = this.place('game1007/crab', CRAB.x, CRAB.y);
    this.towers = ENDS.map(({ x, y }) => new Box().set({ x, y }));
    this.add(...this.towers);
    // The things are added to both ends in turn, so that the seal keeps its balance.
    this.things = Array.from({ length: THINGS }, (_, i) =>
      this.place(nth('game1007/thing', i + 1), 0, -22 - (i >> 1) * STEP),
    );
    this.things.forEach((thing, i) => this.towers[i % 2]!.add(thing));
    this.keep(this.things);
  }

  /** The crab throws something, and the seal catches it. */
  goOn(p: number): void {
    this.rise('game1007/catch', p);
    this.hop(this.crab, 60, 1, 260);
    this.show(p, (thing, i) => {
      const { x, y } = thing;
      const end = ENDS[i % 2]!;
      thing.set({ x: CRAB.x - end.x, y: CRAB.y - end.y - 90, rotation: -200 });
      this.slide(thing, { rotation: 0 }, 520);
      this.fly(thing, x, y, 80 + i * 4, 520, () => this.hop(this.towers[i % 2]!, 16, 1, 160));
    });
    this.later(480, () => this.hop(this.hero!, 20, 1, 240));
  }

  /** The towers lean, and the crab covers its eyes. */
  mishap(): void {
    const { towers, crab } = this;
    this.sound('game1007/wobble');
    const lean = (node: Box | Image, far: number) =>
      this.slide(node, { rotation: far }, 240, () =>
        this.slide(node, { rotation: -far * 0.75 }, 280, () => this.slide(node, { rotation: 0 }, 260)),
      );
    towers.forEach((tower, i) => lean(tower, i ? -13 : 15));
    lean(this.hero!, 6);
    this.slide(crab, { y: CRAB.y + 90 }, 200);
    this.later(660, () => this.slide(crab, { y: CRAB.y }, 200));
  }

  /** Everything flies up and lands on the baby seals in order. */
  won(): void {
    this.sound('comic/sneeze');
    this.slide(this.hero!, { rotation: 10 }, 480, () => this.slide(this.hero!, { rotation: -6 }, 90));
    this.later(600, () => {
      this.things.forEach((thing, i) => {
        thing.visible = true;
        const end = ENDS[i % 2]!;
        const floor = i >> 1;
        const nose = end.baby + (i % 2 ? -46 : 46);
        const ms = 540 + floor * 40;
        this.slide(thing, { rotation: -360 }, ms, () => (thing.rotation = 0));
        this.fly(thing, nose - end.x, BABY - 84 - end.y - floor * STEP, 120 - floor * 14, ms, () =>
          this.sound('common/bead'),
        );
      });
    });
    this.later(1280, () => this.babies.forEach((baby) => this.hop(baby, 12, 2, 200)));
  }
}
