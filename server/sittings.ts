import { PASS_RATE } from '../protocol/records';
import { now } from './operation';
import type { Store } from './store';

/**
 * Keeps the newest values, because an older result may come later from another phone. A stored date in the future (?2 is
 * the current time) is from before the server's clock was set back, so it counts as older.
 */
const latest = ['paperId', 'qright', 'qwrong', 'usetime', 'createdate']
  .map((field) => `${field} = iif(excluded.createdate >= createdate or createdate > ?2, excluded.${field}, ${field})`)
  .join();

/**
 * Sums up a paper in one row of `sittings`, with its best rate and its latest result. Pupils have a thousand papers
 * after some years, and screens only need to know how each one went.
 */
const note = `insert into sittings select userId, kind, refId, partId, rate, 1, iif(rate >= ${PASS_RATE}, createdate, ''),
    id, qright, qwrong, usetime, createdate from papers
    where id = ?1
  on conflict do update set rate = max(rate, excluded.rate), times = times + 1,
    passTime = iif(passTime = '', excluded.passTime, passTime), ${latest}`;

/** Marks a homework as done when each of its parts has a result. */
const finish = `update userHomeworks as u set isDone = 1 where isDone = 0 and userId = ? and hwId = ? and not exists (
  select 1 from homeworks h, json_each(h.parts) p where h.id = hwId and not exists (
    select 1 from sittings s where s.userId = u.userId and kind = 'homework' and refId = cast(hwId as text)
      and partId = json_extract(p.value, '$.id')))`;

/** Updates the summary of a paper that earns stars. Call it only in the transaction that stores the paper. */
export function noteSitting(store: Store, paperId: number, userId: number, hwId?: number): void {
  store.run(note, paperId, now());
  if (hwId !== undefined) store.run(finish, userId, hwId);
}
