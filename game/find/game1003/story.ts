import type { Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

/** Where the mud sits on the elephant, from its middle. */
const spots = [
  [-60, -40],
  [20, -80],
  [80, -20],
  [-20, 20],
  [60, 50],
  [-90, 30],
  [110, -70],
  [-30, -100],
  [120, 30],
  [10, -20],
  [-70, 80],
  [90, 90],
] as const;

/** An elephant is showered until all its mud is gone. One spot isn't mud at all. */
export class WashStory extends Story {
  private mud: Image[] = [];
  private pig!: Image;

  protected start(): void {
    this.place('game1003/puddle', -400, 196);
    this.pig = this.place('game1003/pig', -560, 120);
    this.hero = this.place('game1003/elephant', 60, 40);
    this.mud = spots.map(([x, y], i) => this.place(`game1003/mud-${((i % 3) + 1) as 1}`, 60 + x, 40 + y));
  }

  goOn(p: number): void {
    const gone = Math.floor(this.mud.length * p + 1e-6);
    this.sound('comic/splash');
    for (let i = 0; i < 14; i++) {
      const drop = this.place('game1003/drop', -130, 60, { scale: 0.7 + (i % 3) * 0.2, visible: false });
      this.later(i * 30, () => {
        drop.visible = true;
        this.fly(drop, -60 + i * 22, -40 + (i % 4) * 30, 210, 420, () => drop.destroy());
      });
    }
    this.later(420, () => {
      this.mud.slice(0, gone).forEach((spot, i) => {
        if (spot.alpha === 1) this.slide(spot, { y: spot.y + 90 }, 260 + i * 10, () => (spot.alpha = 0));
      });
    });
  }

  /** The pig jumps into the puddle: one more spot, which drips off again. */
  mishap(): void {
    const { x } = this.pig;
    this.hop(this.pig, 120, 1, 400);
    this.slide(this.pig, { x: -400 }, 400, () => this.slide(this.pig, { x }, 400));
    this.later(380, () => {
      this.sound('comic/splash');
      const spot = this.place('game1003/mud-2', -400, 170);
      this.fly(spot, -40, -70, 160, 260, () => this.slide(spot, { y: 190 }, 240, () => spot.destroy()));
    });
  }

  won(): void {
    for (const spot of this.mud) spot.alpha = 0;
    const last = this.place('game1003/mud-1', 130, -60);
    this.shake(last, 8);
    this.later(400, () => {
      last.skin = 'game1003/butterfly';
      this.fly(last, 380, -170, 120, 900);
      this.sound('calls/elephant');
      this.hop(this.hero!, 40, 2);
    });
  }
}
