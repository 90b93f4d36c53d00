import { day } from './operation';
import type { Store } from './store';

export const dayBefore = (date: Date, days: number) =>
  day(new Date(date.getFullYear(), date.getMonth(), date.getDate() - days));

/** Returns the first day of the period that a ranking covers. Weeks begin on Monday. */
const starts = {
  today: (today: Date) => day(today),
  week: (today: Date) => dayBefore(today, (today.getDay() + 6) % 7),
  month: (today: Date) => day(today).slice(0, 8) + '01',
  year: (today: Date) => day(today).slice(0, 5) + '01-01',
  all: () => '',
};
export type Period = keyof typeof starts;

const boards = {
  checkIn: ['week', 'month', 'year', 'all'],
  game: ['today', 'week', 'all'],
} as const satisfies Record<string, readonly Period[]>;
type Kind = keyof typeof boards;

/** Number of places that are sent. The pupil's own is always included. */
export const MOST_PLACES = 100;

/**
 * Counts a round or check-in for the rankings. These keep one row for each child and period, which is reset when a new
 * period begins, or when the server's clock was set back. So the results of years are never read again. Call it only in
 * the transaction that stores the round or check-in.
 */
export function countFor(
  store: Store,
  [kind, name]: [Kind, string],
  userId: number,
  { score = null, done = new Date() }: { score?: number | null; done?: Date } = {},
): void {
  for (const period of boards[kind])
    store.run(
      `insert into ranks values (?, ?, ?, ?, ?, 1) on conflict do update set
        score = iif(since = excluded.since, max(ifnull(score, excluded.score), ifnull(excluded.score, score)),
          excluded.score),
        times = iif(since = excluded.since, times + 1, 1), since = excluded.since
        where excluded.since >= since or since > ?`,
      ...[`${kind} ${name}`, period, userId, starts[period](done), score, starts[period](new Date())],
    );
}

export interface Place {
  ranking: number;
  userId: number;
  realname: string;
  avatar: string;
  score: number;
  times: number;
}

/**
 * Returns the first places of a school, and the pupil's own. `everybody`: includes pupils who have done nothing yet.
 */
export function placesIn(
  store: Store,
  [kind, name]: [Kind, string],
  asked: string | undefined,
  { by, user, everybody }: { by: 'score' | 'times'; user: { id: number; schoolId: number }; everybody?: boolean },
): Place[] {
  const period = boards[kind].find((one) => one === asked) ?? 'all';
  const places = store.all<Place>(
    `select rank() over (order by ifnull(${by}, 0) desc) as ranking, id as userId, realname, avatar,
        ifnull(score, 0) as score, ifnull(times, 0) as times
      from users ${everybody ? 'left' : ''} join ranks on board = ? and period = ? and userId = id and since = ?
      where schoolId = ? and identity = 'student' order by ranking, id`,
    ...[`${kind} ${name}`, period, starts[period](new Date()), user.schoolId],
  );
  return places.filter(({ userId }, i) => i < MOST_PLACES || userId === user.id);
}
