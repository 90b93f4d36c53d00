import { Box, Drawing, Image, measureText, Panel } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { Cell, type CellRole, type Theme } from './cell';

/** Describes a cell of a new grid. Places without a description stay empty. */
export interface CellPlan {
  role: CellRole;
  /** Name under which `cell()` returns it. */
  name?: string;
  text?: string;
  /** Whether the cell is written like a heading. */
  isHeading?: boolean;
}

export interface GridLook {
  theme: Theme;
  /** Height of a row, if there is enough room. */
  rowHeight?: number;
  /** Largest font size. */
  fontSize?: number;
  /** Pixels that a text leaves free in its cell. */
  padding?: number;
  /** Whether the grid has a frame. */
  framed?: boolean;
  /** Whether the last row shows the sums of the rows above. */
  hasSums?: boolean;
  /** Colours that the pupil has chosen instead of the theme's. */
  colours?: { ground: string; digits: string };
}

const FRAME = 10;
/** Smallest font size of heads above small numbers. Narrow screens show it at three quarters. */
const CAPTION = 38;
/**
 * Smallest font sizes that can be read. Terms are larger, because the pupil reads them again and again. Narrow screens
 * show them at three quarters.
 */
const READABLE = { term: 40, number: 30, bead: 30, head: 30 } as const;
/**
 * Rows below this height are hard to read and to tap. In that case only `SHOWN` rows are visible between heads and
 * sums, and the others are scrolled.
 */
const LEAST_ROW = 76;
const SHOWN = 6.5;
/** Free pixels beside a head at its usual size. */
const HEAD_SIDES = 20;
/**
 * Free pixels beside the longest term, if `SIDES` would make it too small to read. Terms need less, because they have
 * no frame.
 */
const TERM_SIDES = 14;
const SIDES = 24;
/** Width that the ends of a bead take from its cell. */
const BEAD_TIPS = 56;

/** Returns the font size at which a text fits into a cell, at most `most`. */
export function cellFontSize(text: string, width: number, most: number, font = 'tvhand'): number {
  const measured = measureText(text, { font, fontSize: 100 }).width / 100;
  if (measured * most <= width) return most;
  let size = most - 1;
  while (size > 3 && measured * size >= width) size--;
  return size - 2;
}

/** Returns the first of the longest texts. */
const longestOf = (texts: readonly string[]): string => texts.reduce((a, b) => (b.length > a.length ? b : a), '');

/** Returns the kind of a cell. Cells of one kind share a font size, because sums are longer than terms. */
const kindOf = ({ role }: Cell) => (role === 'answer' || role === 'solution' ? 'number' : role);
type Kind = readonly [longest: string, padding: number, font: string];

/** Numbers in rows and columns: tables to fill in or to look through, and matrices. */
export class CellGrid extends Box {
  readonly rows: number;
  readonly columns: number;
  private readonly all: (Cell | undefined)[][];
  private readonly cells = new Map<string, Cell>();
  private readonly frame?: Image;
  private readonly ground = new Drawing();
  /** Scrolls the rows between heads and sums, if there are too many to be seen together. */
  private readonly window = new Panel();
  /** Font size of the answers. */
  private fontSize = 0;
  /** Bands that lead the eye from the edges to a cell. */
  private readonly bands = new Drawing();
  private pointed?: Cell;

  constructor(
    plan: readonly (readonly (CellPlan | undefined)[])[],
    private readonly look: GridLook,
  ) {
    super();
    this.rows = plan.length;
    this.columns = Math.max(...plan.map(({ length }) => length));
    this.mouseThrough = true;
    if (look.framed) {
      this.frame = new Image();
      this.frame.set({
        skin: look.theme === 'night' ? 'common/table-night' : 'common/table-paper',
        mouseEnabled: false,
      });
      this.add(this.frame);
    }
    this.add(this.ground.set({ mouseEnabled: false }), this.bands.set({ mouseEnabled: false }));
    this.add(this.window.set({ name: 'rows', visible: false }));
    this.all = plan.map((row) =>
      row.map((one) => {
        if (!one) return undefined;
        const cell = new Cell(one.role, look.theme, one.isHeading);
        cell.text = one.text ?? '';
        if (look.colours && (one.role === 'term' || one.role === 'head')) cell.ink = look.colours.digits;
        if (one.name) {
          cell.name = one.name;
          this.cells.set(one.name, cell);
        }
        this.add(cell);
        return cell;
      }),
    );
  }

  cell(name: string): Cell | undefined {
    return this.cells.get(name);
  }

  /** Height of the grid if there is enough room. */
  get wantedHeight(): number {
    return this.rows * (this.look.rowHeight ?? 90) + this.inset * 2;
  }

  /** Highlights the row and the column of a cell, if both begin with a bead. Without a cell, removes the highlight. */
  point(cell?: Cell): void {
    const { all, bands } = this;
    this.pointed = cell;
    bands.clear();
    for (const head of all.flat()) if (head?.role === 'bead') head.state = 'open';
    const row = all.findIndex((cells) => cells.includes(cell));
    if (!cell || row < 0) return;
    const column = all[row]!.indexOf(cell);
    const heads = [all[row]![0], all[0]![column]];
    if (!heads.every((head) => head?.role === 'bead')) return;
    for (const head of heads) head!.state = 'now';
    const [{ x, width }, { y, height }] = [cell, cell];
    const pen = { fill: tokens.night.key, radius: 24 };
    bands.rect(heads[0]!.x, y, x + width - heads[0]!.x, height, pen);
    bands.rect(x, heads[1]!.y, width, y + height - heads[1]!.y, pen);
  }

  /**
   * Arranges the cells within a width and a greatest height. Many rows become lower. `texts` are further texts for
   * which the cells need room.
   */
  layout(width: number, height: number, texts: Iterable<string> = []): void {
    const { inset, rows, columns, look } = this;
    const high = Math.min(height, this.wantedHeight);
    const first = this.headWidth((width - 2 * inset) / columns);
    const cellWidth = columns > 1 ? Math.floor((width - 2 * inset - first) / (columns - 1)) : first;
    const start = (column: number) => inset + (column ? first + (column - 1) * cellWidth : 0);
    const free = high - 2 * inset;
    const isLong = Boolean(look.hasSums) && free / rows < LEAST_ROW;
    const cellHeight = free / (isLong ? SHOWN + 2 : rows);
    const most = Math.min(look.fontSize ?? 40, Math.floor(cellHeight * 0.84));
    const { term, number, bead, head } = this.kinds(texts);
    const sizeOf = ([text, padding, font]: Kind, wide = cellWidth) => cellFontSize(text, wide - padding, most, font);
    const sizes = {
      term: Math.max(sizeOf([term[0], look.padding ?? SIDES, term[2]]), Math.min(sizeOf(term), READABLE.term)),
      number: sizeOf(number),
      bead: sizeOf(bead),
      head: Math.min(Math.max(sizeOf(number), CAPTION), sizeOf(head, Math.min(first, cellWidth))),
    };
    this.fontSize = sizes.number;
    this.set({ width: start(columns) + inset, height: high });
    this.frame?.set({ width: this.width, height: high });
    this.ground.clear();
    if (look.colours) {
      const edge = inset / 2;
      const pen = { fill: look.colours.ground, radius: 30 };
      this.ground.rect(edge, edge, this.width - inset, high - inset, pen);
    }
    this.window.set({ y: inset + cellHeight, width: this.width, height: SHOWN * cellHeight, visible: isLong });
    const edge = { fill: this.look.theme === 'night' ? tokens.night.line : tokens.color.paperLine };
    if (isLong) this.ground.rect(inset, high - inset - cellHeight - 2, this.width - 2 * inset, 4, edge);
    this.all.forEach((cells, row) => {
      const isInside = isLong && row > 0 && row < rows - 1;
      const y = isInside
        ? (row - 1) * cellHeight
        : isLong && row
          ? high - inset - cellHeight
          : inset + row * cellHeight;
      cells.forEach((cell, column) => {
        if (!cell) return;
        (isInside ? this.window : this).add(cell);
        cell.set({ x: start(column), y, width: column ? cellWidth : first, height: cellHeight });
        cell.fontSize = sizes[kindOf(cell)];
      });
    });
    this.point(this.pointed);
  }

  /** Scrolls to the row of a cell. For a sum in the last row, scrolls to the first number above it. */
  reveal(cell: Cell): void {
    const { window } = this;
    if (!window.visible) return;
    const isInside = cell.parent === window;
    window.scrollTo(isInside ? cell.y + (cell.height - window.height) / 2 : 0);
  }

  /** Writes into a cell. A text that is longer than expected gets a smaller font. */
  write(cell: Cell, text: string): void {
    cell.text = text;
    cell.fontSize = cellFontSize(text, cell.width - 16, this.fontSize);
  }

  /** Returns the smallest width at which every text can be read. */
  leastWidth(texts: Iterable<string> = []): number {
    const widths = Object.entries(this.kinds(texts)).map(
      ([kind, [text, padding, font]]) =>
        measureText(text, { font, fontSize: READABLE[kind as keyof typeof READABLE] }).width + padding,
    );
    const widest = Math.ceil(Math.max(...widths));
    return this.headWidth(widest) + widest * (this.columns - 1) + 2 * this.inset;
  }

  /**
   * Returns the width of the first column. A column of heads is only as wide as they need, to leave more room for the
   * numbers.
   */
  private headWidth(even: number): number {
    const heads = this.all.map(([cell]) => cell);
    if (this.columns < 2 || !heads.every((cell) => cell?.role === 'head')) return Math.floor(even);
    const words = heads.map((cell) => measureText(cell!.text, { font: 'title', fontSize: CAPTION }).width);
    return Math.min(Math.floor(even), Math.ceil(Math.max(...words)) + HEAD_SIDES);
  }

  private kinds(texts: Iterable<string>): Record<ReturnType<typeof kindOf>, Kind> {
    const longest = (kind: string, more: Iterable<string> = []) => {
      const cells = this.all.flat().filter((cell) => cell && kindOf(cell) === kind);
      return longestOf([...cells.map((cell) => cell!.text), ...more]);
    };
    return {
      term: [longest('term'), this.look.padding ?? TERM_SIDES, 'tvhand'],
      number: [longest('number', texts), this.look.padding ?? SIDES, 'tvhand'],
      bead: [longest('bead'), BEAD_TIPS, 'tvhand'],
      head: [longest('head'), 16, 'title'],
    };
  }

  private get inset(): number {
    return this.look.framed ? FRAME : 0;
  }
}
