// Numbers in rows and columns: tables of sums, matrices.
export { Cell, type CellRole, type CellState, type Theme } from './cell';
export { FillOrder } from './fill';
export { cellFontSize, CellGrid, longestOf, type CellPlan, type GridLook } from './grid';
export * from './sums';
