import { Box, Image } from '../../../engine';
import { popIn, Text } from '../../ui';

const PITCH = 46;
const HEIGHT = 24;
/** More are counted. */
const BEADS = 3;

/** Above the own figure: strikes that wait for a monster. */
export class Charge extends Box {
  private readonly beads = Array.from({ length: BEADS }, (_, i) =>
    new Image().set({
      skin: 'common/bead-small-gold',
      anchorX: 0.5,
      anchorY: 0.5,
      x: (i + 0.5) * PITCH,
      y: HEIGHT / 2,
    }),
  );
  private readonly label = new Text();
  #count = 0;

  constructor() {
    super();
    const { label } = this;
    label.set({ font: 'tvhand', size: 44, color: '#FFFFFF', x: PITCH + 4, y: -18, width: 2 * PITCH, height: 60 });
    label.valign = 'middle';
    this.add(...this.beads, label);
    this.set({ name: 'charge', height: HEIGHT, anchorX: 0.5, mouseEnabled: false });
    this.count = 0;
  }

  get count(): number {
    return this.#count;
  }
  set count(count: number) {
    const before = this.#count;
    this.#count = Math.max(0, count);
    const isMany = this.#count > BEADS;
    const shown = isMany ? 1 : this.#count;
    this.beads.forEach((bead, i) => (bead.visible = i < shown));
    this.label.visible = isMany;
    this.label.words = `×${this.#count}`;
    this.width = (isMany ? BEADS : shown) * PITCH;
    if (this.#count > before) popIn(this.beads[shown - 1]!);
  }
}
