import type { Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';

const GROUND = 280;
const X = 290;
const LEAF_EVERY = 58;
const SKY = -100;
const height = (p: number) => 50 + 310 * p;

/** A cloud waters a seedling. When the flower opens at the end, a bee is asleep in it. */
export class FlowerStory extends Story {
  override readonly needs = tall;
  private stem!: Image;
  private bud!: Image;
  private gardener!: Image;
  private leaves: Image[] = [];

  protected start(): void {
    this.place('game1006/post', X + 170, GROUND, { anchorY: 1 });
    this.stem = this.place('game1006/stem', X, GROUND, { anchorY: 1, height: height(0) });
    this.leaves = Array.from({ length: 10 }, (_, i) => {
      const isLeft = i % 2 === 1;
      const y = GROUND - LEAF_EVERY * (Math.floor(i / 2) + 0.8) - (isLeft ? 20 : 0);
      const side = isLeft ? -1 : 1;
      return this.place('game1006/leaf', X + side * 6, y, { anchorX: 0, anchorY: 0.8, scaleX: side });
    });
    this.keep(this.leaves);
    this.bud = this.place('game1006/bud', X, GROUND - height(0), { scale: 0.5, anchorY: 0.8 });
    this.gardener = this.place('game1006/gardener', 20, 196);
    const cloud = this.place('game1006/cloud', -360, SKY);
    this.hero = cloud;
    this.cast = [cloud, this.gardener];
  }

  goOn(p: number): void {
    const cloud = this.hero!;
    this.rise('game1006/rain', p);
    this.slide(cloud, { x: X, y: SKY - 90 }, 280, () => this.rain());
    this.later(650, () => this.slide(cloud, { x: -360, y: SKY }, 250));
    this.later(420, () => {
      this.slide(this.stem, { height: height(p) }, 400);
      this.slide(this.bud, { y: GROUND - height(p) }, 400);
      this.grow(this.bud, 0.5 + 0.6 * p, 400);
      this.show(p, (leaf) => {
        const side = leaf.scaleX;
        leaf.set({ scaleX: side * 0.1, scaleY: 0.1 });
        this.grow(leaf, 0.9, 260);
      });
      this.hop(this.gardener, 40, 1, 260);
    });
  }

  private rain(): void {
    for (let i = 0; i < 14; i++) {
      const drop = this.place('game1006/drop', X - 100 + i * 15, SKY - (i % 3) * 30);
      this.slide(drop, { y: GROUND - 20 }, 240 + (i % 4) * 50, () => drop.destroy());
    }
  }

  /** A bug bites into a leaf and gets the hiccups. A drop of water repairs the leaf. */
  mishap(): void {
    const leaf = this.leaves.findLast(({ visible, scaleX }) => visible && scaleX < 0);
    const y = (leaf ?? this.bud).y - 20;
    const bug = this.place('game1006/bug', -60, y + 60);
    this.sound('game1006/munch');
    this.slide(bug, { x: X - 210, y }, 260, () => {
      if (leaf) leaf.skin = 'game1006/bitten';
      this.later(200, () => this.sound('comic/oops'));
      this.hop(bug, 36, 2, 180);
      this.later(380, () => this.slide(bug, { x: -160, y: y + 90 }, 240, () => bug.destroy()));
    });
    if (leaf) this.swap(leaf, 'game1006/leaf', 860);
  }

  won(): void {
    const y = GROUND - height(1) - 10;
    const flower = this.place('game1006/sunflower', X, y, { scale: 0.2 });
    this.bud.visible = false;
    this.grow(flower, 0.9, 450);
    const bee = this.place('game1006/bee', X, y - 36, { rotation: 80, scale: 0.2 });
    this.grow(bee, 0.9, 450);
    const dreams = this.place('game1006/zzz', X + 90, y - 110, { scale: 0.3 });
    this.grow(dreams, 1, 500);
    this.later(760, () => {
      dreams.destroy();
      this.sound('calls/bee');
      this.slide(bee, { rotation: 0 }, 100);
      this.fly(bee, 0, -90, 50, 600);
      this.hop(this.gardener, 50, 2);
    });
  }
}
