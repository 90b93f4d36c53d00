import { isNumber, isRight } from '../protocol/marking';
import { sortOf } from '../protocol/sorts';
import { cellName, COLUMNS, exactSum, isSum, operationTerms, tableTerms, typedCells } from '../protocol/sums';
import { now } from './operation';
import type { Store } from './store';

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
  /** Kind of the question. Only papers have it. */
  group?: string;
}

/** Most mistakes stored for a pupil. The oldest ones are deleted. */
const MOST_MISTAKES = 500;
/** How long corrected mistakes are remembered, in milliseconds. */
const MENDED = 30 * 86_400_000;
const LONGEST_QUESTION = 1000;
const MOST_CELLS = 400;
/** Most calculations taken from one paper, as many as the largest paper has. */
const MOST_CALCULATIONS = 2000;

/**
 * Returns whether a question can be asked again by itself. Numbers to read or to remember can't, because they are new
 * every time.
 */
const isCalculation = (t: string, q: string, a: string) =>
  isNumber(a) && q.length < LONGEST_QUESTION && (q.includes(',') || sortOf(t)?.size === 'number');

/**
 * Splits an operation table into its cells, because each is a calculation of its own. In a grid all numbers together
 * are the question.
 */
function calculationsOf(answer: Answered | null): (Answered | null)[] {
  const [t, row, col, a, u] = [answer?.t, answer?.row, answer?.col, answer?.a, answer?.u].map((value) =>
    String(value ?? ''),
  ) as [string, string, string, string, string];
  if (answer?.q || !row || !col || row.split(',').length * col.split(',').length > MOST_CELLS) return [answer];
  const [right, typed] = [a.split(','), u.split(',')];
  return operationTerms({ t, row, col }).map((q, i) => ({ t, q, a: right[i], u: typed[i] }));
}

const isTable = (answer?: Answered | null) => String(answer?.u ?? '').startsWith('{');

/** Returns whether the running total never falls below 0. Only then can a column or row be asked as it is. */
function staysPositive(terms: readonly string[]): boolean {
  let total = '0';
  return terms.every((term) => !(total = exactSum([total, term])).startsWith('-'));
}

/**
 * Returns the sums of a table as single calculations. The grand total is left out if it is wrong but the pupil has
 * correctly added up their own results. That isn't a further mistake.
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

/** Yields the answers one calculation at a time. The columns of a table are separate questions. */
function* singly(answers: readonly (Answered | null)[]): Generator<Answered | null> {
  for (let i = 0; i < answers.length; i++) {
    if (!isTable(answers[i])) {
      yield* calculationsOf(answers[i]!);
      continue;
    }
    const u = String(answers[i]!.u);
    // Counts the columns by the names of the cells, without the column that has the sums of the rows. Only a single
    // column has no such sums.
    const wide = new Set([...typedCells(u).keys()].map((name) => name.at(-1))).size - 1;
    const columns = answers
      .slice(i, i + Math.min(COLUMNS, Math.max(1, wide)))
      .map((answer) => String(answer?.q).split(','));
    if (columns.every(isSum)) yield* sumsOf(columns, u);
    i += columns.length - 1;
  }
}

type Calculation = Record<'t' | 'q' | 'a' | 'u', string>;

/** Yields the calculations of a paper or round that can be asked again, and `undefined` for all other questions. */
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
 * Stores what was answered wrong. Mistakes that are now answered right lose their `a`, but stay for a while. Otherwise
 * an older result from a phone that was offline would bring them back. Stored dates in the future count as older, because
 * the server's clock was set back since then.
 */
export function noteAnswers(
  store: Store,
  userId: number,
  answers: readonly (Calculation | undefined)[],
  done: string,
): void {
  const wrong: Calculation[] = [];
  const time = now();
  for (const answer of answers) {
    if (!answer) continue;
    if (isRight(answer.a, answer.u))
      store.run(
        `update mistakes set a = '', createdate = ?4 where userId = ?1 and q = ?2 and t = ?3
          and (createdate <= ?4 or createdate > ?5)`,
        ...[userId, answer.q, answer.t, done, time],
      );
    else wrong.push(answer);
  }
  for (const { t, q, a, u } of wrong.slice(-MOST_MISTAKES))
    store.run(
      `insert into mistakes (userId, t, q, a, u, times, createdate) values (?, ?, ?, ?, ?, 1, ?) on conflict do update
        set a = excluded.a, u = excluded.u, times = times + 1, createdate = excluded.createdate
        where createdate <= excluded.createdate or createdate > ?`,
      ...[userId, t, q, a, u.slice(0, 100), done, time],
    );
  if (!wrong.length) return;
  store.run(
    `delete from mistakes where userId = ?1 and (a = '' and createdate < ?3 or (createdate, id) <=
      (select createdate, id from mistakes where userId = ?1 and a <> '' order by createdate desc, id desc
        limit 1 offset ?2))`,
    ...[userId, MOST_MISTAKES, now(new Date(Date.now() - MENDED))],
  );
}
