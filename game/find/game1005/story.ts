import { Box, type Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';

const PULL = 120;
/** Height of a piece of the trunk, which overlaps the next one a little. */
const PIECE = 658;
const HERO = 40;
const friends = ['snail', 'parrot', 'sloth'] as const;

/** A monkey climbs a very high palm tree. Its crown appears after the last question. */
export class ClimbStory extends Story {
  override readonly needs = tall;
  private tree!: Box;
  private n = 1;
  private nut!: Image;

  protected start(n: number): void {
    this.n = n;
    this.tree = new Box();
    this.add(this.tree);
    const top = -(n * PULL) - 60;
    for (let y = top; y < 560; y += PIECE) this.tree.add(this.place('game1005/trunk', 0, y, { anchorY: 0 }));
    const folk: Image[] = [];
    for (let i = 1; i < n - 1; i += 2) {
      const side = i % 4 === 1 ? 1 : -1;
      const y = HERO - i * PULL - 100;
      const branch = this.place('game1005/branch', side * 86, y - 20, { anchorX: 0, scaleX: side });
      const friend = this.place(`game1005/${friends[Math.floor(i / 2) % 3]!}`, side * 226, y - 74);
      this.tree.add(branch, friend);
      folk.push(friend);
    }
    this.folk = folk;
    this.tree.add(this.place('game1005/crown', 0, top - 66));
    this.nut = this.place('game1005/nut', 236, top + 130);
    this.tree.add(this.nut);
    const monkey = this.place('game1005/monkey', 30, HERO);
    this.hero = monkey;
    this.cast = [monkey];
  }

  goOn(p: number): void {
    const hero = this.hero!;
    const y = Math.round(p * this.n) * PULL;
    this.rise('game1005/pull', p);
    this.slide(hero, { rotation: -11 }, 180, () => this.slide(hero, { rotation: 11 }, 380));
    this.slide(this.tree, { y: (this.tree.y + y) / 2 }, 330, () => this.slide(this.tree, { y }, 330));
    this.later(700, () => {
      this.slide(hero, { rotation: 0 }, 120);
      // Animals on the trunk jump when the monkey passes.
      for (const friend of this.folk) if (Math.abs(friend.y + y - HERO) < PULL) this.hop(friend, 34, 1, 200);
    });
  }

  /** The monkey slips and hangs by its tail for a moment. */
  mishap(): void {
    const hero = this.hero!;
    this.sound('comic/oops');
    this.slide(hero, { y: HERO + 70, rotation: 170 }, 280, () =>
      this.slide(hero, { rotation: 200 }, 200, () =>
        this.slide(hero, { rotation: 165 }, 180, () => this.slide(hero, { y: HERO, rotation: 0 }, 220)),
      ),
    );
  }

  /** A mouse lives in the coconut. */
  won(): void {
    const { nut, tree } = this;
    this.slide(tree, { y: this.n * PULL }, 200);
    this.later(300, () => {
      this.sound('game1005/knock');
      this.shake(nut, 12);
    });
    this.later(720, () => {
      nut.skin = 'game1005/coconut';
      const { x } = nut;
      const y = nut.y + tree.y;
      const mouse = this.place('game1005/mouse', x, y - 30, { scale: 0.2 });
      this.grow(mouse, 1, 260);
      this.slide(mouse, { y: y - 96 }, 260);
      const banana = this.place('game1005/banana', x, y - 40, { scale: 0.3 });
      this.grow(banana, 1, 300);
      this.fly(banana, 70, 60, 120, 460, () => {
        this.sound('calls/monkey');
        this.hop(this.hero!, 30, 2);
        this.hop(banana, 30, 2);
      });
    });
  }
}
