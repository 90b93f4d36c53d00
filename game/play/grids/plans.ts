import { cellName, COLUMNS, operationSign, tableSums, type TabulationQuestion } from '../../../protocol/sums';
import { writeTerm } from '../../../protocol/writing';
import { thousandSeparator } from '../../kit/format';
import type { CellPlan } from './grid';

/** A table that the pupil fills in. */
export interface TablePlan {
  rows: (CellPlan | undefined)[][];
  /** Right answers by the names of their cells, in the order in which they are filled. */
  answers: Map<string, string>;
  /** Whether the last row shows the sums of the rows above. */
  hasSums?: boolean;
}

const questionHeads = ['一', '二', '三'] as const;
const termHeads = '①②③④⑤⑥⑦⑧⑨⑩⑪⑫⑬⑭⑮⑯⑰⑱⑲⑳';

/**
 * Returns a table of sums side by side, with a row for each term, a column for each question, and cells for all sums.
 * `say` translates the headings.
 *
 * With `solutions` there is a further column and row with the right sums. Their cells have the name of the sum followed
 * by "_a".
 */
export function sumPlan(
  columns: readonly (readonly string[])[],
  say: (text: string) => string,
  solutions = false,
): TablePlan {
  const answers = tableSums(columns);
  const height = Math.max(...columns.map(({ length }) => length));
  const head = (text: string): CellPlan => ({ role: 'head', text });
  const sum = (row: number, column: number): CellPlan => ({ role: 'answer', name: cellName(row, column) });
  const solution = (row: number, column: number): CellPlan => {
    const name = cellName(row, column);
    return { role: 'solution', name: `${name}_a`, text: thousandSeparator(answers.get(name) ?? '') };
  };
  /** A single question needs no column of totals. */
  const last = columns.length > 1 ? [COLUMNS] : [];
  const all = [...columns.keys(), ...last];

  const rows: (CellPlan | undefined)[][] = [
    ['序号', ...questionHeads.slice(0, columns.length), ...(last.length ? ['合计'] : [])].map((text) =>
      head(say(text)),
    ),
  ];
  for (let row = 0; row < height; row++) {
    const terms = columns.map((column): CellPlan => ({ role: 'term', text: thousandSeparator(column[row] ?? '') }));
    rows.push([head(termHeads[row] ?? ''), ...terms, ...last.map((column) => sum(row, column))]);
  }
  rows.push([head(say('合计')), ...all.map((column) => sum(height, column))]);
  if (solutions) {
    rows.forEach((cells, i) =>
      cells.push(i ? (last.length && i <= height ? solution(i - 1, COLUMNS) : undefined) : head(say('答案'))),
    );
    rows.push([head(say('答案')), ...all.map((column) => solution(height, column))]);
  }
  return { rows, answers, hasSums: !solutions };
}

/** Returns a table that combines each row header with each column header. */
export function operationPlan({ t, row, col, a }: TabulationQuestion): TablePlan {
  const [rowHeads, colHeads, cells] = [row, col, a].map((list) => list.split(',')) as [string[], string[], string[]];
  const sign = writeTerm(operationSign(t));
  const colText = (text: string) => (sign || text.startsWith('-') ? '' : '+') + thousandSeparator(text);
  const name = (i: number, j: number) => `c${i}_${j}`;
  return {
    rows: [
      [{ role: 'head', text: sign }, ...colHeads.map((text): CellPlan => ({ role: 'bead', text: colText(text) }))],
      ...rowHeads.map((text, i): CellPlan[] => [
        { role: 'bead', text: thousandSeparator(text) },
        ...colHeads.map((_, j): CellPlan => ({ role: 'answer', name: name(i, j) })),
      ]),
    ],
    answers: new Map(cells.map((text, i) => [name(Math.floor(i / colHeads.length), i % colHeads.length), text])),
  };
}
