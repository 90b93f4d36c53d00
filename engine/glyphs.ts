import { CanvasSource, Rectangle, Texture } from 'pixi.js';
import { screen } from './screen';
import { cssFont, fonts, glyphMiddle, lineWidth } from './text';

const SIZES = [48, 96, 192, 256];
const GAP = 4;

/** Colours and outline of a number font that needs more than one plain colour. */
export interface Look {
  font: 'title' | 'tvhand' | 'body';
  /** Colours of the gradient, from the top of the characters to their bottom. */
  colors: readonly string[];
  stroke?: string;
  /** Width of the outline as a share of the font size. */
  strokeWidth?: number;
}

const looks = new Map<string, Look>();

/** Adds a font for number labels. */
export const addFont = (name: string, look: Look): void => void looks.set(name, look);
export const lookOf = (font: string): Look | undefined => looks.get(font);

export interface Glyph {
  texture: Texture;
  /**
   * Measures for a font size of 1. `advance` is the distance to the next character. The drawn area is relative to the
   * character's start and the middle of the line.
   */
  advance: number;
  x: number;
  y: number;
  width: number;
  height: number;
}

/**
 * A bitmap with characters of one font, which are drawn at any size near their own. White characters can be tinted with
 * any colour.
 */
class Sheet {
  private readonly glyphs = new Map<string, Glyph>();
  private readonly source: CanvasSource;
  private readonly context: CanvasRenderingContext2D;
  private x = 0;
  private y = 0;

  constructor(
    private readonly font: string,
    private readonly size: number,
    private readonly look?: Look,
    // Draws the usual characters immediately, because each later one uploads the whole bitmap again.
    signs = '0123456789+-×÷=.,:',
  ) {
    const canvas = document.createElement('canvas');
    canvas.width = 1024;
    canvas.height = size > 100 ? 1024 : 512;
    this.context = canvas.getContext('2d')!;
    this.source = new CanvasSource({ resource: canvas });
    for (const sign of signs) this.glyph(sign);
  }

  glyph(sign: string): Glyph | undefined {
    return this.glyphs.get(sign) ?? this.draw(sign);
  }

  private draw(sign: string): Glyph | undefined {
    const { font, size, context } = this;
    const advance = lineWidth(sign, font);
    const stroke = size * (this.look?.strokeWidth ?? 0);
    const side = Math.ceil(size * 0.1 + stroke);
    const width = Math.ceil(advance) + 2 * side;
    const height = Math.ceil(size * 1.2);
    if (this.x + width > context.canvas.width) {
      this.x = 0;
      this.y += height + GAP;
    }
    if (this.y + height > context.canvas.height) return undefined;
    context.font = font;
    const middle = this.y + height / 2;
    const place = [this.x + side, middle + glyphMiddle('0', font)] as const;
    if (stroke) {
      context.lineJoin = 'round';
      context.lineWidth = stroke * 2;
      context.strokeStyle = this.look?.stroke ?? '#fff';
      context.strokeText(sign, ...place);
    }
    context.fillStyle = this.paint(middle);
    context.fillText(sign, ...place);
    const glyph: Glyph = {
      texture: new Texture({ source: this.source, frame: new Rectangle(this.x, this.y, width, height) }),
      advance: advance / size,
      x: -side / size,
      y: -height / 2 / size,
      width: width / size,
      height: height / size,
    };
    this.x += width + GAP;
    this.glyphs.set(sign, glyph);
    this.source.update();
    return glyph;
  }

  private paint(middle: number): string | CanvasGradient {
    const { colors } = this.look ?? { colors: ['#fff'] };
    const paint = this.context.createLinearGradient(0, middle - this.size * 0.4, 0, middle + this.size * 0.4);
    colors.forEach((color, i) => paint.addColorStop(i / Math.max(1, colors.length - 1), color));
    return paint;
  }
}

const sheets = new Map<string, Sheet[]>();

/** Returns the characters of a font from the bitmap that best fits the size. */
export function glyphsOf(name: string, fontSize: number): (sign: string) => Glyph {
  const wanted = fontSize * screen.resolution;
  const size = SIZES.find((one) => one >= wanted * 0.9) ?? SIZES.at(-1)!;
  const look = lookOf(name);
  const font = cssFont({ font: look?.font ?? name, fontSize: size });
  const key = `${look && name} ${font} ${fonts.digits}`;
  const pages = sheets.get(key) ?? [new Sheet(font, size, look)];
  sheets.set(key, pages);
  return (sign) => {
    for (const page of pages) {
      const glyph = page.glyph(sign);
      if (glyph) return glyph;
    }
    // On high-resolution screens one bitmap has no room for all usual characters.
    pages.push(new Sheet(font, size, look, sign));
    return pages.at(-1)!.glyph(sign)!;
  };
}
