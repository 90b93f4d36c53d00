import { Box, Drawing, NumberLabel } from '../../engine';
import { $_color } from '../kit/contest';
import { thousandSeparator } from '../../protocol/digits';
import { $_GET } from '../kit/records';
import { columnsLayout, divisionLayout, productLayout, type Area, type Layout } from './layout';
import { Strip } from './strip';

const SIZE = 180;
const LINE = 218;
/** Pixels between the sign and the digits. */
const BLANK = 60;

/** A question written over several lines, as on paper. */
export class QuestionSprite extends Box {
  /** Font size of the digits at scale 1. */
  static readonly size = SIZE;
  private strips: Strip[] = [];

  constructor(private readonly color: string = $_color.digitColor) {
    super();
  }

  /** Writes a sum as a column. A question that `stays` is visible until it is answered. */
  column(q: string, area: Area, stays: boolean): void {
    const layout = columnsLayout(q, area, stays);
    const { terms, fontSize, step, width, height, rows, pitch, lines } = layout;
    this.begin(layout);
    for (let first = 0; first < terms.length; first += rows) {
      const pieces = terms.slice(first, first + rows).map((text, i) => ({ text, at: 10 + i * step, length: step }));
      // The last column ends where the line below it does.
      const right = width - 10 - pitch * Math.floor((terms.length - 1 - first) / rows);
      const strip = new Strip('y', pieces, { fontSize, color: this.color, width: right });
      if (stays) strip.reveal();
      this.strips.push(strip);
      this.add(strip);
    }
    for (const x of lines) this.add(new Drawing().line(x, 20, x, height - 30, this.color, 6));
    this.rule(0, height, width);
  }

  product(q: string, area: Area, stays: boolean): void {
    const layout = productLayout(q, area, stays);
    const { first, second, width, height } = layout;
    this.begin(layout);
    const widest = Math.max(...[first, second].map((text, i) => this.write(text, width - 10, 10 + i * LINE).textWidth));
    this.write('×', width - 10 - widest - BLANK, 10 + LINE);
    this.rule(0, height, width);
  }

  division(q: string, area: Area, stays: boolean): void {
    const layout = divisionLayout(q, area, stays);
    const { first, second, bracket, width } = layout;
    this.begin(layout);
    const left = width - bracket;
    this.write(first, width - 10, 30);
    this.write(second, left + 20, 30);
    // The bracket curves to the right and continues as the bar.
    const bend = Array.from({ length: 13 }, (_, i) => {
      const t = i / 12;
      return [left + 32 + 2 * t * (1 - t) * 62, 236 - t * 226];
    });
    this.add(new Drawing().poly([...bend.flat(), width - 5, 10], { line: this.color, lineWidth: 7, open: true }));
  }

  /** Writes a number under a root sign. `index` is 3 for a cube root. */
  root(q: string, index: number, area: Area): void {
    const text = thousandSeparator(q);
    const label = new NumberLabel().set({ text, fontSize: SIZE, color: this.color, x: 130, y: 20, height: 216 });
    const right = 130 + label.textWidth + 20;
    const end = right + 130;
    const width = end + 40;
    const height = 250;
    const scale = Math.min(1, (area.width - 100) / width);
    this.begin({ width, height, scale, x: (area.width - width * scale) / 2, y: (area.height - height * scale) / 2 });
    const hook = [10, 150, 38, 136, 78, 232, 118, 10, right, 10];
    this.add(label, new Drawing().poly(hook, { line: this.color, lineWidth: 8, open: true }));
    this.write('=', end, 20);
    if (index > 2) this.add(new NumberLabel().set({ text: `${index}`, fontSize: 80, color: this.color, x: 20, y: 30 }));
  }

  /** Shows the part of a moving question that is between two heights of the player. */
  reveal(top: number, bottom: number): void {
    for (const strip of this.strips) strip.reveal((top - this.y) / this.scale, (bottom - this.y) / this.scale);
  }

  private begin({ width, height, scale, x, y }: Layout): void {
    this.destroyChildren();
    this.strips = [];
    this.set({ width, height, scale, x, y, visible: true });
  }

  /** Writes a text that ends at `right`. */
  private write(text: string, right: number, y: number): NumberLabel {
    // Developers can try other sizes through the page's address.
    const fontSize = Number($_GET.fontSize) || SIZE;
    const label = new NumberLabel().set({ text, fontSize, color: this.color, y, height: 216 });
    label.x = right - label.textWidth;
    this.add(label);
    return label;
  }

  private rule(from: number, y: number, to: number): void {
    this.add(new Drawing().line(from, y, to, y, this.color, 6));
  }
}
