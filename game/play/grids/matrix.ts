import { measureText } from '../../../engine';
import { thousandSeparator } from '../../kit/format';
import { $_configs } from '../../kit/records';
import type { Area } from '../../question';
import { cellFontSize, CellGrid } from './grid';

const CELL = { width: 440, height: 200, fontSize: 130, padding: 70 };
/** Smallest distance between neighbouring numbers, relative to the font size. Closer numbers would look like one. */
const APART = 0.9;
/** If the numbers would be smaller than this, the requested number of columns is ignored. */
const SMALL = 40;

/** Returns the largest font size for these texts in this many columns. */
function sizeIn(columns: number, texts: readonly string[], { width, height }: Area): number {
  const longest = texts.reduce((a, b) => (b.length > a.length ? b : a), '');
  const rowHeight = Math.min(CELL.height, height / Math.ceil(texts.length / columns));
  const cellWidth = Math.min(CELL.width, width / columns);
  const wide = measureText(longest, { font: 'tvhand', fontSize: 100 }).width / 100 + (columns > 1 ? APART : 0);
  const most = Math.floor(Math.min(CELL.fontSize, rowHeight * 0.8, cellWidth / wide));
  return cellFontSize(longest, cellWidth - CELL.padding, most);
}

/** Returns the number of columns that allows the largest font. If several do, the one closest to a square wins. */
function columnsFor(texts: readonly string[], area: Area): number {
  const even = Math.ceil(Math.sqrt(texts.length));
  const choices = Array.from({ length: even }, (_, i) => even - i);
  return choices.reduce((best, columns) => (sizeIn(columns, texts, area) > sizeIn(best, texts, area) ? columns : best));
}

/** Arranges the terms of a sum in rows and columns, as large as the area allows. */
export function matrixGrid(terms: readonly string[], area: Area, columns?: number): CellGrid {
  const texts = terms.map(thousandSeparator);
  const across = columns && sizeIn(columns, texts, area) >= SMALL ? columns : columnsFor(texts, area);
  const rows = Array.from({ length: Math.ceil(texts.length / across) }, (_, row) =>
    texts.slice(row * across, (row + 1) * across).map((text) => ({ role: 'term', text }) as const),
  );
  const { height: rowHeight, padding } = CELL;
  const theme = $_configs.bgcolorType ? 'paper' : 'night';
  const grid = new CellGrid(rows, { theme, rowHeight, fontSize: sizeIn(across, texts, area), padding });
  fitMatrix(grid, area);
  return grid;
}

/** Centres a matrix in an area that begins at 0. Called again when the area changes its size. */
export function fitMatrix(grid: CellGrid, { width, height }: Area): void {
  grid.layout(Math.min(width, grid.columns * CELL.width), height);
  grid.set({ x: (width - grid.width) / 2, y: (height - grid.height) / 2 });
}
