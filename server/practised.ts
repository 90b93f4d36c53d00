import { pointsOf, Points } from '../protocol/points';
import { PRACTICE_DAYS, type Question, type QuestionTemplate, type Reply } from '../protocol/records';
import type { Answered } from './mistakes';
import type { Store } from './store';

/** Characters of a paper whose points are looked for: as many as the largest that is given out has. */
const MOST_ASKED = 300_000;

interface Practised {
  isRight: boolean;
  points: string[];
}

/** The questions of a paper with how they were answered, as rounds hold theirs. */
export const answeredIn = (
  questions: readonly (Question | null)[],
  templates: readonly (QuestionTemplate | null)[],
  replies: readonly Reply[],
): Answered[] =>
  questions.map((question, i) => ({ ...question, u: replies[i]?.u, r: replies[i]?.r, group: templates[i]?.group }));

/** What was practised, one question at a time. */
export function* practisedIn(answers: readonly (Answered | null)[]): Generator<Practised> {
  let left = MOST_ASKED;
  for (const answer of answers) {
    if (typeof answer?.q !== 'string' || !answer.r) continue;
    const { t, q, r, group } = answer;
    left -= q.length;
    yield { isRight: r === 'T', points: left < 0 ? [] : pointsOf({ t: String(t), q }, group) };
  }
}

/**
 * Adds up how a pupil's day went: all its questions together (''), and those of each point. The newest days are kept, for
 * the analysis. Only inside the transaction that stores the paper or round.
 */
export function notePractised(store: Store, userId: number, done: string, answers: readonly Practised[]): void {
  if (!answers.length) return;
  const points = new Points();
  for (const answer of answers) points.count(['', ...answer.points], answer.isRight);
  for (const { type, rightCount, wrongCount } of points.list)
    store.run(
      `insert into practised values (?, ?, ?, ?, ?) on conflict do update set
        qright = qright + excluded.qright, qwrong = qwrong + excluded.qwrong`,
      ...[userId, done.slice(0, 10), type, rightCount, wrongCount],
    );
  store.run(
    `delete from practised where userId = ?1 and date <=
      (select date from practised where userId = ?1 and point = '' order by date desc limit 1 offset ?2)`,
    ...[userId, PRACTICE_DAYS],
  );
}
