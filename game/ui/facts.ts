import { Box, Drawing, Image, type Picture } from '../../engine';
import { tokens } from '../../art/tokens';
import { narrowScale } from './edges';
import { Text } from './text';
import type { Words } from './words';

const { color, type } = tokens;
const GAP = 20;
/** On narrow cards the numbers shrink down to this share of their size, to leave room for the captions. */
const SMALLEST = 0.7;
/** Least and greatest font size of the captions, relative to the numbers. */
const CAPTION = { least: 0.6, most: 0.76 };

/** One line of a result, with a caption and a value. */
export interface Fact {
  name?: string;
  icon: Picture;
  caption: Words;
  value: string | number;
}

const fontOf = (value: Fact['value']) => (/\p{L}/u.test(String(value)) ? 'title' : 'tvhand');

/** The lines of a result, spread over the height of the box. All captions have the same font size. */
export class Facts extends Box {
  private readonly lines: readonly { icon: Image; caption: Text; value: Text }[];

  constructor(
    facts: readonly Fact[],
    private readonly size = 56,
  ) {
    super();
    this.lines = facts.map(({ name = '', icon, caption, value }) => {
      const line = { icon: new Image(), caption: new Text(), value: new Text() };
      line.icon.set({ skin: icon, width: size, height: size });
      line.caption.set({
        words: caption,
        font: 'title',
        size: size * CAPTION.most,
        color: color.inkSoft,
        valign: 'middle',
      });
      line.value.set({ name, words: value, font: fontOf(value), size, valign: 'middle' });
      this.add(line.icon, line.caption, line.value);
      return line;
    });
    this.mouseEnabled = false;
    this.on('resize', this, this.lay);
  }

  private lay(): void {
    if (!this.hasBox) return;
    // Narrow screens scale cards down, so their texts have to be larger.
    const least = type.minimum / narrowScale();
    // Returns the font size that captions should have beside numbers of this size.
    const wanted = (large: number) => Math.min(this.size * CAPTION.most, Math.max(least, large * CAPTION.least));
    let large = this.size;
    while (this.layWith(large) < wanted(large) && large > this.size * SMALLEST) large -= 2;
  }

  /** Places everything, with numbers of this size. Returns the font size of the captions. */
  private layWith(large: number): number {
    const { width, height, lines, size } = this;
    const step = Math.min(size * 2, height / lines.length);
    const top = (height - step * lines.length) / 2;
    lines.forEach(({ icon, caption, value }, i) => {
      const y = top + i * step;
      icon.y = y + (step - size) / 2;
      value.set({ size: large, y, height: step });
      value.x = width - value.textWidth;
      caption.set({ size: size * CAPTION.most, x: size + GAP, y, width: value.x - size - 2 * GAP, height: step });
    });
    const smallest = Math.min(...lines.map(({ caption }) => caption.fontSize));
    for (const { caption } of lines) caption.size = smallest;
    return smallest;
  }
}

const STRIP = { number: 44, caption: 36, icon: 44, gap: 12, side: 36, between: 30, single: 88, double: 75 };

/** Facts side by side on a strip of paper. More than two of them, or long ones, take two rows. */
export class FactStrip extends Box {
  private readonly paper = new Drawing();
  private readonly cells: readonly { icon: Image; caption: Text; value: Text }[];

  constructor(facts: readonly Fact[]) {
    super();
    this.cells = facts.map(({ name = '', icon, caption, value }) => ({
      icon: new Image().set({ skin: icon, width: STRIP.icon, height: STRIP.icon }),
      caption: new Text().set({ words: caption, font: 'title', color: color.inkSoft, valign: 'middle' }),
      value: new Text().set({ name, words: value, font: fontOf(value), size: STRIP.number, valign: 'middle' }),
    }));
    this.add(this.paper, ...this.cells.flatMap(({ icon, caption, value }) => [icon, caption, value]));
    this.set({ name: 'facts', mouseEnabled: false });
  }

  /** Takes the size that the facts need, up to `most` pixels wide. `scale` is the scale at which the strip is shown. */
  lay(most: number, scale: number): void {
    const { cells, paper } = this;
    const size = Math.max(STRIP.caption, type.minimum / scale);
    for (const { caption } of cells) caption.size = size;
    const widths = cells.map(
      ({ caption, value }) => STRIP.icon + 2 * STRIP.gap + Math.ceil(caption.textWidth) + Math.ceil(value.textWidth),
    );
    const widthOf = (columns: readonly number[]) =>
      2 * STRIP.side + columns.reduce((sum, one) => sum + one, 0) + (columns.length - 1) * 2 * STRIP.between;
    let perRow = cells.length > 2 ? Math.ceil(cells.length / 2) : cells.length;
    if (widthOf(widths) > most && cells.length === 2) perRow = 1;
    const columns = Array.from({ length: perRow }, (_, column) =>
      Math.max(...widths.filter((_, i) => i % perRow === column)),
    );
    const rows = Math.ceil(cells.length / perRow);
    const high = rows > 1 ? STRIP.double : STRIP.single;
    const [width, height] = [widthOf(columns), rows * high];
    const radius = Math.min(44, height / 2);
    paper.clear().rect(0, 8, width, height, { fill: color.paperEdge, radius });
    paper.rect(0, 0, width, height, { fill: color.white, radius });
    cells.forEach(({ icon, caption, value }, i) => {
      const column = i % perRow;
      const [x, y] = [
        STRIP.side + columns.slice(0, column).reduce((sum, one) => sum + one + 2 * STRIP.between, 0),
        Math.floor(i / perRow) * high,
      ];
      if (column) paper.rect(x - STRIP.between - 2, y + high / 2 - 22, 4, 44, { fill: color.paperLine, radius: 2 });
      icon.set({ x, y: y + (high - STRIP.icon) / 2 });
      caption.set({ x: x + STRIP.icon + STRIP.gap, y, height: high });
      value.set({ x: x + columns[column]! - value.textWidth, y, height: high });
    });
    this.set({ width, height });
  }
}
