import { nth, wait, animate, call, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';
import { doneOf } from '../../ui';

const TREE = { x: 60, y: -78 };
const COMB = { x: TREE.x, y: 6, wide: 168, high: 74 };
const CELLS = 12;
const BUSH = { x: -440, y: 196 };
/** Position of the bear, who waits behind a bush for some honey. */
const BEAR = { x: -440, y: 40 };
const POT = { x: 470, y: 150 };
/** Milliseconds in which a bee flies to the flower, and then to the honeycomb. */
const WAY = 380;

/** Flowers open, and bees carry their honey home. A bear waits with a spoon. */
export class HoneyStory extends Story {
  private bees: Image[] = [];
  private cells: { x: number; y: number }[] = [];
  private flowers: { x: number; y: number }[] = [];
  private bear!: Image;
  private filled = 0;

  protected start(): void {
    this.filled = 0;
    this.bear = this.place('game3002/bear', BEAR.x, BEAR.y);
    this.place('game3002/tree', TREE.x, TREE.y);
    this.cells = Array.from({ length: CELLS }, (_, i) => {
      const row = Math.floor(i / 3);
      return {
        x: COMB.x + ((i % 3) - 1) * COMB.wide + (row % 2 ? 20 : -20),
        y: COMB.y + (row - 1.5) * COMB.high,
      };
    });
    for (const { x, y } of this.cells) this.place('game3002/cell', x, y);
    this.place('game3002/bush', BUSH.x, BUSH.y);
    this.place('game3002/pot', POT.x, POT.y);
    this.flowers = Array.from({ length: CELLS }, (_, i) => ({ x: -500 + i * 92, y: 214 + ((i * 5) % 3) * 14 }));
    for (const { x, y } of this.flowers) this.place('game3002/bud', x, y + 14);
    // Each flower appears together with its honey.
    this.keep(
      this.cells.flatMap((cell, i) => [
        this.place(nth('game3002/flower', (i % 4) + 1), this.flowers[i]!.x, this.flowers[i]!.y),
        this.place('game3002/honey', cell.x, cell.y),
      ]),
    );
    this.bees = [-1, 0, 1].map((i) => this.place('game3002/bee', COMB.x + 250 + i * 96, -176 + Math.abs(i) * 30));
    this.hero = this.bees[1];
    this.cast = [this.bear];
  }

  /** A flower opens, and the bees carry its honey to the next cell. */
  goOn(p: number): void {
    const at = Math.min(CELLS - 1, this.filled);
    this.filled = doneOf(CELLS, p);
    const [flower, cell] = [this.flowers[at]!, this.cells[at]!];
    this.sound('game3002/buzz');
    this.bees.forEach((bee, i) => {
      const { x, y } = bee;
      this.fly(bee, flower.x + (i - 1) * 70, flower.y - 90, 20, WAY, () =>
        this.fly(bee, cell.x + (i - 1) * 60, cell.y - 50, 40, WAY, () => this.fly(bee, x, y, 40, 320)),
      );
    });
    this.show(p, (part, i) => {
      const isHoney = i % 2 === 1;
      part.visible = !isHoney;
      if (!isHoney) return this.bloom(part, WAY * 0.7);
      this.later(2 * WAY, () => {
        part.visible = true;
        this.bloom(part, 0);
      });
    });
    this.later(WAY, () => {
      const drop = this.place('game3002/drop', flower.x, flower.y - 50);
      this.fly(drop, cell.x, cell.y, 40, WAY, () => drop.destroy());
    });
    // The bear has noticed it.
    this.later(2 * WAY, () => this.hop(this.bear, 22, 1, 260));
  }

  private bloom(part: Image, after: number): void {
    part.scale = 0.01;
    animate(
      part,
      wait(after),
      call(() => this.grow(part, 1, 260)),
    );
  }

  /** The bear hides until only his ears are visible, then looks around the tree, and then takes the pot. */
  mishap(k: number): void {
    const { bear } = this;
    if (k === 1) bear.set({ skin: 'game3002/head-oops', y: BEAR.y - 50 });
    if (k === 1) this.slide(bear, { y: BUSH.y - 34 }, 400);
    else if (k === 2) this.slide(bear, { x: -300, y: -20, rotation: -14 }, 500, () => this.hop(bear, 20));
    else {
      this.add(bear);
      this.slide(bear, { rotation: 0 }, 300);
      this.fly(bear, POT.x - 6, POT.y - 44, 200, 700, () => {
        this.add(this.place('game3002/pot', POT.x, POT.y + 30));
        for (const side of [-1, 1]) this.place('game3002/paw', POT.x + side * 66, POT.y + 34);
        this.sound('comic/giggle');
      });
    }
    this.sound('comic/pop');
  }

  /** The bear gets the honey of one cell and falls asleep. */
  won(): void {
    const { bear } = this;
    const last = this.cells[9]!;
    this.show(1);
    this.add(bear.set({ skin: 'game3002/bear-glad' }));
    const spoon = this.place('game3002/spoon', bear.x + 90, bear.y);
    this.slide(bear, { rotation: 0 }, 200);
    this.fly(bear, last.x - 150, 120, 120, 500);
    this.fly(spoon, last.x - 40, 110, 120, 500, () => {
      this.sound('comic/pop');
      const empty = this.place('game3002/cell', last.x, last.y);
      this.insert(empty, this.children.indexOf(bear));
      this.shake(spoon, 8);
    });
    this.later(900, () => {
      this.slide(bear, { rotation: -24, y: 150 }, 300);
      const zzz = this.place('game3002/sleep', bear.x - 10, -70, { scale: 0.4 });
      this.grow(zzz, 1, 400);
      this.sound('comic/yawn');
    });
  }
}
