import { Color, ColorMatrixFilter, type ColorMatrix } from 'pixi.js';

export interface Colouring {
  /** 0 is grey, 1 keeps the colours. */
  saturation?: number;
  brightness?: number;
  /** Blends all colours with this one. `strength` (0 to 1) is its share. */
  color?: string;
  strength?: number;
}

let count = 0;

/** Changes the colours of a node and its children: `node.filters = [new ColorFilter({ saturation: 0 })]`. */
export class ColorFilter extends ColorMatrixFilter {
  private readonly id = `colours-${++count}`;

  constructor({ saturation = 1, brightness = 1, color = '#fff', strength = color === '#fff' ? 0 : 0.5 }: Colouring) {
    super({ resolution: 'inherit', antialias: 'inherit' });
    const grey = [0.2126, 0.7152, 0.0722].map((share) => share * (1 - saturation));
    const rows = Color.shared
      .setValue(color)
      .toRgbArray()
      .map((part, row) => [
        ...grey.map((share, column) => (share + (row === column ? saturation : 0)) * brightness * (1 - strength)),
        0,
        part * strength,
      ]);
    this.matrix = [...rows.flat(), 0, 0, 0, 1, 0] as number[] as ColorMatrix;
  }

  /** The canvas renderer uses CSS filters, so the matrix is put into an SVG filter on the page. */
  getCanvasFilterString(): string {
    if (!document.getElementById(this.id)) {
      const svg = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
      svg.style.cssText = 'position:absolute;width:0;height:0';
      svg.innerHTML = `<filter id="${this.id}" color-interpolation-filters="sRGB"><feColorMatrix values="${this.matrix.join(' ')}"/></filter>`;
      document.body.append(svg);
    }
    return `url(#${this.id})`;
  }
}
