import { Box, Drawing, Image, pool } from '../../engine';
import type { Picture } from '../../art/addresses';
import { tokens } from '../../art/tokens';
import { $_GET } from '../kit/records';
import { isSet, LINES, places } from './beads';

const { bead, pitch, margin, upperTop, lowerTop, beamY, beam, dotRadius } = tokens.abacus.small;
const [beadWidth, beadHeight] = bead;
const ROD = 5;
const dot = { fill: tokens.abacus.dot, line: tokens.color.white, lineWidth: 2 };
/** Upper and lower edge of the area inside the plate's frame. */
const FIELD = { top: 14, bottom: 181 };

/** Shows a number as a small abacus on a plate. It takes no input itself, but can be used as a button. */
export class AbacusPicture extends Box {
  readonly bg = new Image();
  /** Colour of the beam. Takes effect with the next number. */
  line: string = tokens.color.woodEdge;

  /** Whether the first lower bead of the units is red. Takes effect with the next number. */
  redUnit = false;

  private readonly rods = new Drawing();
  private readonly beads = new Box();
  private readonly beam = new Drawing();
  private beadSkin: Picture = 'common/bead-small-gold';
  private shown?: number | string;

  constructor(value?: number | string) {
    super();
    this.bg.skin = 'common/plate-abacus';
    this.bg.add(this.rods, this.beads, this.beam);
    this.beam.x = margin;
    this.beam.y = beamY;
    this.add(this.bg);
    if (value) this.value = value;
  }

  /** The number on the beads. If the page's address contains `n`, all pictures show that number instead. */
  get value(): number | string | undefined {
    return this.shown;
  }
  set value(value: number | string) {
    this.clear();
    this.shown = value;
    const { digits, decimals } = places($_GET.n || String(value));
    this.bg.width = digits.length * pitch - (pitch - beadWidth) + 2 * margin;
    [...digits].forEach((digit, column) => {
      const x = margin + column * pitch;
      this.rods.line(x + beadWidth / 2, FIELD.top, x + beadWidth / 2, FIELD.bottom, tokens.color.woodLight, ROD);
      const isUnit = this.redUnit && column === digits.length - decimals - 1;
      for (const line of LINES)
        if (isSet(Number(digit), line))
          this.addBead(x, line, isUnit && line === 1 ? 'common/bead-small-red' : undefined);
    });
    this.beam.line(0, 0, digits.length * pitch - (pitch - beadWidth), 0, this.line, beam);
    for (let rod = digits.length - decimals; rod > 0; rod -= 3) {
      this.beam.circle((rod - 1) * pitch + beadWidth / 2, 0, dotRadius, dot);
    }
  }

  clear(): void {
    for (const one of [...this.beads.children]) pool.give('bead', one);
    this.rods.clear();
    this.beam.clear();
  }

  setBgSkin(skin: Picture | ''): void {
    this.bg.skin = skin;
  }

  /** Sets the picture of the beads, including those that are already visible. */
  setBeadSkin(skin: Picture): void {
    this.beadSkin = skin;
    for (const one of this.beads.children) (one as Image).skin = skin;
  }

  /** Sets the colour of the beam. Takes effect with the next number. */
  setLineColor(color: string): void {
    this.line = color;
  }

  override destroy(): void {
    if (!this.destroyed) this.clear();
    super.destroy();
  }

  private addBead(x: number, line: number, skin = this.beadSkin): void {
    const one = pool.take('bead', () => new Image());
    one.skin = skin;
    one.x = x;
    one.y = line === 0 ? upperTop : lowerTop + (line - 1) * beadHeight;
    this.beads.add(one);
  }
}
