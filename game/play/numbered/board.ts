import { Box, Drawing } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { BigNumber, Passage, widthOf, type Piece } from '../../question';
import { drawFrame, Text } from '../../ui';

const { color } = tokens;
/** Smallest and largest font size of a line. A line that doesn't fit at `size` moves through the board. */
const LINE = { size: 70, largest: 108 };
const FRAME = { height: 150, rim: 14, radius: 40, side: 26 };
/** The note below the board, which says how many places of the result count. */
const NOTE = { size: 40, height: 60, side: 30 };
/** Distance between the terms of a column, relative to the font size. */
const STEP = 1.25;

const noteText = () => new Text().set({ name: 'resultNote', font: 'title', align: 'center', valign: 'middle' });

/** Board with the sum on one line, in front of everything else. */
export class SumBoard extends Box {
  readonly passage = new Passage('x');
  private readonly frame = new Drawing();
  private readonly note = noteText();

  constructor() {
    super();
    this.set({ name: 'sumBoard', height: FRAME.height, mouseThrough: true, visible: false });
    for (const part of [this.frame, this.note]) part.mouseEnabled = false;
    this.add(this.frame, this.passage.set({ name: 'sum' }), this.note);
  }

  /**
   * Returns one font size for all lines of a round. Lines with more than `longest` characters move past instead of
   * making it smaller.
   */
  sizeFor(lines: readonly string[], longest: number): number {
    const fits = lines.map((line) => {
      const size = Math.floor((this.room * 100) / widthOf(line));
      return line.length > longest ? Math.max(LINE.size, size) : size;
    });
    return Math.min(LINE.largest, ...fits);
  }

  /** Whether all lines fit without moving. */
  holds(lines: readonly string[]): boolean {
    return this.sizeFor(lines, Infinity) >= LINE.size;
  }

  write(line: string, size: number, note = ''): void {
    const { frame, passage, width } = this;
    const { height, rim, radius, side } = FRAME;
    frame.clear();
    for (const x of [0.32, 0.68]) frame.rect(width * x - 6, -this.y, 12, this.y + 20, { fill: color.woodEdge });
    drawFrame(frame, { width, height: height - 16, frame: rim, radius, fill: '#FFF6E4' });
    if (note) this.hang(note);
    this.note.visible = Boolean(note);
    passage.set({ x: rim + side, y: rim, width: this.room, height: height - 16 - 2 * rim });
    const pieces: Piece[] = [];
    let at = 0;
    for (const text of line.split(/(?=[-+×÷=≈])/)) {
      const length = widthOf(text, size);
      pieces.push({ text, at, length });
      at += length;
    }
    passage.show(pieces, size, color.ink);
    this.visible = true;
  }

  private get room(): number {
    return this.width - 2 * (FRAME.rim + FRAME.side);
  }

  private hang(words: string): void {
    const { note, frame, width } = this;
    note.set({ words, size: NOTE.size, width: width - 4 * NOTE.side, height: NOTE.height });
    const wide = note.textWidth + 2 * NOTE.side;
    const [x, y] = [(width - wide) / 2, FRAME.height - 10];
    frame.rect(x, y - 20, wide, NOTE.height + 26, { fill: color.woodEdge, radius: 24 });
    frame.rect(x + 5, y - 20, wide - 10, NOTE.height + 18, { fill: color.paper, radius: 20 });
    note.set({ x: 2 * NOTE.side, y });
  }
}

/** Smallest width of the panel, and the pixels that a column leaves free at its edges. */
const EDGES = { least: 300, top: 170, bottom: 40, side: 50, rim: 12 };
/** Height of the note below a column, which says how many places of the result count. */
const HINT = 130;
/** Returns the font size of a column. Longer terms are written smaller. */
const sizeOf = (longest: number) => Math.max(36, 70 - 2 * longest);

/** Panel at the left edge, with the sum as a column of terms above a line. */
export class SumColumn extends Box {
  readonly passage = new Passage('y');
  private readonly panel = new Drawing();
  /** Line below the last term. */
  private readonly rule = new Drawing();
  private readonly note = noteText();

  constructor() {
    super();
    this.set({ name: 'sumColumn', visible: false });
    this.passage.add(this.rule);
    for (const part of [this.rule, this.note]) part.mouseEnabled = false;
    this.add(this.panel, this.passage.set({ name: 'sum' }), this.note);
  }

  /** Returns the width that the longest term needs. */
  static widthFor(terms: readonly string[]): number {
    const longest = Math.max(1, ...terms.map(({ length }) => length));
    return Math.max(EDGES.least, longest * sizeOf(longest) * 0.65 + 2 * EDGES.side);
  }

  /** Returns one font size for all columns of a round. Columns with more than `most` terms move past. */
  sizeFor(columns: readonly (readonly string[])[], most: number): number {
    const terms = columns.flat();
    const rows = Math.max(...columns.map(({ length }) => length));
    const wide = (this.room.width * 100) / Math.max(...terms.map((term) => widthOf(term)));
    const passing = sizeOf(Math.max(...terms.map(({ length }) => length)));
    const tall = rows > most ? passing : this.room.height / rows / STEP;
    return Math.floor(Math.min(LINE.largest, wide, tall));
  }

  /** Shows a column, with the result below the line if there is one. */
  write(terms: readonly string[], size: number, note = '', result?: string): void {
    const { panel, passage, rule, width, height } = this;
    panel.clear();
    panel.rect(0, 0, width, height, { fill: color.paperEdge });
    panel.rect(0, 0, width - EDGES.rim, height, { fill: color.paper });
    const { room } = this;
    passage.set({ x: EDGES.side - 8, y: EDGES.top, ...room, height: room.height - (note ? HINT : 0) });
    // A result that is longer than all terms is broken into several lines.
    const wide = { width: room.width, height: room.height / 4 };
    const rows = [...terms, ...(result ? BigNumber.broken(result, wide, size, size / 2).text.split('\n') : [])];
    const widest = Math.max(...rows.map((row) => widthOf(row)));
    const tall = result ? passage.height / rows.length / STEP : Infinity;
    const fitted = Math.min(size, (100 * room.width) / widest, tall);
    const step = fitted * STEP;
    passage.show(
      rows.map((text, i) => ({ text, at: i * step, length: step })),
      fitted,
      color.ink,
    );
    rule.clear();
    if (terms.length > 1) {
      const y = passage.begins + terms.length * step;
      const half = Math.min(room.width, (widest * fitted) / 100 + 20) / 2;
      rule.line(room.width / 2 - half, y, room.width / 2 + half, y, color.ink, 5);
    }
    this.note.set({ words: note, size: NOTE.size, flows: true, visible: Boolean(note), valign: 'top' });
    const y = Math.min(passage.height, passage.begins + rows.length * step) + EDGES.top + 16;
    this.note.set({ x: 16, y, width: width - EDGES.rim - 32, height: HINT - 16 });
    this.visible = true;
  }

  private get room(): { width: number; height: number } {
    return { width: this.width - 2 * EDGES.side, height: this.height - EDGES.top - EDGES.bottom };
  }
}
