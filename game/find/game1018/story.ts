import { Box, type Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';
import { doneOf } from '../../ui';

const helpers = ['rabbit', 'pig', 'ewe', 'dog', 'cat', 'mouse'] as const;
const GROUND = 262;
const X = 330;
const DEEP = 352;
/** How far the friends pull out the carrot together, and its position after the last pull. */
const PULLED = 240;
const OUT = -90;
/** The heap of earth beside the carrot. Each answer adds a lump. */
const HEAP = { x: 574, y: 226, pitch: 62, row: 34, rows: [3, 3, 2, 2, 1, 1] } as const;

/** The friends try to pull out a huge carrot, and more and more of them help. An animal below pulls the other way. */
export class CarrotStory extends Story {
  override readonly needs = tall;
  private root!: Box;
  private friends: Image[] = [];
  private hamster!: Image;
  private clods: Image[] = [];

  protected start(): void {
    const { x, y, pitch, row, rows } = HEAP;
    this.clods = rows.flatMap((count, high) =>
      Array.from({ length: count }, (_, i) =>
        this.place(
          'game1018/clod',
          x + (i - (count - 1) / 2 + (high % 2 && count > 1 ? 0.3 : 0)) * pitch,
          y - high * row,
          { visible: false },
        ),
      ),
    );
    this.root = new Box();
    this.add(this.root.set({ x: X, y: DEEP }));
    this.hamster = this.place('game1018/hamster', 6, 290);
    this.root.add(this.hamster, this.place('game1018/carrot', 0, 0));
    this.friends = helpers.map((name, i) => {
      const friend = this.place(`game1018/${name}`, X - 210 - i * 124, GROUND, { anchorY: 0.92 });
      return friend;
    });
    this.keep(this.friends.slice(1));
    this.hero = this.friends[0]!;
    this.cast = this.friends;
  }

  goOn(p: number): void {
    this.rise('game1018/heave', p);
    this.show(p, (friend) => {
      const { x } = friend;
      friend.x = -1000;
      this.slide(friend, { x }, 340);
      this.hop(friend, 40, 2, 170);
    });
    this.later(360, () => {
      for (const friend of this.friends)
        this.slide(friend, { rotation: -20 }, 200, () => this.slide(friend, { rotation: 0 }, 260));
      this.heap(p);
      this.slide(this.root, { y: DEEP - PULLED * p - 26 }, 240, () =>
        this.slide(this.root, { y: DEEP - PULLED * p }, 160),
      );
    });
  }

  private heap(p: number): void {
    for (const clod of this.clods.slice(0, doneOf(this.clods.length, p))) {
      if (clod.visible) continue;
      const { x, y } = clod;
      clod.set({ x: X + 60, y: GROUND, visible: true });
      this.fly(clod, x, y, 150, 420);
    }
  }

  /** All friends fall over backwards, one after another, and get up again. */
  mishap(): void {
    this.sound('game1018/tumble');
    this.shake(this.root, 10);
    this.friends.forEach((friend, i) => {
      this.later(i * 50, () =>
        this.slide(friend, { rotation: -80 }, 150, () =>
          this.later(170, () => this.slide(friend, { rotation: 0 }, 240)),
        ),
      );
    });
  }

  /** The carrot comes out, with a hamster at its other end. */
  won(): void {
    this.sound('game1018/cork');
    this.slide(this.root, { y: OUT }, 260);
    this.friends.forEach((friend, i) => {
      friend.visible = true;
      this.later(60 + i * 40, () => this.slide(friend, { rotation: -84 }, 170));
      this.later(820, () => this.slide(friend, { rotation: 0 }, 200));
    });
    this.later(300, () => {
      this.sound('comic/giggle');
      // The hamster keeps pulling.
      const tug = (times: number): void =>
        this.slide(this.root, { y: OUT + 64 }, 150, () =>
          this.slide(this.root, { y: OUT }, 190, () => times > 1 && tug(times - 1)),
        );
      tug(2);
    });
    this.later(1050, () => {
      for (const friend of this.friends) this.hop(friend, 50, 2, 260);
    });
  }
}
