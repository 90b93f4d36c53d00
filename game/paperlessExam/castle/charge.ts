import { Box, Image } from '../../../engine';
import { mostWaiting } from '../../../protocol/contest/castle';
import { popIn } from '../../ui';

const PITCH = 46;
const HEIGHT = 24;

/** Above the own figure: strikes that wait until a monster comes near. */
export class Charge extends Box {
  private readonly beads = Array.from({ length: mostWaiting }, (_, i) =>
    new Image().set({
      skin: 'common/bead-small-gold',
      anchorX: 0.5,
      anchorY: 0.5,
      x: (i + 0.5) * PITCH,
      y: HEIGHT / 2,
    }),
  );
  #count = 0;

  constructor() {
    super();
    this.add(...this.beads);
    this.set({ name: 'charge', height: HEIGHT, anchorX: 0.5, mouseEnabled: false });
    this.count = 0;
  }

  get count(): number {
    return this.#count;
  }
  set count(count: number) {
    const before = this.#count;
    this.#count = Math.max(0, Math.min(mostWaiting, count));
    this.beads.forEach((bead, i) => (bead.visible = i < this.#count));
    this.width = this.#count * PITCH;
    if (this.#count > before) popIn(this.beads[this.#count - 1]!);
  }
}
