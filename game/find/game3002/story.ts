import type { Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const COMB = { x: 150, y: -16, wide: 146, high: 70 };
const BUSH = { x: -350, y: 170 };
/** Whoever mistypes may look at the result for longer. */
const LOOK = 3700;

/** Bees fill a comb, cell by cell, while a bear comes nearer to the honey. */
export class HoneyStory extends Story {
  private bees: Image[] = [];
  private cells: { x: number; y: number }[] = [];
  private bear!: Image;
  private filled = 0;

  protected start(): void {
    this.filled = 0;
    this.place('game3002/tree', -470, 30);
    this.bear = this.place('game3002/bear', BUSH.x, BUSH.y, { visible: false });
    this.place('game3002/bush', BUSH.x, BUSH.y + 14);
    this.place('game3002/comb', COMB.x, COMB.y);
    this.cells = Array.from({ length: 12 }, (_, i) => {
      const row = Math.floor(i / 3);
      return {
        x: COMB.x + ((i % 3) - 1) * COMB.wide + (row % 2 ? 16 : -16),
        y: COMB.y + (row - 1.5) * COMB.high - 4,
      };
    });
    for (const { x, y } of this.cells) this.place('game3002/cell', x, y);
    this.keep(this.cells.map(({ x, y }) => this.place('game3002/honey', x, y)));
    this.place('game3002/pot', COMB.x - 40, 216);
    this.bees = [-1, 0, 1].map((i) => this.place('game3002/bee', COMB.x + 120 + i * 110, -186 + Math.abs(i) * 26));
    this.hero = this.bees[1];
  }

  /** They fetch a drop from the flowers, and bring it to the next cell. */
  goOn(p: number): void {
    const next = this.cells[Math.min(11, this.filled)]!;
    this.filled = Math.floor(12 * p + 1e-6);
    this.sound('game3002/buzz');
    this.bees.forEach((bee, i) => {
      const { x, y } = bee;
      const drop = this.place('game3002/drop', x, y + 40, { visible: i === 0 });
      this.fly(drop, next.x, next.y, 30, 420, () => drop.destroy());
      this.fly(bee, next.x + i * 30, next.y - 40, 40, 420, () => this.fly(bee, x, y, 60, 420));
    });
    this.later(420, () => this.show(p));
  }

  /** First two ears, then his face, and then he has the pot. */
  mishap(k: number): number {
    const { bear } = this;
    bear.visible = true;
    if (k === 1) this.slide(bear, { y: BUSH.y - 26 }, 500);
    else if (k === 2) this.slide(bear, { x: BUSH.x + 20, y: BUSH.y - 100 }, 500, () => this.hop(bear, 20));
    else {
      this.add(bear);
      this.fly(bear, COMB.x - 40, 120, 140, 700, () => {
        for (const side of [-1, 1]) this.place('game3002/paw', COMB.x - 40 + side * 66, 206);
        this.sound('comic/giggle');
      });
    }
    this.sound('comic/pop');
    return LOOK;
  }

  /** He has brought a spoon, gets one cell, and falls asleep. */
  won(): void {
    const { bear } = this;
    const last = this.cells[9]!;
    this.add(bear);
    bear.visible = true;
    const spoon = this.place('game3002/spoon', BUSH.x + 60, BUSH.y - 60);
    this.fly(bear, last.x - 170, 130, 120, 500);
    this.fly(spoon, last.x - 60, 90, 120, 500, () => {
      this.sound('comic/pop');
      this.place('game3002/cell', last.x, last.y);
      this.shake(spoon, 8);
    });
    this.later(900, () => {
      this.slide(bear, { rotation: -24, y: 160 }, 300);
      const zzz = this.place('game3002/sleep', bear.x + 130, 20, { scale: 0.4 });
      this.grow(zzz, 1, 400);
      this.sound('comic/yawn');
    });
  }
}
