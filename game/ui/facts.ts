import { Box, Image, type Picture } from '../../engine';
import { tokens } from '../../art/tokens';
import { narrowScale } from './edges';
import { Text } from './text';
import type { Words } from './words';

const { color, type } = tokens;
const GAP = 20;
/** On narrow cards the numbers leave room to the captions, down to this share of their size. */
const SMALLEST = 0.7;
/** How large captions are beside them. */
const CAPTION = { least: 0.6, most: 0.76 };

/** A line of a result: what it is, and how much. */
export interface Fact {
  name?: string;
  icon: Picture;
  caption: Words;
  value: string | number;
}

/** Lines of a result, as far apart as the box is high. All captions have one size. */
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
      const font = /\p{L}/u.test(String(value)) ? 'title' : 'tvhand';
      line.value.set({ name, words: value, font, size, valign: 'middle' });
      this.add(line.icon, line.caption, line.value);
      return line;
    });
    this.mouseEnabled = false;
    this.on('resize', this, this.lay);
  }

  private lay(): void {
    if (!this.hasBox) return;
    // Narrow screens show cards smaller.
    const least = type.minimum / narrowScale();
    // Captions that have room enough gain nothing.
    const wanted = (large: number) => Math.min(this.size * CAPTION.most, Math.max(least, large * CAPTION.least));
    let large = this.size;
    while (this.layWith(large) < wanted(large) && large > this.size * SMALLEST) large -= 2;
  }

  /** With numbers of this size; gives the size of the captions. */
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
