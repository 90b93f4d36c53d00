import type { GameRank, Mistake } from '../../protocol/records';
import { whole, type Handlers } from '../operation';
import { catalogOf, versions } from '../questions/catalog';
import { startOf } from './homework';
import { page } from './papers';

export const practice = {
  catalog: ({ from }) => ({ catalogs: catalogOf(from) }),
  abacusVersions: ({ from = '' }) => ({ abacusVersions: versions(from) }),

  mistakes({ type, pageNum, pageSize }, { store, user }) {
    const where = 'from mistakes where userId = ?1 and (?2 is null or t = ?2)';
    return {
      payload: {
        total: store.one<{ total: number }>(`select count(*) as total ${where}`, user.id, type ?? null)!.total,
        records: store.all<Mistake>(
          `select t, q, a, u, times, createdate ${where} order by createdate desc, id desc limit ?3 offset ?4`,
          user.id,
          type ?? null,
          ...page(pageNum, pageSize),
        ),
      },
    };
  },

  gameRankList({ gameName = '', kind, period }, { store, user }) {
    const value = whole(kind, 1) === 1 ? 'score' : 'times';
    const ranks = store.all<GameRank & { userId: number }>(
      `select rank() over (order by ${value} desc) as ranking, * from (
        select u.id as userId, realname, max(score) as score, count(*) as times
          from users u join results r on r.userId = u.id and gameName = ? and createdate > ?
          where schoolId = ? and identity = 'student' group by u.id
      ) order by ranking, userId`,
      gameName,
      startOf(period),
      user.schoolId,
    );
    const row = ({ userId: _, ...rank }: (typeof ranks)[number]): GameRank => ({ ...rank, score: rank.score ?? 0 });
    const own = ranks.find(({ userId }) => userId === user.id);
    return { ...(own && { myGameRank: row(own) }), gameRankList: ranks.slice(0, 100).map(row) };
  },
} satisfies Partial<Handlers>;
