import { singly, type Answered } from '../protocol/answered';
import { pointsOf, Points } from '../protocol/points';
import { PRACTICE_DAYS } from '../protocol/records';
import type { Store } from './store';

/** Most characters of a paper that are searched for practised points, as many as the largest paper has. */
const MOST_ASKED = 300_000;

interface Practised {
  isRight: boolean;
  points: string[];
}

/**
 * Yields what was practised. The total of all questions ('') counts a table as often as its result does. The points
 * count each of its sums, and leave out questions that the pupil never came to.
 */
export function* practisedIn(answers: readonly (Answered | null)[]): Generator<Practised> {
  for (const answer of answers)
    if (typeof answer?.q === 'string' && answer.r) yield { isRight: answer.r === 'T', points: [''] };
  let left = MOST_ASKED;
  for (const answer of singly(answers)) {
    if (!answer.r) continue;
    left -= answer.q.length;
    if (left < 0) return;
    yield { isRight: answer.r === 'T', points: pointsOf(answer, answer.group) };
  }
}

/**
 * Adds answers to a pupil's totals for the day: one total for all questions (''), and one for each point. Each keeps the
 * newest days on which it was practised, and adds older ones to a total without a date. Call it only in the transaction
 * that stores the paper or round.
 */
export function notePractised(store: Store, userId: number, done: string, answers: readonly Practised[]): void {
  if (!answers.length) return;
  const points = new Points();
  for (const answer of answers) points.count(answer.points, answer.isRight);
  const add = (date: string, point: string, right: number, wrong: number) =>
    store.run(
      `insert into practised values (?, ?, ?, ?, ?) on conflict do update set
        qright = qright + excluded.qright, qwrong = qwrong + excluded.qwrong`,
      ...[userId, date, point, right, wrong],
    );
  for (const { type, rightCount, wrongCount } of points.list) add(done.slice(0, 10), type, rightCount, wrongCount);
  // These answers have added one day at most to each point, so only its oldest day can be too many.
  const old = store.all<{ date: string; point: string; qright: number; qwrong: number }>(
    `select min(date) as date, point, qright, qwrong from practised where userId = ? and date <> ''
      group by point having count(*) > ?`,
    ...[userId, PRACTICE_DAYS],
  );
  for (const { date, point, qright, qwrong } of old) {
    add('', point, qright, qwrong);
    store.run('delete from practised where userId = ? and date = ? and point = ?', userId, date, point);
  }
}
