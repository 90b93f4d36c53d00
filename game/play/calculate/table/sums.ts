import { thousandSeparator } from '../../../kit/format';
import { exactSum } from '../../../question';
import type { CellPlan } from './grid';

/** Questions that stand side by side in a table. */
export const COLUMNS = 3;

const questionHeads = ['一', '二', '三'] as const;
const termHeads = '①②③④⑤⑥⑦⑧⑨⑩⑪⑫⑬⑭⑮⑯⑰⑱⑲⑳';

/** "n", the row of the term, the column of the question; the row and the column after the last are the sums. */
export const cellName = (row: number, column: number): string => `n${row}${column}`;

/** Names of the sums in the order in which they are filled: of the questions, of the rows, of everything. */
export const sumNames = (terms: number): string[] => [
  ...questionHeads.map((_, column) => cellName(terms, column)),
  ...Array.from({ length: terms }, (_, row) => cellName(row, COLUMNS)),
  cellName(terms, COLUMNS),
];

/** Terms and right sums of a table by the names of their cells, as they are shown. */
export function tableTexts(columns: readonly (readonly string[])[]): {
  terms: Map<string, string>;
  sums: Map<string, string>;
} {
  const terms = new Map<string, string>();
  const count = columns[0]!.length;
  const rows = Array.from({ length: count }, (_, row) => columns.map((column) => column[row]!));
  rows.forEach((row, i) => row.forEach((term, column) => terms.set(cellName(i, column), thousandSeparator(term))));
  const sums = [...columns.map(exactSum), ...rows.map(exactSum), exactSum(rows.flat())];
  return { terms, sums: new Map(sumNames(count).map((name, i) => [name, thousandSeparator(sums[i]!)])) };
}

/** What to write on the headings; the caller has it translated. */
export interface TableWords {
  (text: string): string;
}

/**
 * A table of sums: a row for each term, a column for each question, and places for all sums. With `solutions` there is
 * a further column and row for what the sums should have been; those cells are named after the sum with "_a" behind.
 */
export function tablePlan(count: number, say: TableWords, solutions = false): (CellPlan | undefined)[][] {
  const head = (text: string): CellPlan => ({ role: 'head', text });
  const row = (first: CellPlan, rest: (CellPlan | undefined)[], solution?: CellPlan) => [
    first,
    ...rest,
    ...(solutions ? [solution] : []),
  ];
  const solution = (of: string): CellPlan => ({ role: 'solution', name: `${of}_a` });
  const columns = [...questionHeads.keys()];
  const plan = [
    row(
      head(say('序号')),
      [...questionHeads, '合计'].map((text) => head(say(text))),
      head(say('答案')),
    ),
  ];
  for (let i = 0; i < count; i++) {
    const terms = columns.map((column): CellPlan => ({ role: 'term', name: cellName(i, column) }));
    const sum = cellName(i, COLUMNS);
    plan.push(row(head(termHeads[i] ?? ''), [...terms, { role: 'answer', name: sum }], solution(sum)));
  }
  const sums = [...columns, COLUMNS].map((column) => cellName(count, column));
  plan.push(
    row(
      head(say('合计')),
      sums.map((name): CellPlan => ({ role: 'answer', name })),
    ),
  );
  if (solutions) plan.push(row(head(say('答案')), sums.map(solution)));
  return plan;
}
