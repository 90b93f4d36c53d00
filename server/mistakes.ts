import { isNumber, isRight } from '../protocol/marking';
import { operationTerms } from '../protocol/sums';
import { now } from './operation';
import type { Store } from './store';

/** An answered question, as papers and rounds hold it. */
export interface Answered {
  t?: unknown;
  q?: unknown;
  a?: unknown;
  u?: unknown;
  /** Of an operation table. */
  row?: unknown;
  col?: unknown;
}

/** The newest mistakes of a pupil are kept. */
const mostMistakes = 500;
const longestQuestion = 1000;
const mostCells = 400;

/** Calculations can be asked again by themselves; numbers to read or to remember are new every time. */
const isCalculation = (t: string, q: string, a: string) =>
  isNumber(a) && q.length < longestQuestion && (q.includes(',') || /^(pow|sqrt|up)/.test(t));

/** Each cell of an operation table is a calculation of its own. */
function calculationsOf(answer: Answered | null): (Answered | null)[] {
  const [t, row, col, a, u] = [answer?.t, answer?.row, answer?.col, answer?.a, answer?.u].map((value) =>
    String(value ?? ''),
  ) as [string, string, string, string, string];
  if (!row || !col || row.split(',').length * col.split(',').length > mostCells) return [answer];
  const [right, typed] = [a.split(','), u.split(',')];
  return operationTerms({ t, row, col }).map((q, i) => ({ t, q, a: right[i], u: typed[i] }));
}

/** Notes what was answered wrongly, and forgets what is right by now. */
export function noteAnswers(store: Store, userId: number, answers: readonly (Answered | null)[]): void {
  let isLonger = false;
  for (const answer of answers.flatMap(calculationsOf)) {
    const [t, q, a, u] = [answer?.t, answer?.q, answer?.a, answer?.u].map((value) => String(value ?? ''));
    // The cells of a table belong to three questions.
    if (!u || u.startsWith('{') || !isCalculation(t!, q!, a!)) continue;
    if (isRight(a!, u)) {
      store.run('delete from mistakes where userId = ? and q = ? and t = ?', userId, q!, t!);
      continue;
    }
    store.run(
      `insert into mistakes (userId, t, q, a, u, times, createdate) values (?, ?, ?, ?, ?, 1, ?) on conflict do update
        set u = excluded.u, times = times + 1, createdate = excluded.createdate`,
      ...[userId, t!, q!, a!, u.slice(0, 100), now()],
    );
    isLonger = true;
  }
  if (!isLonger) return;
  store.run(
    `delete from mistakes where userId = ?1 and id <=
      (select id from mistakes where userId = ?1 order by id desc limit 1 offset ?2)`,
    userId,
    mostMistakes,
  );
}
