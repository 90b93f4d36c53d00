import { PASS_RATE } from '../protocol/records';
import type { Store } from './store';

/**
 * A pupil has a thousand papers after some years. Screens ask how each one went, not for all the times that it was done:
 * that stands in `sittings`, one row a paper, with the best rate and the latest result.
 */
const note = (which: string) =>
  `insert into sittings select userId, kind, refId, partId, rate, 1, iif(rate >= ${PASS_RATE}, createdate, ''), id, qright,
      qwrong, usetime, createdate from papers ${which}
    on conflict do update set rate = max(rate, excluded.rate), times = times + 1,
      passTime = iif(passTime = '', excluded.passTime, passTime), paperId = excluded.paperId, qright = excluded.qright,
      qwrong = excluded.qwrong, usetime = excluded.usetime, createdate = excluded.createdate`;

/** Mistakes that are done again don't change how a test went; in homework they belong to the part's result. */
const counts = `(mode <> 'redo' or kind in ('homework', 'chapter'))`;
const noteOne = note(`where id = ? and ${counts}`);

/** A homework is done when each of its parts has a result. */
const finish = `update userHomeworks set isDone = 1 where userId = ?1 and hwId = ?2 and isDone = 0 and not exists (
  select 1 from homeworks h, json_each(h.parts) p where h.id = ?2 and not exists (
    select 1 from sittings where userId = ?1 and kind = 'homework' and refId = cast(?2 as text)
      and partId = json_extract(p.value, '$.id')))`;

/** Only inside the transaction that stores the paper. */
export function noteSitting(store: Store, paperId: number, userId: number, hwId?: number): void {
  store.run(noteOne, paperId);
  if (hwId !== undefined) store.run(finish, userId, hwId);
}

/** For data of earlier versions. Papers are read as they lie in the file, a hard disk needs hours for another order. */
export function fillSittings(store: Store): void {
  store.run(note(`not indexed where ${counts} order by id`));
  const parts = new Map(
    store
      .all<{ id: string; count: number }>(
        'select cast(id as text) as id, json_array_length(parts) as count from homeworks',
      )
      .map(({ id, count }) => [id, count]),
  );
  for (const { id } of store.all<{ id: number }>('select id from users')) {
    const begun = store.all<{ refId: string; done: number }>(
      `select refId, count(*) as done from sittings where userId = ? and kind = 'homework' group by refId`,
      id,
    );
    for (const { refId, done } of begun)
      if (done === parts.get(refId))
        store.run('update userHomeworks set isDone = 1 where userId = ? and hwId = ?', id, Number(refId));
  }
}
