import { columnLimits } from './limits';
import { isNumber, isSame, normalizeAnswer, unsigned } from './marking';

/** Whether all terms are numbers, and few and short enough for a table. */
export const isSum = (terms: readonly string[]): boolean =>
  terms.length <= columnLimits.terms &&
  terms.every((term) => term.length <= columnLimits.term && isNumber(unsigned(term)));

/** Inserts a decimal point so that this many digits follow it: 305 with 2 becomes "3.05". */
export function decimalText(value: bigint, places: number): string {
  const digits = String(value < 0n ? -value : value).padStart(places + 1, '0');
  const split = digits.length - places;
  return normalizeAnswer(`${value < 0n ? '-' : ''}${digits.slice(0, split)}.${digits.slice(split)}`);
}

/** Returns the exact sum of decimal texts, without unnecessary zeros. */
export function exactSum(terms: readonly string[]): string {
  const places = Math.max(0, ...terms.map((term) => term.split('.')[1]?.length ?? 0));
  let sum = 0n;
  for (const term of terms) {
    const [whole = '', decimals = ''] = term.split('.');
    sum += BigInt(whole + decimals.padEnd(places, '0'));
  }
  return decimalText(sum, places);
}

/** Number of questions side by side in a table of sums. */
export const COLUMNS = 3;

/**
 * Returns the name of a cell: "n", the row of the term and the column of the question. The sums are in the row and the
 * column after the last ones.
 */
export const cellName = (row: number, column: number): string => `n${row}${column}`;

/**
 * Returns the terms of each sum in a table, by the name of its cell and in the order in which the cells are filled. The
 * sums of the columns come first, then those of the rows, then the total. A single column has only its own sum.
 */
export function tableTerms(columns: readonly (readonly string[])[]): Map<string, string[]> {
  const height = Math.max(...columns.map(({ length }) => length));
  const cells = new Map(columns.map((column, i) => [cellName(height, i), [...column]]));
  if (columns.length < 2) return cells;
  for (let row = 0; row < height; row++) {
    cells.set(
      cellName(row, COLUMNS),
      columns.flatMap((column) => column[row] ?? []),
    );
  }
  return cells.set(cellName(height, COLUMNS), columns.flat());
}

export const tableSums = (columns: readonly (readonly string[])[]): Map<string, string> =>
  new Map([...tableTerms(columns)].map(([name, terms]) => [name, exactSum(terms)]));

/** The answer to a table: typed texts (`ua`) and right answers (`a`) by cell, with thousands separators. */
export interface TableAnswer {
  ua: Record<string, string>;
  a: Record<string, string>;
}

/**
 * Returns the typed texts of a table by cell, without separators. Records of rounds contain only the cells, without
 * `ua` and `a`.
 */
export function typedCells(u: string): Map<string, string> {
  try {
    const answer = JSON.parse(u) as Partial<TableAnswer> | TableAnswer['ua'];
    const cells = typeof answer.ua === 'object' ? answer.ua : answer;
    return new Map(Object.entries(cells).map(([name, text]) => [name, String(text).replaceAll(',', '')]));
  } catch {
    return new Map();
  }
}

/** Returns whether each sum of a table is right, in the order of its cells. Used by phone and server. */
export function tableMarks(columns: readonly (readonly string[])[], u: string): boolean[] {
  const typed = typedCells(u);
  return columns.every(isSum)
    ? [...tableSums(columns)].map(([name, sum]) => isSame(sum, typed.get(name) ?? ''))
    : [false];
}

/** All sums of a table must be right. */
export const isTableRight = (columns: readonly (readonly string[])[], u: string): boolean =>
  tableMarks(columns, u).every(Boolean);

/**
 * An operation table as stored in questions. Headers and cells are separated by commas, and cells are listed row by
 * row.
 */
export interface TabulationQuestion {
  t: string;
  row: string;
  col: string;
  a: string;
}

/** Returns the operator of a whole operation table. In tables with mixed signs, each column header has its own. */
export const operationSign = (t: string): string => ({ plus: '+', minus: '-', multiply: '*', divide: '/' })[t] ?? '';

/** Returns the terms of each cell in an operation table. */
export function operationTerms({ t, row, col }: Omit<TabulationQuestion, 'a'>): string[] {
  const sign = operationSign(t).replace('+', '');
  return row.split(',').flatMap((first) => col.split(',').map((second) => `${first},${sign}${second}`));
}
