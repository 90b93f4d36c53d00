import { tokens } from '../art/tokens';
import { glyphsOf, lookOf } from './glyphs';
import type { Align, Valign } from './label';
import { Node, type Axis } from './node';
import { withProps } from './props';
import { Quad } from './quad';
import { cssFont, drawnText, dropPainted, keepPainted, lineHeight, lineWidth } from './text';

class NumberLabelProps {
  text: string | number = '';
  /** One of the style's fonts, or one that was added with `addFont`. */
  font = 'tvhand';
  fontSize: number = tokens.type.size.answer;
  color: string = tokens.color.ink;
  align: Align = 'left';
  valign: Valign = 'middle';
}

/**
 * A short line of text that may change many times per second. Its characters come from a shared bitmap, so nothing has
 * to be drawn anew.
 */
export class NumberLabel extends withProps(Node, NumberLabelProps) {
  readonly #quads: Quad[] = [];

  constructor() {
    super();
    keepPainted(this);
  }

  repaint(): void {
    this.contentChanged();
  }

  get textWidth(): number {
    let width = 0;
    const font = cssFont({ font: lookOf(this.font)?.font ?? this.font, fontSize: 100 });
    for (const sign of drawnText(this.text)) width += lineWidth(sign, font);
    return (width * this.fontSize) / 100;
  }

  get textHeight(): number {
    return lineHeight(this.fontSize);
  }

  override get hasPicture(): boolean {
    return true;
  }

  protected override naturalSize(axis: Axis): number {
    return axis === 'x' ? this.textWidth : this.textHeight;
  }

  protected override drawContent(): void {
    const { fontSize, textWidth, textHeight } = this;
    let x = { left: 0, center: 0.5, right: 1 }[this.align] * (this.width - textWidth);
    const y = textHeight / 2 + { top: 0, middle: 0.5, bottom: 1 }[this.valign] * (this.height - textHeight);
    const glyphOf = glyphsOf(this.font, fontSize);
    const tint = lookOf(this.font) ? '#fff' : this.color;
    let used = 0;
    for (const sign of drawnText(this.text)) {
      const glyph = glyphOf(sign);
      const quad = (this.#quads[used] ??= this.addPart(new Quad()));
      used++;
      quad.texture = glyph.texture;
      quad.tint = tint;
      quad.place(x + glyph.x * fontSize, y + glyph.y * fontSize, glyph.width * fontSize, glyph.height * fontSize);
      x += glyph.advance * fontSize;
    }
    // Unused quads are kept with size 0, because removing them would make the renderer rebuild the whole scene.
    for (const quad of this.#quads.slice(used)) quad.place(0, 0, 0, 0);
  }

  protected override freeContent(): void {
    dropPainted(this);
  }
}
