import { losePoint } from '../../protocol/points';
import type { PracticeDay } from '../../protocol/records';
import type { Handlers } from '../operation';

export const analysis = {
  practiceAnalysis(_request, { store, user }) {
    const points = store.all<{ point: string; qright: number; qwrong: number }>(
      `select point, sum(qright) as qright, sum(qwrong) as qwrong from practised where userId = ? and point <> ''
        group by point`,
      user.id,
    );
    return {
      points: points.map(({ point, qright, qwrong }) => losePoint(point, qright, qwrong)),
      days: store.all<PracticeDay>(
        `select date, qright, qwrong from practised where userId = ? and point = '' order by date`,
        user.id,
      ),
    };
  },

  aiTestScores(_request, { store, user }) {
    const scoreOf = (type: string) =>
      store.one<{ score: number }>(
        `select json_extract(otherJson, '$.score') as score from papers where id in
            (select id from papers where userId = ? and kind = 'aiTest' and refId = ? order by +id desc limit 50)
          and mode <> 'redo' and json_valid(otherJson) and json_extract(otherJson, '$.score') is not null
          order by createdate desc, id desc limit 1`,
        ...[user.id, type],
      )?.score ?? 0;
    return { scoreWatch: scoreOf('watch'), scoreListen: scoreOf('listen'), scoreLight: scoreOf('light') };
  },
} satisfies Partial<Handlers>;
