import { CanvasSource, Texture, type Container, type RenderGroup } from 'pixi.js';
import { tokens } from '../art/tokens';
import { census, Node, type Axis } from './node';
import { sides } from './pieces';
import { withProps } from './props';
import { Quad } from './quad';
import { screen } from './screen';
import {
  cssFont,
  drawnText,
  dropPainted,
  fonts,
  keepPainted,
  glyphMiddle,
  lineHeight,
  lineWidth,
  wrapText,
} from './text';

export type Align = 'left' | 'center' | 'right';
export type Valign = 'top' | 'middle' | 'bottom';

class LabelProps {
  text: string | number = '';
  /** "title", "tvhand" (numbers) or "body". */
  font = 'body';
  fontSize: number = tokens.type.size.body;
  bold = false;
  italic = false;
  color: string = tokens.color.ink;
  align: Align = 'left';
  valign: Valign = 'top';
  /** Extra space between lines, in pixels. */
  leading = 0;
  wordWrap = false;
  /** Space around the text in pixels: "top,right,bottom,left". */
  padding: string | number = '0';
  /** Width of the outline in pixels. */
  stroke = 0;
  strokeColor: string = tokens.color.white;
  bgColor = '';
  borderColor = '';
  overflow: 'visible' | 'hidden' = 'visible';
}

/** A text. Its size is known immediately, and it is drawn before the next frame. */
export class Label extends withProps(Node, LabelProps) {
  declare pixi: Quad;
  #canvas?: HTMLCanvasElement;
  #broken?: { key: string; lines: string[]; width: number };

  constructor() {
    super(new Quad());
    keepPainted(this);
  }

  /** Width of the text without padding. */
  get textWidth(): number {
    return this.#measured.width;
  }

  get textHeight(): number {
    const { length } = this.#measured.lines;
    return length * lineHeight(this.fontSize) + (length - 1) * this.leading;
  }

  /** The lines as they are drawn, after wrapping. */
  get lines(): readonly string[] {
    return this.#measured.lines;
  }

  repaint(): void {
    this.contentChanged();
  }

  override get hasPicture(): boolean {
    return true;
  }

  protected override naturalSize(axis: Axis): number {
    const [top, right, bottom, left] = sides(this.padding);
    return axis === 'x' ? this.textWidth + left + right : this.textHeight + top + bottom;
  }

  protected override drawContent(): void {
    this.beforeDraw(this.#paint);
  }

  protected override freeContent(): void {
    dropPainted(this);
    this.#free();
  }

  get #measured(): { lines: string[]; width: number } {
    const font = cssFont(this);
    const [, right, , left] = sides(this.padding);
    const room = this.wordWrap && this.hasOwn('x') ? this.width - left - right : Infinity;
    const text = drawnText(this.text).replaceAll('\t', '    ');
    const key = `${fonts.version} ${font} ${room} ${text}`;
    if (this.#broken?.key !== key) {
      const width = (line: string) => lineWidth(line, font);
      const lines = room === Infinity ? text.split('\n') : wrapText(text, room, width);
      this.#broken = { key, lines, width: Math.max(...lines.map(width)) };
    }
    return this.#broken;
  }

  #paint(): void {
    if (this.destroyed) return;
    const { width, height, fontSize, stroke, bgColor, borderColor } = this;
    const { lines, width: textWidth } = this.#measured;
    const framed = Boolean(bgColor || borderColor);
    if (!framed && !lines.some((line) => line.trim())) {
      this.#free();
      return;
    }
    const [top, right, bottom, left] = sides(this.padding);
    const font = cssFont(this);
    const step = lineHeight(fontSize) + this.leading;
    const spare = { top: 0, middle: 0.5, bottom: 1 }[this.valign] * (height - top - bottom - this.textHeight);
    const share = { left: 0, center: 0.5, right: 1 }[this.align];
    const textX = left + share * (width - left - right - textWidth);
    const textY = top + spare;

    // The bitmap covers the drawn characters, which are larger than their measured size, and the background if there is
    // one.
    const reach = stroke + fontSize * 0.2;
    let x = Math.floor(textX - reach);
    let y = Math.floor(textY - reach);
    let farX = Math.ceil(textX + textWidth + reach);
    let farY = Math.ceil(textY + this.textHeight + reach);
    if (framed) [x, y, farX, farY] = [Math.min(x, 0), Math.min(y, 0), Math.max(farX, width), Math.max(farY, height)];
    if (this.overflow === 'hidden')
      [x, y, farX, farY] = [Math.max(x, 0), Math.max(y, 0), Math.min(farX, width), Math.min(farY, height)];
    if (farX <= x || farY <= y) return this.#free();

    const detail = screen.resolution * this.#enlargement;
    const resolution = Math.min(detail, screen.maxSide / (farX - x), screen.maxSide / (farY - y));
    const context = this.#prepare(Math.ceil((farX - x) * resolution), Math.ceil((farY - y) * resolution));
    context.setTransform(resolution, 0, 0, resolution, -x * resolution, -y * resolution);
    if (bgColor) {
      context.fillStyle = bgColor;
      context.fillRect(0, 0, width, height);
    }
    if (borderColor) {
      context.strokeStyle = borderColor;
      context.lineWidth = 2;
      context.strokeRect(1, 1, width - 2, height - 2);
    }
    context.font = font;
    context.lineJoin = 'round';
    context.lineWidth = stroke * 2;
    context.strokeStyle = this.strokeColor;
    context.fillStyle = this.color;
    lines.forEach((line, i) => {
      const lineX = left + share * (width - left - right - lineWidth(line, font));
      const lineY = textY + i * step + lineHeight(fontSize) / 2 + glyphMiddle(line, font);
      if (stroke) context.strokeText(line, lineX, lineY);
      context.fillText(line, lineX, lineY);
    });
    this.pixi.texture.source.update();
    this.pixi.place(x, y, this.#canvas!.width / resolution, this.#canvas!.height / resolution);
  }

  /** How much the stage enlarges this label: 1 to 2. The bitmap gets that much more resolution. */
  get #enlargement(): number {
    let scale = 1;
    let view: Container | null = this.pixi;
    for (; view && view !== screen.root; view = view.parent) scale *= Math.abs(view.scale.y);
    return Math.min(2, Math.max(1, scale));
  }

  /** Returns an empty bitmap of this size. The old bitmap is reused if its size is the same. */
  #prepare(width: number, height: number): CanvasRenderingContext2D {
    if (this.#canvas?.width === width && this.#canvas.height === height) {
      const context = this.#canvas.getContext('2d')!;
      context.resetTransform();
      context.clearRect(0, 0, width, height);
      return context;
    }
    this.#free();
    this.#canvas = document.createElement('canvas');
    census.bitmaps++;
    this.#canvas.width = width;
    this.#canvas.height = height;
    this.pixi.texture = new Texture({ source: new CanvasSource({ resource: this.#canvas }) });
    return this.#canvas.getContext('2d')!;
  }

  #free(): void {
    const { texture } = this.pixi;
    this.pixi.texture = Texture.EMPTY;
    this.pixi.place(0, 0, 0, 0);
    if (!this.#canvas) return;
    // Tells the renderer to rebuild its list. Otherwise it would reuse the old one, which still contains the destroyed
    // bitmap.
    const group = this.pixi.parentRenderGroup as RenderGroup | null;
    if (group) group.structureDidChange = true;
    texture.destroy(true);
    // Some phones don't free a canvas' memory until garbage collection, unless its size is 0.
    this.#canvas.width = this.#canvas.height = 0;
    this.#canvas = undefined;
    census.bitmaps--;
  }
}
