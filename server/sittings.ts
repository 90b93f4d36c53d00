import { PASS_RATE } from '../protocol/records';
import type { Store } from './store';

/** From another phone one may come later that was done earlier. */
const latest = ['paperId', 'qright', 'qwrong', 'usetime', 'createdate']
  .map((field) => `${field} = iif(excluded.createdate >= createdate, excluded.${field}, ${field})`)
  .join();

/**
 * A pupil has a thousand papers after some years. Screens ask how each one went, not for all the times that it was done:
 * that stands in `sittings`, one row a paper, with the best rate and the latest result. Mistakes that are done again don't
 * change how a test went; in homework they belong to the part's result.
 */
const note = `insert into sittings select userId, kind, refId, partId, rate, 1, iif(rate >= ${PASS_RATE}, createdate, ''),
    id, qright, qwrong, usetime, createdate from papers
    where id = ? and (mode <> 'redo' or kind in ('homework', 'chapter'))
  on conflict do update set rate = max(rate, excluded.rate), times = times + 1,
    passTime = iif(passTime = '', excluded.passTime, passTime), ${latest}`;

/** A homework is done when each of its parts has a result. */
const finish = `update userHomeworks as u set isDone = 1 where isDone = 0 and userId = ? and hwId = ? and not exists (
  select 1 from homeworks h, json_each(h.parts) p where h.id = hwId and not exists (
    select 1 from sittings s where s.userId = u.userId and kind = 'homework' and refId = cast(hwId as text)
      and partId = json_extract(p.value, '$.id')))`;

/** Only inside the transaction that stores the paper. */
export function noteSitting(store: Store, paperId: number, userId: number, hwId?: number): void {
  store.run(note, paperId);
  if (hwId !== undefined) store.run(finish, userId, hwId);
}
