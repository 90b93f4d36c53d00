import { Box, Drawing, stage } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { Text } from '../../ui';
import { HIGH, NOTE, ROW, NumberStepper } from './box';
import type { Block } from './controls';
import { ChoiceTiles, type Part } from './tiles';

const { color } = tokens;
const LINE = 12 + HIGH.caption + ROW + NOTE;
/** Steppers per row. High screens have room for a second row and for larger steppers. */
const MOST = 3;
const isHigh = () => stage.width < 1.5 * stage.height;
const POINTER = 20;
const SIDE = 20;

/** Buttons of which one is selected. Its settings are below, on a sheet that points at the button. */
export class Tabs implements Part {
  readonly node = new Box();
  private readonly tiles: ChoiceTiles;
  private readonly sheet = new Drawing();
  private readonly words = new Text();
  private readonly boxes: readonly NumberStepper[];

  constructor(
    private readonly block: Extract<Block, { tabs: unknown }>,
    changed: () => void,
  ) {
    this.tiles = new ChoiceTiles(block.tabs, changed);
    this.boxes = block.steppers.map((stepper) => new NumberStepper(stepper, HIGH.width, changed, true));
    this.words.set({ size: 40, align: 'center', valign: 'middle', color: color.inkSoft, mouseEnabled: false });
    this.node.add(this.sheet, this.words, this.tiles.node, ...this.boxes.map(({ node }) => node));
  }

  update(): void {
    this.tiles.update();
    for (const box of this.boxes) box.update();
  }

  layout(width: number): number {
    const { sheet, words, boxes, block } = this;
    const top = this.tiles.layout(width) + POINTER;
    const height = isHigh() ? 2 * LINE : LINE;
    const { items, isOn } = block.tabs;
    const x = (width * (items.findIndex(({ name }) => isOn(name)) + 0.5)) / items.length;
    sheet.clear().rect(0, top, width, height, { fill: color.paperDeep, radius: 40 });
    if (x > 0) sheet.poly([x - 26, top + 1, x, top - POINTER + 2, x + 26, top + 1], { fill: color.paperDeep });
    const shown = boxes.filter(({ node }) => node.visible);
    words.set({ words: block.words(), x: 40, y: top, width: width - 80, height, visible: !shown.length });
    const columns = isHigh() && shown.length > MOST ? Math.ceil(shown.length / 2) : shown.length;
    // The last row is full, because the steppers with further buttons are there.
    const rows = [shown.slice(0, shown.length - columns), shown.slice(shown.length - columns)].filter(
      (row) => row.length,
    );
    // Notes below the first row need space of their own. Below the last row there is enough.
    const highOf = (row: typeof shown) => {
      const below = row.some(({ stepper }) => stepper.jumps) ? HIGH.jump : row === rows.at(-1) ? 0 : NOTE;
      return HIGH.caption + ROW + below;
    };
    const high = rows.reduce((sum, row) => sum + highOf(row), 0);
    // Many steppers are drawn smaller, and a few stay close together.
    const cell = Math.min(460, (width - 2 * SIDE) / columns);
    const scale = Math.min(isHigh() ? 1.2 : 1, (cell - 12) / HIGH.width, (height - 16) / high);
    const free = (height - high * scale) / rows.length;
    let y = top + free / 2;
    for (const row of rows) {
      const x = (width - row.length * cell + cell - HIGH.width * scale) / 2;
      row.forEach(({ node }, i) => node.set({ scale, x: x + i * cell, y: y + HIGH.caption * scale - 2 }));
      y += highOf(row) * scale + free;
    }
    return top + height;
  }
}
