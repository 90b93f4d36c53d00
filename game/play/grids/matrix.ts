import { thousandSeparator } from '../../kit/format';
import type { Area } from '../../question';
import { cellFontSize, CellGrid } from './grid';

const CELL = { width: 440, height: 200, fontSize: 130, padding: 70 };

/** Into how many columns so many texts go to be as large as possible; as even as can be among equals. */
function columnsFor(texts: readonly string[], { width, height }: Area): number {
  const longest = texts.reduce((a, b) => (b.length > a.length ? b : a), '');
  const sizeIn = (columns: number) => {
    const rowHeight = Math.min(CELL.height, height / Math.ceil(texts.length / columns));
    const cellWidth = Math.min(CELL.width, width / columns);
    return cellFontSize(longest, cellWidth - CELL.padding, Math.min(CELL.fontSize, Math.floor(rowHeight * 0.8)));
  };
  const even = Math.ceil(Math.sqrt(texts.length));
  const choices = Array.from({ length: even }, (_, i) => even - i);
  return choices.reduce((best, columns) => (sizeIn(columns) > sizeIn(best) ? columns : best));
}

/** The terms of a sum in rows and columns, as large as an area lets them be. */
export function matrixGrid(terms: readonly string[], area: Area, columns?: number): CellGrid {
  const texts = terms.map(thousandSeparator);
  const across = columns || columnsFor(texts, area);
  const rows = Array.from({ length: Math.ceil(texts.length / across) }, (_, row) =>
    texts.slice(row * across, (row + 1) * across).map((text) => ({ role: 'term', text }) as const),
  );
  const { height: rowHeight, fontSize, padding } = CELL;
  const grid = new CellGrid(rows, { theme: 'night', rowHeight, fontSize, padding });
  fitMatrix(grid, area);
  return grid;
}

/** In the middle of an area that begins at 0, also when that has another size. */
export function fitMatrix(grid: CellGrid, { width, height }: Area): void {
  grid.layout(Math.min(width, grid.columns * CELL.width), height);
  grid.set({ x: (width - grid.width) / 2, y: (height - grid.height) / 2 });
}
