import { Box, Drawing } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { BigNumber, Passage, widthOf, type Piece } from '../../question';
import { drawFrame, Text } from '../../ui';

const { color } = tokens;
/** A line is at least so large, and passes where it has no room. Short ones may become larger. */
const LINE = { size: 70, largest: 108 };
const FRAME = { height: 150, rim: 14, radius: 40, side: 26 };
/** What counts of the result hangs below the board. */
const NOTE = { size: 40, height: 60, side: 30 };
/** Between the terms of a column, in shares of their size. */
const STEP = 1.25;

const noteText = () => new Text().set({ name: 'resultNote', font: 'title', align: 'center', valign: 'middle' });

/** The sum's board: one line, in front of everything. */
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

  /** The lines of a round share one size. Those with more than `longest` signs pass instead of making it smaller. */
  sizeFor(lines: readonly string[], longest: number): number {
    const fits = lines.map((line) => {
      const size = Math.floor((this.room * 100) / widthOf(line));
      return line.length > longest ? Math.max(LINE.size, size) : size;
    });
    return Math.min(LINE.largest, ...fits);
  }

  /** Whether it can show them without letting them pass. */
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

/** The room that a column leaves at its panel's edges. */
const EDGES = { least: 300, top: 170, bottom: 40, side: 50, rim: 12 };
/** Room below a column that says what counts of the result. */
const HINT = 130;
/** Columns of longer terms are written smaller. */
const sizeOf = (longest: number) => Math.max(36, 70 - 2 * longest);

/** A sum as a column of terms over a line, on a panel at the left edge. */
export class SumColumn extends Box {
  readonly passage = new Passage('y');
  private readonly panel = new Drawing();
  /** Under the last term. */
  private readonly rule = new Drawing();
  private readonly note = noteText();

  constructor() {
    super();
    this.set({ name: 'sumColumn', visible: false });
    this.passage.add(this.rule);
    for (const part of [this.rule, this.note]) part.mouseEnabled = false;
    this.add(this.panel, this.passage.set({ name: 'sum' }), this.note);
  }

  /** As wide as the longest term needs. */
  static widthFor(terms: readonly string[]): number {
    const longest = Math.max(1, ...terms.map(({ length }) => length));
    return Math.max(EDGES.least, longest * sizeOf(longest) * 0.65 + 2 * EDGES.side);
  }

  /** One size for all columns of a round; longer ones than `most` terms pass. */
  sizeFor(columns: readonly (readonly string[])[], most: number): number {
    const terms = columns.flat();
    const rows = Math.max(...columns.map(({ length }) => length));
    const wide = (this.room.width * 100) / Math.max(...terms.map((term) => widthOf(term)));
    const passing = sizeOf(Math.max(...terms.map(({ length }) => length)));
    const tall = rows > most ? passing : this.room.height / rows / STEP;
    return Math.floor(Math.min(LINE.largest, wide, tall));
  }

  /** With the result below the line, if there is one. */
  write(terms: readonly string[], size: number, note = '', result?: string): void {
    const { panel, passage, rule, width, height } = this;
    panel.clear();
    panel.rect(0, 0, width, height, { fill: color.paperEdge });
    panel.rect(0, 0, width - EDGES.rim, height, { fill: color.paper });
    const { room } = this;
    passage.set({ x: EDGES.side - 8, y: EDGES.top, ...room, height: room.height - (note ? HINT : 0) });
    // A result that is longer than all terms stands on several lines.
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
