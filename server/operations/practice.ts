/*
 * Answers requests about the catalogue, a pupil's mistakes and the ranks of a game. The catalogue
 * needs no user, while the other answers are worked out for the pupil who asks.
 */
import type { GameRank, Mistake } from '../../protocol/records';
import { whole, type Handlers } from '../operation';
import { catalogOf, versions } from '../questions/catalog';
import { MOST_PLACES, placesIn, type Place } from '../ranks';

export const practice = {
  catalog: ({ from }) => ({ catalogs: catalogOf(from) }),
  abacusVersions: ({ from = '' }) => ({ abacusVersions: versions(from) }),

  mistakes({ type }, { store, user }) {
    // An index alone answers this query.
    const records = store.all<Mistake>(
      `select t, q, a from mistakes where userId = ?1 and a <> '' and (?2 is null or t = ?2)
        order by createdate desc, id desc`,
      ...[user.id, type ?? null],
    );
    return { payload: { total: records.length, records } };
  },

  gameRankList({ gameName = '', kind, period }, { store, user }) {
    // Kind 1 ranks by score, which is also the choice without a kind. Other kinds rank by the
    // number of rounds.
    const by = whole(kind, 1) === 1 ? 'score' : 'times';
    const places = placesIn(store, ['game', gameName], period, { by, user });
    const row = ({ ranking, realname, score, times }: Place): GameRank => ({ ranking, realname, score, times });
    // The pupil's own place is looked up before the list is cut, so it shows even below the last
    // place listed. Without a place, `myGameRank` is left out.
    const own = places.find(({ userId }) => userId === user.id);
    return { ...(own && { myGameRank: row(own) }), gameRankList: places.slice(0, MOST_PLACES).map(row) };
  },
} satisfies Partial<Handlers>;
