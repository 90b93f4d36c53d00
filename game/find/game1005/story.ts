import { Box, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const PULL = 120;
const PIECE = 660;

/** A monkey climbs a palm that never seems to end; the crown waits behind the last question. */
export class ClimbStory extends Story {
  private tree!: Box;
  private n = 1;
  private nut!: Image;

  protected start(n: number): void {
    this.n = n;
    this.tree = new Box();
    this.add(this.tree);
    const top = -(n * PULL) - 150;
    for (let y = 560; y > top; y -= PIECE)
      this.tree.add(this.place('game1005/trunk', 0, Math.max(y - PIECE / 2, top + PIECE / 2)));
    this.tree.add(this.place('game1005/crown', 0, top + 50));
    this.nut = this.place('game1005/coconut', 84, top + 120);
    this.tree.add(this.nut);
    const friends = ['snail', 'parrot', 'cloud'] as const;
    for (let i = 2; i < n; i += 3) {
      const friend = friends[Math.floor(i / 3) % 3]!;
      this.tree.add(this.place(`game1005/${friend}`, i % 2 ? 330 : -330, -i * PULL));
    }
    this.hero = this.place('game1005/monkey', 40, 70);
  }

  goOn(p: number): void {
    const y = Math.round(p * this.n) * PULL;
    const half = (this.tree.y + y) / 2;
    this.sound('common/flip');
    this.slide(this.hero!, { rotation: -9 }, 200, () => this.slide(this.hero!, { rotation: 9 }, 200));
    this.slide(this.tree, { y: half }, 380, () => this.slide(this.tree, { y }, 380));
    this.later(780, () => this.slide(this.hero!, { rotation: 0 }, 100));
  }

  /** Slips a ring and hangs by its tail. */
  mishap(): void {
    const hero = this.hero!;
    this.sound('comic/oops');
    this.slide(hero, { y: 130, rotation: 170 }, 300, () =>
      this.slide(hero, { rotation: 195 }, 220, () => this.slide(hero, { y: 70, rotation: 0 }, 360)),
    );
  }

  won(): void {
    this.slide(this.tree, { y: this.n * PULL }, 300);
    this.later(350, () => {
      this.sound('common/bead');
      this.shake(this.nut, 10);
    });
    this.later(750, () => {
      const { x, y } = this.nut;
      const mouse = this.place('game1005/mouse', x, y + this.tree.y - 10, { scale: 0.2 });
      const banana = this.place('game1005/banana', x, y + this.tree.y);
      this.grow(mouse, 1, 300);
      this.fly(banana, 120, 60, 90, 500, () => this.sound('calls/monkey'));
      this.hop(this.hero!, 30, 2);
    });
  }
}
