/*
 * Stores the rounds that pupils play and reads them back as results, bests, stars and entries in
 * the list of practice. `add` does all the writing: it marks the round, limits its score, works
 * out the stars, and then updates mistakes, practice, stars, ranks and bests together with the new
 * row. The readers rely on these tables instead of going through all rounds. Rounds in the list of
 * practice are turned into the shape of papers, so that both kinds can stand in one list.
 */
import { tiles } from '../../game/pages';
import type { Answered } from '../../protocol/answered';
import { kindOf, pointNames } from '../../protocol/points';
import type { Flag, PracticeSummary, Question } from '../../protocol/records';
import { isPart, type RoundRecord, type StoredResult } from '../../protocol/rounds';
import { rateOf, starsOf } from '../../protocol/stars';
import { COLUMNS } from '../../protocol/sums';
import { mostScore, mostStars } from '../gains';
import { markRound } from '../marking';
import { calculationsIn, noteAnswers } from '../mistakes';
import { badRequest, doneAt, now, whole, type Context, type Handlers } from '../operation';
import { notePractised, practisedIn } from '../practised';
import { countFor } from '../ranks';
import { questionsOf, readRound } from '../records';
import { inPieces } from '../fair-use';
import { Refusal } from '../refusal';
import { isPractice, starsOfRound, tileOf, winStars } from '../stars';
import { limited } from '../store';
import { page, summary } from './papers';

type Fields = Record<string, string | undefined>;

/** Limits a round's score to what the game can give. */
function scored(record: Partial<RoundRecord>, gameName: string): Partial<RoundRecord> {
  // A round without a score keeps none, because 0 would count as a real score.
  if (record.score === undefined) return record;
  // If the game can give 300 for this many right answers, 500 becomes 300. Negative scores and
  // texts that aren't numbers become 0.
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

/**
 * The columns of the row come after the stored record and win over fields of the same name in it.
 * A missing `clientTime` is made from the round's timestamp, or from the date of the row if that
 * isn't a number.
 */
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

/**
 * `b.stars` may come from another round than the one joined here, because `bests` keeps the most
 * stars and the best round separately.
 */
const bestOf =
  'select r.*, b.stars from bests b join results r on r.id = resultId where b.userId = ? and b.gameName = ?';

interface PracticeRow extends Row {
  gameName: string;
  /** Missing for rounds of earlier versions. */
  earned: number | null;
  /**
   * Null in the table marks a round that doesn't belong in the list of practice. The queries for
   * this type leave such rounds out.
   */
  unRead: 0 | 1;
}

const practiceRow = 'select * from results where id = ? and userId = ? and unRead is not null';

/** Returns a round as an entry of the list of finished practice. */
function summaryOf({ id, gameName, record, createdate, earned, unRead }: PracticeRow): PracticeSummary {
  const round = JSON.parse(record) as StoredResult;
  const [qright, qwrong] = [round.qright, round.qwrong].map((count) => whole(String(count), 0)) as [number, number];
  // The tile serves as the `refId`, which also gives the title. A round without a known tile gets
  // the general name.
  const refId = tileOf(gameName, round) ?? '';
  return {
    ...{ id, kind: 'round', refId, partId: 0, template: null, qright, qwrong, createdate },
    name: tiles.find(({ address }) => address === refId)?.title ?? '练习',
    rate: rateOf(qright, qright + qwrong),
    usetime: whole(String(round.usetime), 0),
    mode: isPart(round) ? 'part' : '',
    stars: earned ?? starsOfRound(round),
    isUnRead: Boolean(unRead),
  };
}

/** Returns the questions of a round with their kinds. */
function answersOf(round: Partial<RoundRecord>): (Answered | null)[] {
  const asked: (Answered | null)[] = questionsOf(round);
  // The index in the list matters here, so unanswered places stay as null instead of being
  // removed.
  return asked.map((answer, i) => {
    if (!answer) return null;
    // The answers to a table are stored with its first column.
    if (String(asked[i - (i % COLUMNS)]?.u).startsWith('{')) return { ...answer, group: 'table' };
    if (typeof answer.group === 'string') return answer;
    const [t, q, row] = [answer.t, answer.q, answer.row].map((text) => String(text ?? '')) as [string, string, string];
    return { ...answer, group: kindOf({ t, q, row }) };
  });
}

/** Returns the answered questions of a round, in the fields of a paper. */
function paperOf(round: StoredResult) {
  const asked = answersOf(round);
  const answered = asked.flatMap((answer, i) => {
    // In a table, the answer is taken from the first column of the same row. If there were 4
    // columns, question 6 would use the entry at 4. Questions without a mark are left out.
    const { u, r } = asked[answer?.group === 'table' ? i - (i % COLUMNS) : i] ?? {};
    if (!answer || !r) return [];
    const [t, q, a] = [answer.t, answer.q, answer.a].map((text) => String(text ?? '')) as [string, string, string];
    const { group, ...question } = answer;
    return { question: { ...question, t, q, a } as Question, reply: { u: String(u ?? ''), r }, group };
  });
  // The three lists come from the same entries, so the same index always means the same question.
  return {
    templatesJson: JSON.stringify(answered.map(({ group }) => ({ group }))),
    questionsJson: JSON.stringify(answered.map(({ question }) => question)),
    resultJson: JSON.stringify(answered.map(({ reply }) => reply)),
  };
}

/** Stores a round. Its `timestamp` makes sure that a round which is sent again is stored only once. */
async function add(request: Fields, { store, user }: Context): Promise<{ ext1?: string }> {
  // Without a time from the phone, a repeated round couldn't be recognised, so the request is
  // rejected.
  const timestamp = request.time || request.timestamp;
  if (!timestamp) throw badRequest();
  const sent = readRound(request);
  const questions = questionsOf(sent);
  const gameName = request.gameName ?? '';
  const marked = markRound(sent, questions);
  const tile = tileOf(gameName, marked);
  const record = { ...scored(marked, gameName), tile };
  // The stars that the phone sent are passed on only if `markRound` returned the very same object.
  // Otherwise they are worked out without them.
  const stars = starsOfRound(record, marked === sent ? request.stars : undefined);
  const { mode = '', levelId } = request;
  const text = JSON.stringify(record);
  // The slow work on the answers is done before `keep`, which then only has to write.
  const answers = await inPieces(user.id, calculationsIn(answersOf(sent)));
  const practised = await inPieces(user.id, practisedIn(answersOf(marked)));
  const done = doneAt(request);
  // A round enters the list of practice only if its tile is for practice and it has something
  // practised. It counts as unread only if the phone says so with `T`.
  const unRead = isPractice(tile) && practised.length ? Number(request.unRead === 'T') : null;
  const row = { userId: user.id, gameName, timestamp, record: text, createdate: now(done), earned: stars, unRead };
  const keep = () => {
    const id = store.addOwn('results', row);
    // A round that was already stored ends here, so it can't add mistakes, practice, stars or
    // ranks a second time.
    if (id === undefined) return;
    noteAnswers(store, user.id, answers, now(done));
    notePractised(store, user.id, now(done), practised);
    winStars(store, [user.id, tile ?? '', gameName, mode, levelId ?? ''], stars);
    // Parts of a round and rounds without a game still count as practice and for stars, but not
    // for ranks or bests.
    if (!gameName || isPart(record)) return;
    const isSuccess: Flag = request.isSuccess === 'F' ? 'F' : 'T';
    // A missing time becomes the largest number, so any measured time beats it.
    const usetime = whole(request.usetime, Number.MAX_SAFE_INTEGER);
    const score = record.score === undefined ? null : Math.trunc(Number(record.score));
    // Lost rounds count here as well. A round without a score passes null.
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
      isSuccess,
      usetime,
      stars,
    );
    // Keeps the fastest won round of a tile. A lost round brings null, and `coalesce` then puts
    // the other time in its place: null and 42 give 42 in either order. Only if both are null does
    // the time stay null, which still shows that the tile was played.
    if (tile)
      store.run(
        `insert into bestTimes values (?, ?, ?) on conflict do update set
          usetime = min(coalesce(usetime, excluded.usetime), coalesce(excluded.usetime, usetime))`,
        ...[user.id, tile, isSuccess === 'T' && usetime < Number.MAX_SAFE_INTEGER ? usetime : null],
      );
  };
  // The best round is read after this, so it can already be the one just stored.
  await store.grouped(keep);
  if (levelId === undefined) return {};
  const best = store.one<Row>(`${bestOf} and mode = ? and levelId = ?`, user.id, gameName, mode, levelId);
  // The reply carries the best round as JSON text. There is none, for example, if only parts of
  // this level were played.
  return best ? { ext1: JSON.stringify(stored(best)) } : {};
}

export const results = {
  addGameResult: add,
  addUserPractice: add,

  async getUserPracticeList({ pageNum, pageSize }, { store, user }) {
    const [limit, offset] = page(pageNum, pageSize);
    // The indexes alone find the page, so that only entries on it are read. One more tells whether another page follows.
    const found = store.all<{ id: number; isRound: 0 | 1 }>(
      `select id, 0 as isRound, createdate from papers where userId = ?
        union all select id, 1, createdate from results where userId = ? and unRead is not null
        order by createdate desc, isRound, id desc limit ? offset ?`,
      ...[user.id, user.id, limit + 1, offset],
    );
    // Reads the entries one at a time while `inPieces` asks for them. The extra entry is cut off
    // first.
    function* read(): Generator<PracticeSummary> {
      for (const { id, isRound } of found.slice(0, limit)) {
        if (isRound) yield summaryOf(store.one<PracticeRow>(practiceRow, id, user.id)!);
        else yield store.one<PracticeSummary>(`select ${summary} from papers where id = ?`, id)!;
      }
    }
    // This total is exact only on the last page. On page 2 with 20 entries each, 21 found give 41,
    // which is enough to show that a third page exists.
    return { payload: { total: offset + found.length, records: await inPieces(user.id, limited(read())) } };
  },

  getUserPractice({ id }, { store, user }) {
    const row = store.one<PracticeRow>(practiceRow, whole(id, 0), user.id);
    if (!row) throw new Refusal('没有找到这份成绩');
    // The fields of a paper are rebuilt from the stored round. `otherJson` is empty because a
    // round has nothing for it.
    return { paper: { ...summaryOf(row), ...paperOf(JSON.parse(row.record) as StoredResult), otherJson: '' } };
  },

  updateUnRead({ id }, { store, user }) {
    // The condition on 1 leaves rounds with null alone. Setting those to 0 would bring them into
    // the list of practice.
    store.run('update results set unRead = 0 where id = ? and userId = ? and unRead = 1', whole(id, 0), user.id);
    return {};
  },

  async listGameResults({ gameName = '' }, { store, user }) {
    const bests = store.all<{ id: number; stars: number }>(
      `select resultId as id, stars from bests where userId = ? and gameName = ? and levelId <> ''`,
      user.id,
      gameName,
    );
    // The rows of `results` don't have the most stars of the level, so these are matched by the id
    // of the round.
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
    // The sum runs over everything won in a game. It is limited to `mostStars` of that game below.
    const rows = store.all<{ gameName: string; total: number }>(
      'select gameName, sum(stars) as total from starsWon where userId = ? group by gameName',
      user.id,
    );
    // A tile shows the most stars won in one go, not the sum over its modes and levels.
    const won = store.all<{ tile: string; stars: number }>(
      `select tile, max(stars) as stars from starsWon where userId = ? and tile <> '' group by tile`,
      user.id,
    );
    const played = store.all<{ tile: string; time: number | null }>(
      'select tile, usetime as time from bestTimes where userId = ?',
      user.id,
    );
    // `and` binds more tightly than `or`. So all papers of kind `aiTest` count as chosen, but
    // those of kind `chapter` only if their `refId` doesn't start with a digit.
    const papers = store.all<{ isChosen: 0 | 1; rate: number }>(
      `select kind = 'aiTest' or kind = 'chapter' and refId not glob '[0-9]*' as isChosen, rate from sittings
        where userId = ?`,
      user.id,
    );
    // Each sitting adds the stars for its rate to one of the two groups. Group 0 is added in full,
    // group 1 only up to its limit.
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
      times: Object.fromEntries(played.map(({ tile, time }) => [tile, time])),
    };
  },
} satisfies Partial<Handlers>;
