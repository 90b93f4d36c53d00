// Numbers in rows and columns: tables to fill in or to look through, and matrices.
export { AnswerTable } from './answer-table';
export { Cell, type CellRole, type CellState, type Theme } from './cell';
export { cellFontSize, CellGrid, type CellPlan, type GridLook } from './grid';
export { fitMatrix, matrixGrid } from './matrix';
export * from './plans';
