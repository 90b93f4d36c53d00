import { singly, type Answered } from '../protocol/answered';
import { isTable } from '../protocol/kinds';
import { isNumber, isRight } from '../protocol/marking';
import { sortOf } from '../protocol/sorts';
import { exactSum } from '../protocol/sums';
import { now } from './operation';
import type { Store } from './store';

/** Most mistakes stored for a pupil. The oldest ones are deleted. */
const MOST_MISTAKES = 500;
/** How long corrected mistakes are remembered, in milliseconds. */
const MENDED = 30 * 86_400_000;
const LONGEST_QUESTION = 1000;
/** Most calculations taken from one paper, as many as the largest paper has. */
const MOST_CALCULATIONS = 2000;

/**
 * Returns whether a question can be asked again by itself. Numbers to read or to remember can't, because they are new
 * every time.
 */
const isCalculation = (t: string, q: string, a: string) =>
  isNumber(a) && q.length < LONGEST_QUESTION && (q.includes(',') || sortOf(t)?.size === 'number');

/** Returns whether the running total never falls below 0. Only then can a column or row be asked as it is. */
function staysPositive(terms: readonly string[]): boolean {
  let total = '0';
  return terms.every((term) => !(total = exactSum([total, term])).startsWith('-'));
}

type Calculation = Record<'t' | 'q' | 'a' | 'u', string>;

/**
 * Yields the calculations of a paper or round that can be asked again, and `undefined` for all other questions. An empty
 * answer is a mistake if the pupil saw the question.
 */
export function* calculationsIn(answers: readonly (Answered | null)[]): Generator<Calculation | undefined> {
  let left = MOST_CALCULATIONS;
  for (const { t, q, a, u, r, group } of singly(answers)) {
    if (!left--) return;
    const isAnswered = u || r === 'F';
    const canBeAsked = isCalculation(t, q, a) && (!isTable(group) || staysPositive(q.split(',')));
    yield isAnswered && canBeAsked ? { t, q, a, u } : undefined;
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
  // If the same calculation was asked several times, the last answer counts.
  const latest = new Map(answers.flatMap((answer) => (answer ? [[`${answer.t} ${answer.q}`, answer]] : [])));
  for (const answer of latest.values()) {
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
