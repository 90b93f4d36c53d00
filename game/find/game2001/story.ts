import { Box, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const FLOOR = 80;
const GROUND = 226;
/** Above so many storeys the tower sinks out of sight below. */
const SEEN = 3;

/** A crane sets storey on storey, and somebody moves into each. The roof doesn't fit. */
export class TowerStory extends Story {
  private tower!: Box;
  private floors: Image[] = [];
  private hook!: Image;
  private built = 0;

  protected start(): void {
    this.built = 0;
    this.tower = new Box();
    this.add(this.tower);
    this.place('game2001/mast', 430, 60);
    this.place('game2001/crane', 150, -190);
    this.hook = this.place('game2001/hook', -20, -190, { anchorY: 0, height: 60 });
    this.floors = Array.from({ length: 12 }, (_, i) =>
      this.place(`game2001/floor-${i + 1}` as 'game2001/floor-1', 0, GROUND - FLOOR * (i + 0.5)),
    );
    this.tower.add(...this.floors);
    this.keep(this.floors);
    this.hero = this.hook;
  }

  goOn(p: number): void {
    this.slide(this.hook, { height: 200 }, 350, () => this.slide(this.hook, { height: 60 }, 350));
    this.built += this.show(p, (floor) => {
      const { y } = floor;
      floor.y = -260 - this.tower.y;
      this.slide(floor, { y }, 420, () => this.sound('common/wrong-1'));
    });
    this.later(520, () => this.slide(this.tower, { y: Math.max(0, this.built - SEEN) * FLOOR }, 350));
  }

  /** The storey hangs askew, sways and sets down straight. */
  mishap(): void {
    const top = this.floors[Math.max(0, this.built - 1)]!;
    this.sound('comic/oops');
    this.slide(this.hook, { rotation: 12 }, 200, () => this.slide(this.hook, { rotation: 0 }, 400));
    if (!this.built) return;
    const { y } = top;
    this.slide(top, { y: y - 50, rotation: 11 }, 240, () =>
      this.slide(top, { rotation: -8 }, 260, () => this.slide(top, { y, rotation: 0 }, 240)),
    );
  }

  won(): void {
    this.slide(this.tower, { y: (12 - SEEN) * FLOOR }, 200);
    const top = GROUND - SEEN * FLOOR;
    const giraffe = this.place('game2001/giraffe', 0, top + 60);
    this.insert(giraffe, 0);
    this.slide(giraffe, { y: top - 70 }, 450);
    const roof = this.place('game2001/roof', 0, -420, { scale: 0.6 });
    this.later(300, () =>
      this.slide(roof, { y: top - 190 }, 500, () => {
        this.sound('comic/boing');
        this.hop(giraffe, 20, 2);
        this.hop(roof, 20, 2);
      }),
    );
  }
}
