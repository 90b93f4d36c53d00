import { Box, type Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';

const SEAL = { x: 400, y: 120 };
const NOSE = { x: SEAL.x - 86, y: SEAL.y - 108 };
const CRAB = { x: -40, y: 190 };
const BABY = { x: -400, y: 180 };
const STEP = 54;

/** A seal balances one thing after the other on its nose. Then it has to sneeze. */
export class SealStory extends Story {
  override readonly needs = tall;
  private tower!: Box;
  private things: Image[] = [];
  private crab!: Image;
  private baby!: Image;

  protected start(): void {
    this.baby = this.place('game1007/baby', BABY.x, BABY.y);
    this.hero = this.place('game1007/seal', SEAL.x, SEAL.y);
    this.place('game1007/rock', SEAL.x + 10, 256);
    this.crab = this.place('game1007/crab', CRAB.x, CRAB.y);
    this.tower = new Box();
    this.add(this.tower.set({ ...NOSE }));
    this.things = Array.from({ length: 6 }, (_, i) => this.place(`game1007/thing-${(i + 1) as 1}`, 0, -24 - i * STEP));
    this.tower.add(...this.things);
    this.keep(this.things);
  }

  /** The crab throws, the seal catches: something for the tower, or a fish for itself. */
  goOn(p: number): void {
    this.rise('game1007/catch', p);
    this.hop(this.crab, 60, 1, 260);
    const coming = this.show(p, (thing, i) => {
      const { x, y } = thing;
      thing.set({ x: CRAB.x - NOSE.x, y: CRAB.y - NOSE.y - 90, rotation: -200 });
      this.slide(thing, { rotation: 0 }, 520);
      this.fly(thing, x, y, 90 + i * 6, 520, () => this.hop(this.tower, 16, 1, 160));
    });
    if (!coming) {
      const fish = this.place('game1007/fish', CRAB.x, CRAB.y - 90, { rotation: -120 });
      this.slide(fish, { rotation: 30 }, 480);
      this.fly(fish, NOSE.x - 30, NOSE.y + 70, 190, 480, () => {
        this.sound('comic/pop');
        fish.destroy();
      });
    }
    this.later(coming ? 480 : 0, () => this.hop(this.hero!, 20, 1, 240));
  }

  /** The tower leans, and the crab can't look. */
  mishap(): void {
    const { tower, crab } = this;
    this.sound('game1007/wobble');
    this.slide(tower, { rotation: 16 }, 240, () =>
      this.slide(tower, { rotation: -12 }, 280, () => this.slide(tower, { rotation: 0 }, 260)),
    );
    this.slide(this.hero!, { rotation: 6 }, 240, () =>
      this.slide(this.hero!, { rotation: -4 }, 280, () => this.slide(this.hero!, { rotation: 0 }, 260)),
    );
    this.slide(crab, { y: CRAB.y + 90 }, 200);
    this.later(660, () => this.slide(crab, { y: CRAB.y }, 200));
  }

  won(): void {
    this.sound('comic/sneeze');
    this.slide(this.hero!, { rotation: 10 }, 480, () => this.slide(this.hero!, { rotation: -6 }, 90));
    this.later(600, () => {
      this.things.forEach((thing, i) => {
        thing.visible = true;
        const [x, y] = [BABY.x + 46 - NOSE.x, BABY.y - 84 - NOSE.y - i * STEP];
        this.slide(thing, { rotation: -360 }, 560 + i * 40, () => (thing.rotation = 0));
        this.fly(thing, x, y, 120 - i * 14, 560 + i * 40, () => this.sound('common/bead'));
      });
    });
    this.later(1280, () => this.hop(this.baby, 12, 2, 200));
  }
}
