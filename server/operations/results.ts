import { pointNames } from '../../protocol/points';
import type { Flag } from '../../protocol/records';
import { isPart, type RoundRecord, type StoredResult } from '../../protocol/rounds';
import { starsOf } from '../../protocol/stars';
import { mostScore, mostStars } from '../gains';
import { markRound } from '../marking';
import { calculationsIn, noteAnswers } from '../mistakes';
import { badRequest, doneAt, now, whole, type Context, type Handlers } from '../operation';
import { notePractised, practisedIn } from '../practised';
import { countFor } from '../ranks';
import { questionsOf, readRound } from '../records';
import { inPieces } from '../fair-use';
import { starsOfRound, tileOf, winStars } from '../stars';

type Fields = Record<string, string | undefined>;

/** Limits a round's score to what the game can give. */
function scored(record: Partial<RoundRecord>, gameName: string): Partial<RoundRecord> {
  if (record.score === undefined) return record;
  const most = mostScore(gameName, Number(record.qright) || 0);
  return { ...record, score: Math.min(most, Math.max(0, Number(record.score) || 0)) };
}

interface Row {
  id: number;
  userId: number;
  record: string;
  createdate: string;
  /** Most stars that a round of this level has won. */
  stars?: number;
}

const stored = (row: Row): StoredResult => {
  const record = JSON.parse(row.record) as StoredResult;
  return {
    ...record,
    userId: row.userId,
    id: row.id,
    clientTime: record.clientTime || now(new Date(Number(record.timestamp) || Date.parse(row.createdate))),
    createdate: row.createdate,
    ...(row.stars !== undefined && { stars: row.stars }),
  };
};

const bestOf =
  'select r.*, b.stars from bests b join results r on r.id = resultId where b.userId = ? and b.gameName = ?';

/** Stores a round. Its `timestamp` makes sure that a round which is sent again is stored only once. */
async function add(request: Fields, { store, user }: Context): Promise<{ ext1?: string }> {
  const timestamp = request.time || request.timestamp;
  if (!timestamp) throw badRequest();
  const sent = readRound(request);
  const questions = questionsOf(sent);
  const gameName = request.gameName ?? '';
  const marked = markRound(sent, questions);
  const tile = tileOf(gameName, marked);
  const record = { ...scored(marked, gameName), tile };
  const stars = starsOfRound(record, marked === sent ? request.stars : undefined);
  const { mode = '', levelId } = request;
  const text = JSON.stringify(record);
  const answers = await inPieces(user.id, calculationsIn(questions));
  const practised = await inPieces(user.id, practisedIn(questionsOf(marked)));
  const done = doneAt(request);
  const keep = () => {
    const id = store.addOwn('results', { userId: user.id, gameName, timestamp, record: text, createdate: now(done) });
    if (id === undefined) return;
    noteAnswers(store, user.id, answers, now(done));
    notePractised(store, user.id, now(done), practised);
    winStars(store, [user.id, tile ?? '', gameName, mode, levelId ?? ''], stars);
    if (!gameName || isPart(record)) return;
    const score = record.score === undefined ? null : Math.trunc(Number(record.score));
    countFor(store, ['game', gameName], user.id, { score, done });
    // A won round beats a lost one. With the same outcome, the faster one is better. Stars never get fewer.
    store.run(
      `insert into bests values (?, ?, ?, ?, ?, ?, ?, ?) on conflict do update set
        resultId = iif(better, excluded.resultId, resultId), isSuccess = iif(better, excluded.isSuccess, isSuccess),
        usetime = iif(better, excluded.usetime, usetime), stars = max(stars, excluded.stars)`.replaceAll(
        'better',
        '(excluded.isSuccess > isSuccess or excluded.isSuccess = isSuccess and excluded.usetime < usetime)',
      ),
      user.id,
      gameName,
      mode,
      levelId ?? '',
      id,
      (request.isSuccess === 'F' ? 'F' : 'T') satisfies Flag,
      whole(request.usetime, Number.MAX_SAFE_INTEGER),
      stars,
    );
  };
  await store.grouped(keep);
  if (levelId === undefined) return {};
  const best = store.one<Row>(`${bestOf} and mode = ? and levelId = ?`, user.id, gameName, mode, levelId);
  return best ? { ext1: JSON.stringify(stored(best)) } : {};
}

export const results = {
  addGameResult: add,
  addUserPractice: add,

  async listGameResults({ gameName = '' }, { store, user }) {
    const bests = store.all<{ id: number; stars: number }>(
      `select resultId as id, stars from bests where userId = ? and gameName = ? and levelId <> ''`,
      user.id,
      gameName,
    );
    const stars = new Map(bests.map((best) => [best.id, best.stars]));
    function* read(): Generator<StoredResult> {
      for (const row of store.each<Row>('select * from results where id = ?', bests))
        yield stored({ ...row, stars: stars.get(row.id)! });
    }
    return { gameResults: await inPieces(user.id, read()) };
  },

  recentlyGameResult({ gameName = '' }, { store, user }) {
    // The index finds the latest round by itself, because a pupil may have thousands.
    const row = store.one<Row>(
      `select * from results where id =
        (select id from results where userId = ? and gameName = ? order by createdate desc, id desc limit 1)`,
      ...[user.id, gameName],
    );
    return row ? { recentlyResult: stored(row) } : {};
  },

  gameStars({}, { store, user }) {
    const rows = store.all<{ gameName: string; total: number }>(
      'select gameName, sum(stars) as total from starsWon where userId = ? group by gameName',
      user.id,
    );
    const won = store.all<{ tile: string; stars: number }>(
      `select tile, max(stars) as stars from starsWon where userId = ? and tile <> '' group by tile`,
      user.id,
    );
    const papers = store.all<{ isChosen: 0 | 1; rate: number }>(
      `select kind = 'aiTest' or kind = 'chapter' and refId not glob '[0-9]*' as isChosen, rate from sittings
        where userId = ?`,
      user.id,
    );
    const starsIn = (chosen: 0 | 1) =>
      papers.reduce((sum, { isChosen, rate }) => sum + (isChosen === chosen ? starsOf(rate) : 0), 0);
    return {
      total:
        rows.reduce((sum, { gameName, total }) => sum + Math.min(total, mostStars(gameName)), 0) +
        starsIn(0) +
        // Pupils put these papers together themselves, in any number of ways. So their stars are limited to three for
        // each thing to practise.
        Math.min(starsIn(1), 3 * pointNames.size),
      games: Object.fromEntries(won.map(({ tile, stars }) => [tile, stars])),
    };
  },
} satisfies Partial<Handlers>;
