import { Box, Image, measureText } from '../../../../engine';
import { Cell, type CellRole, type Theme } from './cell';

/** What a cell of a new grid is; places without a plan stay empty. */
export interface CellPlan {
  role: CellRole;
  /** By which its user finds it. */
  name?: string;
  text?: string;
  /** A column of words. */
  isHeading?: boolean;
}

export interface GridLook {
  theme: Theme;
  /** Height of a row where there is room. */
  rowHeight?: number;
  /** The largest size of the texts. */
  fontSize?: number;
  /** Room that a text leaves free in its cell. */
  padding?: number;
  /** A line around the whole. */
  framed?: boolean;
}

const FRAME = 10;

/** The size at which a text fits into a cell; all cells of a grid take that of the longest text. */
export function cellFontSize(text: string, width: number, most: number, font = 'tvhand'): number {
  const measured = measureText(text, { font, fontSize: 100 }).width / 100;
  if (measured * most <= width) return most;
  let size = most - 1;
  while (size > 3 && measured * size >= width) size--;
  return size - 2;
}

/** The first of the longest texts. */
export const longestOf = (texts: Iterable<string>): string =>
  [...texts].reduce((a, b) => (b.length > a.length ? b : a), '');

/** Numbers in rows and columns: tables to fill and to look through, matrices. All cells have one font size. */
export class CellGrid extends Box {
  readonly rows: number;
  readonly columns: number;
  private readonly all: (Cell | undefined)[][];
  private readonly cells = new Map<string, Cell>();
  private readonly frame?: Image;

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
    this.all = plan.map((row) =>
      row.map((one) => {
        if (!one) return undefined;
        const cell = new Cell(one.role, look.theme, one.isHeading);
        cell.text = one.text ?? '';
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

  /** Writes into named cells; the others keep their text. */
  write(texts: Iterable<readonly [name: string, text: string]>): void {
    for (const [name, text] of texts) {
      const cell = this.cells.get(name);
      if (cell) cell.text = text;
    }
  }

  /** The height that the grid would like to have. */
  get wantedHeight(): number {
    return this.rows * (this.look.rowHeight ?? 90) + this.inset * 2;
  }

  /**
   * Spreads the cells over a width and, at most, a height: many rows get lower. `longest` is the longest text that may
   * come to stand in a cell.
   */
  layout(width: number, height: number, longest: string): void {
    const { inset, rows, columns, look } = this;
    const high = Math.min(height, this.wantedHeight);
    const cellWidth = Math.floor((width - 2 * inset) / columns);
    const cellHeight = (high - 2 * inset) / rows;
    const most = Math.min(look.fontSize ?? 40, Math.floor(cellHeight * 0.8));
    const fontSize = cellFontSize(longest, cellWidth - (look.padding ?? 24), most);
    this.set({ width: columns * cellWidth + 2 * inset, height: high });
    this.frame?.set({ width: this.width, height: high });
    this.all.forEach((cells, row) =>
      cells.forEach((cell, column) => {
        cell?.set({ x: inset + column * cellWidth, y: inset + row * cellHeight, width: cellWidth, height: cellHeight });
        if (cell) cell.fontSize = fontSize;
      }),
    );
  }

  private get inset(): number {
    return this.look.framed ? FRAME : 0;
  }
}
