import { animate, Box, Image, stage, to, wait, type Node } from '../../../engine';
import { animalPicture } from '../../play/thinking/animals';

const BUSHES = 5;
const BUSH = { width: 440, height: 260 };
const UP = 104;

/** Five bushes across the screen, and the animals that look out of them. */
export class Hedge extends Box {
  private readonly behind = new Box();
  private readonly bushes = Array.from({ length: BUSHES }, () => new Image());
  private readonly seen = new Map<number, Image>();

  constructor() {
    super();
    for (const bush of this.bushes) bush.set({ skin: 'listen/bush', anchorX: 0.5, anchorY: 1 });
    this.add(this.behind, ...this.bushes);
    this.mouseEnabled = false;
  }

  lay(): void {
    const pitch = stage.width / BUSHES;
    const scale = (pitch / BUSH.width) * 1.14;
    this.bushes.forEach((bush, i) => bush.set({ x: (i + 0.5) * pitch, scaleX: i % 2 ? -scale : scale, scaleY: 0.9 }));
  }

  /**
   * Lets an animal look out of the bushes. `share` is its position from left to right. An animal that is already
   * visible jumps.
   */
  peep(id: number, share: number): void {
    let animal = this.seen.get(id);
    if (!animal) {
      animal = new Image();
      animal.set({ name: `peep${id}`, skin: animalPicture(id), anchorX: 0.5, anchorY: 1 });
      animal.set({ x: stage.width * (0.08 + 0.84 * share), y: 60 });
      this.seen.set(id, animal);
      this.behind.add(animal);
    }
    const node: Node = animal;
    animate(
      node,
      to(node, { y: -BUSH.height * 0.9 + UP - 40 }, 200, 'sineOut'),
      to(node, { y: -BUSH.height * 0.9 + UP }, 200, 'sineOut'),
    );
  }

  hide(): void {
    for (const animal of this.seen.values()) {
      const node: Node = animal;
      animate(node, to(node, { y: 60 }, 180, 'cubicIn'), wait(1));
    }
    this.seen.clear();
    const gone = [...this.behind.children];
    animate(this, wait(200)).ended.then(
      () => gone.forEach((one) => one.destroy()),
      () => {},
    );
  }
}
