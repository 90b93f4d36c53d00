/*
 * Sums up a pupil's own practice and latest test scores. The database does the adding in
 * `practised`, where rows with an empty `point` hold totals and the others belong to one point.
 * Rows with an empty date count in the sums of all time but are left out of the recent ones.
 */
import { losePoint } from '../../protocol/points';
import type { PracticeDay } from '../../protocol/records';
import { now, type Handlers } from '../operation';

export const analysis = {
  practiceAnalysis(_request, { store, user }) {
    const sums = store.all<Record<'qright' | 'qwrong' | 'newRight' | 'newWrong', number> & { point: string }>(
      `select point, sum(qright) as qright, sum(qwrong) as qwrong,
          sum(iif(date = '', 0, qright)) as newRight, sum(iif(date = '', 0, qwrong)) as newWrong
        from practised where userId = ? group by point`,
      user.id,
    );
    // The group with the empty point becomes the total. A pupil without any practice has no such
    // group and gets zeros.
    const { qright = 0, qwrong = 0 } = sums.find(({ point }) => !point) ?? {};
    const points = sums.filter(({ point }) => point);
    return {
      points: points.map(({ point, qright, qwrong }) => losePoint(point, qright, qwrong)),
      recent: points.map(({ point, newRight, newWrong }) => losePoint(point, newRight, newWrong)),
      total: { qright, qwrong },
      days: store.all<PracticeDay>(
        `select date, qright, qwrong from practised where userId = ? and point = '' and date <> '' order by date`,
        user.id,
      ),
    };
  },

  aiTestScores(_request, { store, user }) {
    // Papers dated after the current time sort last, so they count only if there is no other. A
    // type without a score gives 0.
    const scoreOf = (type: string) =>
      store.one<{ score: number }>(
        `select json_extract(otherJson, '$.score') as score from papers where id in
            (select id from papers where userId = ? and kind = 'aiTest' and refId = ? order by +id desc limit 50)
          and mode <> 'redo' and json_valid(otherJson) and json_extract(otherJson, '$.score') is not null
          order by createdate > ?, createdate desc, id desc limit 1`,
        ...[user.id, type, now()],
      )?.score ?? 0;
    return { scoreWatch: scoreOf('watch'), scoreListen: scoreOf('listen'), scoreLight: scoreOf('light') };
  },
} satisfies Partial<Handlers>;
