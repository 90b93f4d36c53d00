import type { GameRank, Mistake } from '../../protocol/records';
import { whole, type Handlers } from '../operation';
import { catalogOf, versions } from '../questions/catalog';
import { MOST_PLACES, placesIn, type Place } from '../ranks';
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
    const by = whole(kind, 1) === 1 ? 'score' : 'times';
    const places = placesIn(store, ['game', gameName], period, { by, user });
    const row = ({ ranking, realname, score, times }: Place): GameRank => ({ ranking, realname, score, times });
    const own = places.find(({ userId }) => userId === user.id);
    return { ...(own && { myGameRank: row(own) }), gameRankList: places.slice(0, MOST_PLACES).map(row) };
  },
} satisfies Partial<Handlers>;
