import { isTable, questionKindOf, spansOf } from './kinds';
import { isNumber, isRight, isSame } from './marking';
import type { Flag, Question, QuestionTemplate, Reply } from './records';
import { cellName, COLUMNS, exactSum, isSum, operationTerms, tableTerms, typedCells } from './sums';

/** An answered question, as papers and rounds store it. */
export interface Answered {
  t?: unknown;
  q?: unknown;
  a?: unknown;
  u?: unknown;
  /** Headings of an operation table, or the size of a grid. */
  row?: unknown;
  col?: unknown;
  /** "T" or "F" once the question has been answered. */
  r?: unknown;
  /** Kind of the question. */
  group?: string;
  /** Whether the time was up before the pupil came to the question. */
  isUnreached?: boolean;
}

/** A question with its answer. In a table, each sum is a question of its own. */
export interface SingleAnswer extends Pick<Question, 't' | 'q' | 'a'> {
  u: string;
  /** Empty if the question hasn't been answered. */
  r: Flag | '';
  group: string;
  /** Index of the question in its paper. All sums of a table have the index of its first column. */
  slot: number;
}

type Sum = Pick<SingleAnswer, 't' | 'q' | 'a' | 'u'>;

/** Most cells of an operation table that are separate questions. Larger ones come only from other programs. */
const MOST_CELLS = 400;

/** Returns the questions of a paper with their answers, in the form in which rounds store theirs. */
export const answeredIn = (
  questions: readonly (Question | null)[],
  templates: readonly (QuestionTemplate | null)[],
  replies: readonly (Reply | undefined)[],
): Answered[] =>
  questions.map((question, i) => {
    const reply = replies[i];
    // Rounds don't store the time of each answer, but they contain only questions that were answered.
    const isUnreached = !reply || (reply.m === 0 && !reply.u && !reply.h);
    return { ...question, u: reply?.u, r: reply?.r, group: templates[i]?.group ?? '', isUnreached };
  });

/**
 * Returns the sums of a table. The grand total is left out if it is wrong but the pupil has correctly added up their own
 * results, because that isn't a further mistake.
 */
function sumsOf(columns: readonly string[][], u: string): Sum[] {
  const typed = typedCells(u);
  const height = Math.max(...columns.map(({ length }) => length));
  const total = cellName(height, COLUMNS);
  return [...tableTerms(columns)].flatMap(([name, terms]) => {
    const given = typed.get(name) ?? '';
    const asked = name === total ? columns.map(exactSum) : terms;
    const a = exactSum(asked);
    if (name === total && !isRight(a, given)) {
      const rows = Array.from({ length: height }, (_, row) => cellName(row, COLUMNS));
      const found = [columns.map((_, i) => cellName(height, i)), rows]
        .map((names) => names.map((one) => typed.get(one) ?? ''))
        .filter((list) => list.every(isNumber));
      if (found.some((list) => isRight(exactSum(list), given))) return [];
    }
    return { t: asked.some((term) => term.startsWith('-')) ? 'minus' : 'plus', q: asked.join(), a, u: given };
  });
}

/** Returns the cells of an operation table, or `undefined` for other questions. */
function cellsOf({ t, row, col, a, u }: Sum & Record<'row' | 'col', string>, group: string): Sum[] | undefined {
  if (questionKindOf(group)?.asks !== 'operations' || !row || !col) return undefined;
  if (row.split(',').length * col.split(',').length > MOST_CELLS) return undefined;
  const [right, typed] = [a.split(','), u.split(',')];
  return operationTerms({ t, row, col }).map((q, i) => ({ t, q, a: right[i] ?? '', u: typed[i] ?? '' }));
}

function textsOf(answer: Answered | null | undefined) {
  const [t, q, a, u, row, col] = [answer?.t, answer?.q, answer?.a, answer?.u, answer?.row, answer?.col].map((value) =>
    String(value ?? ''),
  ) as [string, string, string, string, string, string];
  return { t, q, a, u, row, col };
}

/**
 * Yields the answers of a paper or round one by one, and those to a table one sum at a time. Questions that the pupil
 * didn't reach, and empty cells of tables, are left out unless `isWhole` is true.
 */
export function* singly(answers: readonly (Answered | null)[], isWhole = false): Generator<SingleAnswer> {
  const spans = spansOf(answers.map((answer) => answer?.group ?? ''));
  for (let slot = 0; slot < answers.length; slot++) {
    const { group = '', r, isUnreached } = answers[slot] ?? {};
    if (isUnreached && !isWhole) continue;
    const { row, col, ...single } = textsOf(answers[slot]);
    const mark = r === 'T' || r === 'F' ? r : '';
    const together = isTable(group) ? answers.slice(slot, slot + spans[slot]!) : [];
    const columns = together.map((column) => textsOf(column).q.split(','));
    const isSums = columns.length > 0 && columns.every(isSum);
    const sums = isSums ? sumsOf(columns, single.u) : cellsOf({ ...single, row, col }, group);
    if (!sums) yield { ...single, r: mark, group, slot };
    for (const sum of sums ?? [])
      if (sum.u || isWhole) yield { ...sum, r: mark && (isSame(sum.a, sum.u) ? 'T' : 'F'), group, slot };
    if (isSums) slot += columns.length - 1;
  }
}
