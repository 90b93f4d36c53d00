import { Box, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const NOSE = { x: 56, y: 26 };
const STEP = 52;

/** A seal balances one thing after the other on its nose. Then it has to sneeze. */
export class SealStory extends Story {
  private tower!: Box;
  private things: Image[] = [];
  private crab!: Image;
  private baby!: Image;

  protected start(): void {
    this.baby = this.place('game1007/baby', 420, 190);
    this.hero = this.place('game1007/seal', 0, 130);
    this.place('game1007/rock', -30, 236);
    this.crab = this.place('game1007/crab', -380, 210);
    this.tower = new Box();
    this.add(this.tower.set({ ...NOSE }));
    this.things = Array.from({ length: 6 }, (_, i) => this.place(`game1007/thing-${(i + 1) as 1}`, 0, -24 - i * STEP));
    this.tower.add(...this.things);
    this.keep(this.things);
  }

  goOn(p: number): void {
    this.hop(this.hero!, 26);
    const coming = this.show(p, (thing, i) => {
      const { x, y } = thing;
      thing.set({ x: 420, y: 160 });
      this.sound('comic/boing');
      this.fly(thing, x, y, 190, 520 + i * 10);
    });
    if (!coming) this.sound('common/flip');
  }

  /** The tower leans, and the crab can't look. */
  mishap(): void {
    this.sound('comic/drum-roll');
    this.slide(this.tower, { rotation: 15 }, 260, () =>
      this.slide(this.tower, { rotation: -9 }, 300, () => this.slide(this.tower, { rotation: 0 }, 260)),
    );
    this.hop(this.crab, 50, 2, 250);
  }

  won(): void {
    this.sound('comic/sneeze');
    this.later(500, () => {
      this.shake(this.hero!, 22);
      this.things.forEach((thing, i) => {
        thing.visible = true;
        this.fly(
          thing,
          this.baby.x - NOSE.x - 20,
          this.baby.y - NOSE.y - 70 - i * STEP * 0.8,
          330 - i * 20,
          750 + i * 30,
        );
      });
    });
    this.later(1300, () => this.hop(this.baby, 10, 2, 200));
  }
}
