import { Box, Drawing, Image } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { popIn, Text } from '../../ui';

const PITCH = 46;
const HEIGHT = 40;
const EDGE = 8;
/** Most beads shown. More strikes are shown as a number. */
const BEADS = 3;

/** Shows how many strikes wait for a monster, beside the name of the child's own figure. */
export class Charge extends Box {
  private readonly beads = Array.from({ length: BEADS }, (_, i) =>
    new Image().set({
      skin: 'common/bead-small-gold',
      anchorX: 0.5,
      anchorY: 0.5,
      x: EDGE + (i + 0.5) * PITCH,
      y: HEIGHT / 2,
    }),
  );
  private readonly ground = new Drawing();
  private readonly label = new Text();
  #count = 0;

  constructor() {
    super();
    const { ground, label } = this;
    label.set({
      font: 'tvhand',
      size: 38,
      color: '#FFFFFF',
      x: EDGE + PITCH + 4,
      y: 0,
      width: 2 * PITCH,
      height: HEIGHT,
    });
    label.valign = 'middle';
    this.add(ground, ...this.beads, label);
    this.set({ name: 'charge', height: HEIGHT, mouseEnabled: false });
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
    const width = (isMany ? BEADS : shown) * PITCH + 2 * EDGE;
    this.ground.clear();
    if (shown) this.ground.rect(0, 0, width, HEIGHT, { fill: tokens.night.ground, radius: HEIGHT / 2 });
    if (this.#count > before) popIn(this.beads[shown - 1]!);
  }
}
