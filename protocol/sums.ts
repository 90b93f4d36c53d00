import { columnLimits } from './limits';
import { isNumber, isSame, normalizeAnswer, unsigned } from './marking';

/** Whether all terms are signed numbers, and few and short enough for a table. */
export const isSum = (terms: readonly string[]): boolean =>
  terms.length <= columnLimits.terms &&
  terms.every((term) => term.length <= columnLimits.term && isNumber(unsigned(term)));

/** A whole number with its point set so many places from the end: 305 with 2 is "3.05". */
export function decimalText(value: bigint, places: number): string {
  const digits = String(value < 0n ? -value : value).padStart(places + 1, '0');
  const split = digits.length - places;
  return normalizeAnswer(`${value < 0n ? '-' : ''}${digits.slice(0, split)}.${digits.slice(split)}`);
}

/** The sum of decimal texts, with all its digits and no needless zeros. */
export function exactSum(terms: readonly string[]): string {
  const places = Math.max(0, ...terms.map((term) => term.split('.')[1]?.length ?? 0));
  let sum = 0n;
  for (const term of terms) {
    const [whole = '', decimals = ''] = term.split('.');
    sum += BigInt(whole + decimals.padEnd(places, '0'));
  }
  return decimalText(sum, places);
}

/** Questions that stand side by side in a table of sums. */
export const COLUMNS = 3;

/** "n", the row of the term, the column of the question; the row and the column after the last are the sums. */
export const cellName = (row: number, column: number): string => `n${row}${column}`;

/**
 * What a table asks for: the terms to add up, by the names of its cells and in the order in which they are filled. First
 * come the columns, then the rows, then everything. A single column has only its own sum.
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

/** The answer to a table: what was typed (`ua`) and what was right (`a`), by cell, with the separators of thousands. */
export interface TableAnswer {
  ua: Record<string, string>;
  a: Record<string, string>;
}

/** What was typed into a table, as plain texts. The records of rounds hold the cells alone. */
export function typedCells(u: string): Map<string, string> {
  try {
    const answer = JSON.parse(u) as Partial<TableAnswer> | TableAnswer['ua'];
    const cells = typeof answer.ua === 'object' ? answer.ua : answer;
    return new Map(Object.entries(cells).map(([name, text]) => [name, String(text).replaceAll(',', '')]));
  } catch {
    return new Map();
  }
}

/** Whether each sum of a table is right, in the order of its cells: for phone and server alike. */
export function tableMarks(columns: readonly (readonly string[])[], u: string): boolean[] {
  const typed = typedCells(u);
  return columns.every(isSum)
    ? [...tableSums(columns)].map(([name, sum]) => isSame(sum, typed.get(name) ?? ''))
    : [false];
}

/** All sums of a table must be right. */
export const isTableRight = (columns: readonly (readonly string[])[], u: string): boolean =>
  tableMarks(columns, u).every(Boolean);

/** An operation table as questions hold it: headers and cells joined by commas, the cells row by row. */
export interface TabulationQuestion {
  t: string;
  row: string;
  col: string;
  a: string;
}

/** What a whole operation table does. Column headers of mixed sums have their own signs. */
export const operationSign = (t: string): string => ({ plus: '+', minus: '-', multiply: '*', divide: '/' })[t] ?? '';

/** The terms of each cell of an operation table. */
export function operationTerms({ t, row, col }: Omit<TabulationQuestion, 'a'>): string[] {
  const sign = operationSign(t).replace('+', '');
  return row.split(',').flatMap((first) => col.split(',').map((second) => `${first},${sign}${second}`));
}
