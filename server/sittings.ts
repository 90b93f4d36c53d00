import { PASS_RATE } from '../protocol/records';
import type { Store } from './store';

/** From another phone one may come later that was done earlier. */
const latest = ['paperId', 'qright', 'qwrong', 'usetime', 'createdate']
  .map((field) => `${field} = iif(excluded.createdate >= createdate, excluded.${field}, ${field})`)
  .join();

/**
 * A pupil has a thousand papers after some years. Screens ask how each one went, not for all the times that it was done:
 * that stands in `sittings`, one row a paper, with the best rate and the latest result.
 */
const note = (which: string) =>
  `insert into sittings select userId, kind, refId, partId, rate, 1, iif(rate >= ${PASS_RATE}, createdate, ''), id, qright,
      qwrong, usetime, createdate from papers ${which}
    on conflict do update set rate = max(rate, excluded.rate), times = times + 1,
      passTime = iif(passTime = '', excluded.passTime, passTime), ${latest}`;

/** Mistakes that are done again don't change how a test went; in homework they belong to the part's result. */
const counts = `(mode <> 'redo' or kind in ('homework', 'chapter'))`;
const noteOne = note(`where id = ? and ${counts}`);

/** A homework is done when each of its parts has a result. An earlier version never noticed, so the data's update does. */
export const finishHomeworks = `update userHomeworks as u set isDone = 1 where isDone = 0 and not exists (
  select 1 from homeworks h, json_each(h.parts) p where h.id = hwId and not exists (
    select 1 from sittings s where s.userId = u.userId and kind = 'homework' and refId = cast(hwId as text)
      and partId = json_extract(p.value, '$.id')))`;

/** Only inside the transaction that stores the paper. */
export function noteSitting(store: Store, paperId: number, userId: number, hwId?: number): void {
  store.run(noteOne, paperId);
  if (hwId !== undefined) store.run(`${finishHomeworks} and userId = ? and hwId = ?`, userId, hwId);
}

/** For data of earlier versions. Papers are read as they lie in the file, a hard disk needs hours for another order. */
export function fillSittings(store: Store): void {
  store.run(note(`not indexed where ${counts} order by id`));
}
