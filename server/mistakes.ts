import { isNumber, isRight } from '../protocol/marking';
import { now } from './operation';
import type { Store } from './store';

/** An answered question, as papers and rounds hold it. */
export interface Answered {
  t?: unknown;
  q?: unknown;
  a?: unknown;
  u?: unknown;
}

/** The newest mistakes of a pupil are kept. */
const mostMistakes = 500;
const longestQuestion = 1000;

/** Calculations can be asked again by themselves; numbers to read or to remember are new every time. */
const isCalculation = (t: string, q: string, a: string) =>
  isNumber(a) && q.length < longestQuestion && (q.includes(',') || /^(pow|sqrt|up)/.test(t));

/** Notes what was answered wrongly, and forgets what is right by now. */
export function noteAnswers(store: Store, userId: number, answers: readonly (Answered | null)[]): void {
  let isLonger = false;
  for (const answer of answers) {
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
