/*
 * Checks that the cost of requests doesn't depend on how much a pupil has already done. A store in
 * memory is seeded, `play` adds rounds, papers, contest rounds and bookings for one pupil, and
 * `measure` counts SQLite's steps for each entry of `reads`. The counts after 3 and after 203
 * rounds of play must be nearly equal. Operations are called directly with a context, without a
 * server. The second test looks at the query plan instead, because there the index itself matters.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { ContestStorage } from './contest/storage';
import { seedContests } from './contest/seed';
import type { Context } from './operation';
import { analysis } from './operations/analysis';
import { contests } from './operations/contests';
import { homework } from './operations/homework';
import { papers } from './operations/papers';
import { practice } from './operations/practice';
import { results } from './operations/results';
import { tests } from './operations/tests';
import { seed } from './seed';
import { IN_MEMORY, Store } from './store';

// On a school's hard disk, each row that isn't in memory delays the class by a hundredth of a second.

test('requests and server starts don’t read more rows as a pupil’s history grows', async () => {
  const store = new Store(IN_MEMORY);
  onTestFinished(() => store.close());
  // Only `Date` is replaced, so promises and timers go on as usual. The fixed start also keeps
  // results that depend on the day the same on each run.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 0, 5, 8) });
  onTestFinished(() => void vi.useRealTimers());
  await seed(store);
  await seedContests(store);
  const user = store.one<Context['user'] & object>(`select * from users where name = 'xiaoyu'`)!;
  const context = { store, user } as Context;
  const keep = new ContestStorage(store);

  // Shared by everything that `play` adds, and by both calls of it: a repeated timestamp could be
  // taken for the same result sent twice, and the history wouldn't grow.
  let timestamp = 0;
  async function play(times: number) {
    for (let i = 0; i < times; i++) {
      // A minute passes per turn, so 203 turns stay within a few hours of the same day.
      vi.setSystemTime(Date.now() + 60_000);
      for (const gameName of ['hitmole', 'puzzle', 'practice']) {
        const questionsJson = '[{"t":"plus","q":"1,1","a":"2","u":"2","r":"T"}]';
        const round = { questionsJson, gameName, levelId: '1', mode: 'mix', score: '3', qright: '9', usetime: '9' };
        await results.addGameResult({ ...round, timestamp: String(++timestamp) }, context);
      }
      for (const [kind, refId, questions] of [
        ['homework', '1', 10],
        ['test', '1', 10],
        ['chapter', 'own', 1],
        ['aiTest', 'watch', 1],
      ] as const) {
        // Repeats one entry as often as the paper needs questions: ten for the homework and the
        // test, one for the others.
        const list = (entry: object) => JSON.stringify(Array(questions).fill(entry));
        const paper = { kind, refId, partId: '2', usetime: '9', otherJson: '{"score":9}' };
        const [questionsJson, resultJson] = [list({ q: '1,1', a: '2' }), list({ u: '2' })];
        await papers.savePaper({ ...paper, questionsJson, resultJson, timestamp: String(++timestamp) }, context);
      }
      const round = { roomId: 1, record: '{"players":[]}', finish: '[]', endedAt: 1, createdate: '' };
      // Contest rounds and bookings are written straight into their tables, because no operation
      // called here creates them.
      store.add('pkRounds', { id: ++timestamp, ...round });
      const booked = { userId: user.id, revAccountId: 1, expAccountId: 0, amount: 1, tradeType: 10, createdate: '' };
      store.add('accountRecords', { ...booked, ref: String(timestamp) });
    }
  }

  const reads = {
    stars: () => results.gameStars({}, context),
    homework: () => homework.getUserHw({ isArchive: '0', pageSize: '50' }, context),
    'finished practice': () => results.getUserPracticeList({ pageNum: '1', pageSize: '8' }, context),
    tests: () => tests.tests({}, context),
    checkIns: () => homework.checkIns({}, context),
    'check-in ranking': () => homework.checkInRanks({ period: 'all' }, context),
    analysis: () => analysis.practiceAnalysis({}, context),
    levels: () => results.listGameResults({ gameName: 'puzzle' }, context),
    'last round': () => results.recentlyGameResult({ gameName: 'puzzle' }, context),
    'a game opened for the first time': () => results.recentlyGameResult({ gameName: 'sudoku' }, context),
    ranking: () => practice.gameRankList({ gameName: 'hitmole', period: 'total' }, context),
    'level tests': () => papers.levelTests({}, context),
    exchanges: () => contests.getAccountRecords({ types: '30' }, context),
    'start of the server': () => [keep.unfinished(), keep.latest()],
    'start of a contest': () => [keep.nextMap(1), keep.lastOrder(1, [])],
  };
  /** Counts the steps of SQLite's virtual machine for each of them. */
  async function measure() {
    // SQLite keeps a running total of steps for each prepared statement. The query that reads
    // these totals excludes itself, or measuring would add to the result.
    const steps = () =>
      Number(store.one(`select sum(nstep) as steps from sqlite_stmt where sql not like '%sqlite_stmt%'`)!.steps);
    const counts: Partial<Record<string, number>> = {};
    for (const [name, read] of Object.entries(reads)) {
      // The first call isn't counted, since it may do work that is needed just once, such as
      // preparing statements.
      await read();
      const before = steps();
      await read();
      counts[name] = steps() - before;
    }
    return counts;
  }

  // Three turns come first, so that the small measurement already finds rows. Comparing with an
  // empty history would show the first row as growth.
  await play(3);
  const few = await measure();
  await play(200);
  const many = await measure();
  // Reading one more row takes at least ten steps.
  const grown = Object.keys(reads).filter((name) => !(few[name]! > 5 && many[name]! < few[name]! + 10));
  // Names the reads that grew, with both counts, so a failure shows at once where to look. A read
  // with five steps or fewer is listed, too, because then its queries weren't really measured.
  expect(grown.map((name) => [name, few[name], many[name]])).toEqual([]);
});

test('the query for a class’s abilities in contests only reads an index', () => {
  const store = new Store(IN_MEMORY);
  onTestFinished(() => store.close());
  // Runs the query once so that its prepared statement appears in `sqlite_stmt`, from where the
  // test takes the SQL text.
  new ContestStorage(store).abilities([1]);
  const { sql } = store.one<{ sql: string }>(
    `select sql from sqlite_stmt where sql like '%from pkAnswers%' and sql not like '%_stmt%'`,
  )!;
  // The plan must consist of exactly one step. A covering index holds all columns that the query
  // needs, so the table's own rows aren't touched.
  expect(store.all(`explain query plan ${sql}`, 1, 1)).toMatchObject([
    { detail: expect.stringContaining('COVERING INDEX') },
  ]);
});
