import { isNumber, isRight } from '../protocol/marking';
import { sortOf } from '../protocol/sorts';
import { cellName, COLUMNS, exactSum, isSum, operationTerms, tableTerms, typedCells } from '../protocol/sums';
import { now } from './operation';
import type { Store } from './store';

/** An answered question, as papers and rounds hold it. */
export interface Answered {
  t?: unknown;
  q?: unknown;
  a?: unknown;
  u?: unknown;
  /** The headings of an operation table, or the size of a grid. */
  row?: unknown;
  col?: unknown;
  /** "T" or "F" once it was answered. */
  r?: unknown;
  /** The kind of the question, in papers. */
  group?: string;
}

/** The newest mistakes of a pupil are kept. */
const MOST_MISTAKES = 500;
/** Milliseconds for which mended ones are known. */
const MENDED = 30 * 86_400_000;
const LONGEST_QUESTION = 1000;
const MOST_CELLS = 400;
/** Of one paper: as many as the largest that is given out has. */
const MOST_CALCULATIONS = 2000;

/** Calculations can be asked again by themselves; numbers to read or to remember are new every time. */
const isCalculation = (t: string, q: string, a: string) =>
  isNumber(a) && q.length < LONGEST_QUESTION && (q.includes(',') || sortOf(t)?.size === 'number');

/** Each cell of an operation table is a calculation of its own. In a grid the numbers are the question. */
function calculationsOf(answer: Answered | null): (Answered | null)[] {
  const [t, row, col, a, u] = [answer?.t, answer?.row, answer?.col, answer?.a, answer?.u].map((value) =>
    String(value ?? ''),
  ) as [string, string, string, string, string];
  if (answer?.q || !row || !col || row.split(',').length * col.split(',').length > MOST_CELLS) return [answer];
  const [right, typed] = [a.split(','), u.split(',')];
  return operationTerms({ t, row, col }).map((q, i) => ({ t, q, a: right[i], u: typed[i] }));
}

const isTable = (answer?: Answered | null) => String(answer?.u ?? '').startsWith('{');

/** Columns and rows may be asked as they stand, as long as nothing falls below 0 on the way. */
function staysPositive(terms: readonly string[]): boolean {
  let total = '0';
  return terms.every((term) => !(total = exactSum([total, term])).startsWith('-'));
}

/**
 * Each sum of a table is a calculation of its own. The last one adds up what the pupil has found for the columns, or for
 * the rows: who has done that well has made no further mistake.
 */
function sumsOf(columns: readonly string[][], u: string): Answered[] {
  const typed = typedCells(u);
  const height = Math.max(...columns.map(({ length }) => length));
  const total = cellName(height, COLUMNS);
  return [...tableTerms(columns)].flatMap(([name, terms]) => {
    const given = typed.get(name) ?? '';
    let asked = terms;
    if (name === total) {
      const rows = Array.from({ length: height }, (_, row) => cellName(row, COLUMNS));
      const found = [columns.map((_, i) => cellName(height, i)), rows];
      const sums = found
        .map((names) => names.map((one) => typed.get(one) ?? ''))
        .filter((list) => list.every(isNumber));
      asked = columns.map(exactSum);
      const a = exactSum(asked);
      if (!isRight(a, given) && sums.some((list) => isRight(exactSum(list), given))) return [];
    }
    if (!staysPositive(asked)) return [];
    const t = asked.some((term) => term.startsWith('-')) ? 'minus' : 'plus';
    return { t, q: asked.join(), a: exactSum(asked), u: given };
  });
}

/** What was answered, one calculation at a time. The columns of a table are questions of their own. */
function* singly(answers: readonly (Answered | null)[]): Generator<Answered | null> {
  for (let i = 0; i < answers.length; i++) {
    if (!isTable(answers[i])) {
      yield* calculationsOf(answers[i]!);
      continue;
    }
    const u = String(answers[i]!.u);
    // Cells are named after their columns; only a single column has no sums beside it.
    const wide = new Set([...typedCells(u).keys()].map((name) => name.at(-1))).size - 1;
    const columns = answers
      .slice(i, i + Math.min(COLUMNS, Math.max(1, wide)))
      .map((answer) => String(answer?.q).split(','));
    if (columns.every(isSum)) yield* sumsOf(columns, u);
    i += columns.length - 1;
  }
}

type Calculation = Record<'t' | 'q' | 'a' | 'u', string>;

/** What can be asked again of a paper or round; nothing in place of what can't. */
export function* calculationsIn(answers: readonly (Answered | null)[]): Generator<Calculation | undefined> {
  let left = MOST_CALCULATIONS;
  for (const answer of singly(answers)) {
    if (!left--) return;
    const [t, q, a, u] = [answer?.t, answer?.q, answer?.a, answer?.u].map((value) => String(value ?? '')) as [
      string,
      string,
      string,
      string,
    ];
    yield u && isCalculation(t, q, a) ? { t, q, a, u } : undefined;
  }
}

/**
 * Notes what was answered wrongly, and what is right by now: that one has no answer any more. It stays for a while, so that
 * what was done before, on a phone without a network, doesn't bring it back.
 */
export function noteAnswers(
  store: Store,
  userId: number,
  answers: readonly (Calculation | undefined)[],
  done: string,
): void {
  const wrong: Calculation[] = [];
  for (const answer of answers) {
    if (!answer) continue;
    if (isRight(answer.a, answer.u))
      store.run(
        `update mistakes set a = '', createdate = ?4 where userId = ?1 and q = ?2 and t = ?3 and createdate <= ?4`,
        ...[userId, answer.q, answer.t, done],
      );
    else wrong.push(answer);
  }
  for (const { t, q, a, u } of wrong.slice(-MOST_MISTAKES))
    store.run(
      `insert into mistakes (userId, t, q, a, u, times, createdate) values (?, ?, ?, ?, ?, 1, ?) on conflict do update
        set a = excluded.a, u = excluded.u, times = times + 1, createdate = excluded.createdate
        where createdate <= excluded.createdate`,
      ...[userId, t, q, a, u.slice(0, 100), done],
    );
  if (!wrong.length) return;
  store.run(
    `delete from mistakes where userId = ?1 and (a = '' and createdate < ?3 or (createdate, id) <=
      (select createdate, id from mistakes where userId = ?1 and a <> '' order by createdate desc, id desc
        limit 1 offset ?2))`,
    ...[userId, MOST_MISTAKES, now(new Date(Date.now() - MENDED))],
  );
}
