/*
 * Shows progress as mud that is washed off an elephant. goOn sprays water and removes the spots
 * that have become due, counted from the front of a fixed list. One more spot is kept outside that
 * list, so washing never touches it, and won turns it into a butterfly. A mishap adds only a
 * passing spot and leaves the count alone.
 */
import { nth } from '../../../engine';
import type { Image } from '../../../engine';
import { Story, wide } from '../../play/numbered/story';
import { doneOf } from '../../ui';

/**
 * The elephant's centre. Mud, ripple and falling spots are all placed relative to it, so they move
 * along if it changes.
 */
const AT = { x: 130, y: 46 };
const TRUNK = { x: -30, y: 130 };
/** Positions of the mud on the elephant, relative to its centre. */
const spots = [
  [-66, -96],
  [30, -120],
  [112, -84],
  [-2, -40],
  [76, -24],
  [140, 0],
  [-56, 20],
  [24, 42],
  [100, 60],
  [140, 120],
  [-112, -40],
  [-20, 104],
] as const;

/** An elephant is showered until it is clean. The last spot turns out to be a butterfly. */
export class WashStory extends Story {
  override readonly needs = wide;
  private mud: Image[] = [];
  /**
   * Number of spots already washed off, which is also the index of the next one.
   */
  private clean = 0;
  private elephant!: Image;
  private pig!: Image;
  private last!: Image;

  protected start(): void {
    this.clean = 0;
    this.place('game1003/puddle', -450, 206);
    this.pig = this.hero = this.place('game1003/pig', -600, 110);
    this.cast = [this.pig];
    this.elephant = this.place('game1003/elephant', AT.x, AT.y);
    this.mud = spots.map(([x, y], i) =>
      this.place(nth('game1003/mud', (i % 3) + 1), AT.x + x, AT.y + y, { scale: 0.86 }),
    );
    this.last = this.place('game1003/mud-2', AT.x - 8, AT.y - 92, { scale: 0.8 });
    this.place('game1003/ripple', AT.x, AT.y + 186);
  }

  goOn(p: number): void {
    const due = doneOf(this.mud.length, p);
    this.rise('game1003/shower', p);
    this.slide(this.elephant, { rotation: -4 }, 160);
    this.later(640, () => this.slide(this.elephant, { rotation: 0 }, 200));
    for (let i = 0; i < 18; i++) {
      // The drops are created at once but stay hidden until their turn, 24 ms apart.
      const drop = this.place('game1003/drop', TRUNK.x, TRUNK.y, { scale: 0.6 + (i % 4) * 0.2, visible: false });
      this.later(i * 24, () => {
        drop.visible = true;
        // The remainders spread the drops over the elephant without random numbers: x runs 20, 73,
        // 126 and so on, and stays below 280.
        this.fly(drop, 20 + ((i * 53) % 260), -70 + (i % 5) * 24, 170, 360, () => drop.destroy());
      });
    }
    // With 3 spots clean and 5 due, this takes the spots 3 and 4. If nothing new is due, it is
    // empty and only the shower is seen.
    const washed = this.mud.slice(this.clean, due);
    this.clean = due;
    // Starts at 380 ms, just after the first drop has landed at 360 ms.
    washed.forEach((spot, i) =>
      this.later(380 + i * 60, () => {
        // Washed spots are hidden, not destroyed, because the list still holds them and won goes
        // through it again.
        this.slide(spot, { y: AT.y + 190 }, 420, () => (spot.visible = false));
        this.bubble(spot.x, spot.y);
      }),
    );
  }

  private bubble(x: number, y: number): void {
    const bubble = this.place('game1003/bubble', x, y, { scale: 0.4 });
    this.grow(bubble, 0.9, 300);
    this.slide(bubble, { x: x + 50, y: y - 110 }, 480, () => {
      this.sound('comic/pop');
      bubble.destroy();
    });
  }

  /** The pig jumps into the puddle. This adds a spot of mud, which runs off again. */
  mishap(): void {
    // Remembers the pig's place, so that it can jump back there from the puddle.
    const { x, y } = this.pig;
    this.fly(this.pig, -450, y + 26, 150, 340, () => {
      this.sound('comic/splash');
      const spot = this.place('game1003/mud-1', -380, 150);
      this.fly(spot, AT.x - 120, AT.y - 60, 160, 220, () =>
        this.slide(spot, { y: AT.y + 190 }, 260, () => spot.destroy()),
      );
      this.later(260, () => this.fly(this.pig, x, y, 70, 260));
    });
  }

  won(): void {
    // Hides every spot at once, including any that is not washed yet or is still running down.
    for (const spot of this.mud) spot.visible = false;
    const { last } = this;
    this.shake(last, 10);
    this.later(420, () => {
      // Starts small, so that the butterfly seems to unfold from the spot while it flies away.
      last.set({ skin: 'game1003/butterfly', scale: 0.5 });
      this.grow(last, 1, 250);
      this.sound('calls/elephant');
      this.fly(last, 420, -130, 60, 800);
      this.hop(this.elephant, 36, 2, 340);
    });
  }
}
