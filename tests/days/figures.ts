/*
 * Gets each number twice: once through the server and the code behind the screens, and once by
 * counting the entries that the observer's list holds. The two functions of an entry share no
 * calculation, so a mistake in the app can't hide in both. They must return the same structure,
 * including the order of arrays and the keys that are left out when there is nothing to show. Many
 * of them depend on the current date, so both sides have to be evaluated on the same day.
 */
import { tiles } from '../../game/pages';
import { Api, succeeded as ask } from '../../shell/core/api';
import { countHomework, firstRate, loadHomeworks, partResults, undoneOf, withWaiting } from '../../shell/core/homework';
import { loadStars, stars } from '../../shell/core/stars';
import type { PracticeSummary } from '../../protocol/records';
import type { Child } from './child';
import {
  all,
  checkIns,
  counts,
  dayOf,
  done,
  homeworks,
  isRound,
  mistakes,
  moment,
  monday,
  MOLES,
  most,
  names,
  NUMBERS,
  openHomeworks,
  rate,
  resultsOf,
  shown,
  starsDone,
  sum,
  type Done,
  SUMS_OF_MOLES,
  today,
} from './done';

/**
 * Builds an object from rows of key and value. Keys become strings, so a numeric id matches the
 * same id from the server, and a repeated key keeps its last value.
 */
const table = <Item, Value>(items: Iterable<Item>, row: (item: Item) => [key: string | number, value: Value]) =>
  Object.fromEntries([...items].map(row));

/** Kinds of calculations, recognised by their signs. */
const kinds = { 加减算: /^[^*/]+$/, 乘算: /\*/, 除算: /\// };

/**
 * All numbers that the screens show. `reads` gets a number as the screen does, and `says` counts it from the list of
 * what was done. If your screen shows a new number, add it here.
 */
export const figures: Record<string, { reads: (child: Child) => Promise<unknown>; says: () => unknown }> = {
  'home and homework: how much is still to be done, and by today': {
    // The home screen and the homework screen get their counts in different ways, and both must
    // agree with the same count from the list.
    reads: async () => [await countHomework(), undoneOf(withWaiting(await loadHomeworks(), Date.now()))],
    says() {
      const open = openHomeworks();
      // Dates in this format sort like text, so `<=` also includes deadlines that have passed.
      const undone = { open: open.length, due: open.filter(({ deadline }) => deadline <= today()).length };
      return [undone, undone];
    },
  },

  'home and cupboard: all stars': {
    async reads() {
      await loadStars();
      return stars.total;
    },
    // Adds up the best result of each level of each activity. Two and then three stars on level 1,
    // and one star on level 2, make 3 + 1 = 4. Entries without a level form one group.
    says: () =>
      sum(
        names(() => true).flatMap((what) =>
          [...new Set(all(what).map(({ level }) => level))].map((level) =>
            most(all(what).map((one) => (one.level === level ? starsDone(one) : 0))),
          ),
        ),
      ),
  },

  'cupboard: the stars of each tile': {
    async reads() {
      await loadStars();
      // Tiles without stars are left out, as they are on the other side.
      const lit = tiles.filter(({ address, starless }) => !starless && stars.games[address]);
      return table(lit, ({ address }) => [address, stars.games[address]]);
    },
    // Takes the best single round of a tile, whatever its level, and doesn't add up levels as the
    // total above does.
    says: () =>
      table(
        names((one) => isRound(one) && starsDone(one)),
        (tile) => [tile, most(all(tile).map(starsDone))],
      ),
  },

  'cupboard: the best time of each game': {
    async reads() {
      await loadStars();
      // A missing time may be null, while the count from the list gives undefined.
      return table([SUMS_OF_MOLES, NUMBERS], (tile) => [tile, stars.times[tile] ?? undefined]);
    },
    says: () =>
      table([SUMS_OF_MOLES, NUMBERS], (tile) => {
        // A round without stars sets no best time, which also excludes rounds that were left
        // early.
        const times = all(tile).flatMap((one) => (starsDone(one) ? one.took! : []));
        return [tile, times.length ? Math.min(...times) : undefined];
      }),
  },

  'homework: right answers, all questions, parts done': {
    async reads() {
      return table(withWaiting(await loadHomeworks(), Date.now()), ({ hwId, qright, qcount, doneCount }) => [
        hwId,
        [qright, qcount, doneCount],
      ]);
    },
    // The latest result of a part counts, so a redo replaces the earlier one. The number of
    // questions covers unfinished parts too: with 7 right in the first part of homework 1 and the
    // second part open, the row is [7, 18, 1].
    says: () =>
      table(homeworks, (one) => {
        const results = resultsOf(one);
        return [one.id, [sum(results.map(({ right }) => right)), sum(one.parts), results.length]];
      }),
  },

  'homework: right and wrong answers of each part': {
    async reads() {
      const found: Record<string, unknown> = {};
      for (const { id } of homeworks)
        for (const { hwContentId, qright, qwrong } of partResults(
          id,
          (await ask(Api.getHomework({ hwId: id }))).results,
          Date.now(),
        ))
          found[`homework ${id} part ${hwContentId}`] = [qright, qwrong];
      return found;
    },
    says: () => table(homeworks.flatMap(resultsOf), ({ what, right, wrong }) => [what, [right, wrong]]),
  },

  'homework: percentage of right first answers': {
    async reads() {
      const rates: [number, number][] = [];
      for (const { id } of homeworks)
        rates.push([id, Math.floor(firstRate((await ask(Api.getHomework({ hwId: id }))).results))]);
      return table(rates, (one) => one);
    },
    says: () =>
      table(homeworks, ({ id, parts }) => {
        // Redos are skipped, and parts that haven't been done add nothing.
        const first = parts.flatMap((_, i) => all(`homework ${id} part ${i + 1}`).findLast((one) => !one.isRedo) ?? []);
        const right = sum(first.map((one) => one.right));
        // With 7 of 8 and 8 of 10 right, this is 1500 / 18, rounded down to 83. The minimum of 1
        // avoids dividing zero by zero before anything has been done.
        return [id, Math.floor((100 * right) / Math.max(1, right + sum(first.map(({ wrong }) => wrong))))];
      }),
  },

  'tests of the class and the road of levels: the best rate, and how often': {
    async reads() {
      const tests = table((await ask(Api.tests())).payload, ({ id, rate, times }) => [`test ${id}`, [rate, times]]);
      const levels = (await ask(Api.levelTests())).payload;
      return { ...tests, ...table(levels, ({ level, rate, times }) => [`level ${level}`, [rate, times]]) };
    },
    says() {
      const taken = names((one) => /^(test|level) /.test(one.what));
      // The server lists this test even before it has been taken. Once it has, the row below
      // replaces the zeros.
      return {
        'test 1': [0, 0],
        ...table(taken, (what) => {
          // A redo of a test changes neither its rate nor the number of sittings.
          const sittings = all(what).filter(counts);
          return [what, [most(sittings.map(rate)), sittings.length]];
        }),
      };
    },
  },

  'test that follows the pupil: the score from which the next one starts': {
    reads: async () => (await ask(Api.aiTestScores())).scoreWatch,
    // Before the first such test the score is 0.
    says: () => all('follow watch').at(-1)?.score ?? 0,
  },

  'album: right and wrong answers of each practice, and when each paper was done and its time': {
    async reads() {
      const records: PracticeSummary[] = [];
      // Starts at 1 so that the first page is requested. The server's total then decides: with 31
      // records, the loop stops after the second page, and with none, after the first.
      let total = 1;
      for (let pageNum = 1; records.length < total; pageNum++) {
        const page = (await ask(Api.getUserPracticeList({ pageNum, pageSize: 30 }))).payload;
        total = page.total;
        records.push(...page.records);
      }
      const papers = records.filter(({ kind }) => kind !== 'round');
      const rounds = records.filter(({ kind }) => kind === 'round');
      // Rounds are compared by day and sorted, so their order doesn't matter. Papers keep the
      // server's order, so this also checks that the newest comes first.
      return [
        total,
        rounds.map(({ createdate, qright, qwrong }) => `${dayOf(createdate)} ${qright} ${qwrong}`).sort(),
        ...papers.map(({ createdate, qright, qwrong, usetime }) => [createdate.slice(0, 16), qright, qwrong, usetime]),
      ];
    },
    says() {
      // Redone papers are included, because the album lists each practice.
      const papers = done.filter((one) => !isRound(one)).sort((a, b) => b.at.localeCompare(a.at));
      // Only rounds from these addresses appear in the album.
      const rounds = done.filter(({ what }) => /^find\/(calculate|practice|level)/.test(what));
      return [
        papers.length + rounds.length,
        rounds.map(({ at, right, wrong }) => `${dayOf(at)} ${right} ${wrong}`).sort(),
        ...papers.map(({ at, right, wrong, took }) => [at, right, wrong, took]),
      ];
    },
  },

  'analysis: right and wrong answers, together and of each day': {
    async reads() {
      const { total, days } = await ask(Api.practiceAnalysis());
      return {
        all: [total.qright, total.qwrong],
        ...table(days, ({ date, qright, qwrong }) => [date, [qright, qwrong]]),
      };
    },
    says() {
      // Entries without any answer are dropped, or they would add days with two zeros. Unlike
      // `counts`, this leaves out redone homework as well, while rounds always stay.
      const asked = done.filter((one) => one.right + one.wrong && (isRound(one) || !one.isRedo));
      const answers = (some: Done[]) => [sum(some.map(({ right }) => right)), sum(some.map(({ wrong }) => wrong))];
      const days = new Set(asked.map(({ at }) => dayOf(at)));
      return {
        all: answers(asked),
        ...table(days, (day) => [day, answers(asked.filter(({ at }) => dayOf(at) === day))]),
      };
    },
  },

  'own mistakes': {
    reads: async () => (await ask(Api.mistakes())).payload.records.map(({ q }) => q).sort(),
    // A calculation counts as a mistake only if its latest answer was wrong, so answering it
    // correctly later removes it.
    says: () => mistakes().sort(),
  },

  'own mistakes: how many of each kind': {
    reads: (child) =>
      child.looks('find/practice?type=prone', async (game) => {
        await game.tap('我的错题');
        const texts = game.texts();
        return table(
          Object.keys(kinds).filter((kind) => texts.includes(kind)),
          (kind) => [kind, texts[texts.indexOf(kind) + 1]],
        );
      }),
    says() {
      const counted = table(Object.entries(kinds), ([kind, sign]) => [
        kind,
        mistakes().filter((q) => sign.test(q)).length,
      ]);
      // Kinds without mistakes aren't shown, so they must be missing here too.
      return table(
        Object.entries(counted).filter(([, count]) => count),
        ([kind, count]) => [kind, `× ${count}`],
      );
    },
  },

  'check-ins: all of them, days in a row, the last one': {
    async reads() {
      const { shareTimeCount, shareKeepDay, shareKeepLastTime } = await ask(Api.checkIns());
      return [shareTimeCount, shareKeepDay, shareKeepLastTime.slice(0, 16)];
    },
    says() {
      const isMarked = (daysAgo: number) => checkIns.some((at) => dayOf(at) === dayOf(moment(daysAgo)));
      // The child may still check in today.
      const first = isMarked(0) ? 0 : 1;
      let days = 0;
      // Stops at the first day without a check-in.
      while (isMarked(first + days)) days++;
      return [checkIns.length, days, checkIns.at(-1) ?? ''];
    },
  },

  'check-ins: own count in the ranking of the week, the month, the year, and of all times': {
    async reads() {
      const found = [];
      for (const period of ['week', 'month', 'year', 'all'] as const) {
        const { payload } = await ask(Api.checkInRanks({ period }));
        found.push(payload.find(({ realname }) => realname === '陈小雨')?.count);
      }
      return found;
    },
    // A moment such as "2026-12-31 14:05" sorts after its own date, so the first day of a period
    // is included. The empty text lets all check-ins through.
    says: () =>
      [monday(), `${today().slice(0, 7)}-01`, `${today().slice(0, 4)}-01-01`, ''].map(
        (first) => checkIns.filter((at) => at >= first).length,
      ),
  },

  'moles: most points and rounds in the ranking of today, the week, and of all times': {
    async reads() {
      const found = [];
      for (const period of ['today', 'week', 'total'] as const) {
        const { myGameRank } = await ask(Api.gameRankList({ gameName: 'hitmole', period, kind: 1 }));
        // A pupil without a rank in this period counts as no points and no rounds.
        found.push([myGameRank?.score ?? 0, myGameRank?.times ?? 0]);
      }
      return found;
    },
    says: () =>
      [today(), monday(), ''].map((first) => {
        const played = all(MOLES).filter(({ at }) => at >= first);
        return [most(played.map(({ points = 0 }) => points)), played.length];
      }),
  },

  'numbers in their order: stars and best time of each level that was won': {
    async reads() {
      const { gameResults } = await ask(Api.listGameResults({ gameName: 'schulte' }));
      const won = gameResults.filter(({ isSuccess }) => isSuccess === 'T');
      return table(won, ({ levelId, stars, usetime }) => [levelId!, [Number(stars), Number(usetime)]]);
    },
    says() {
      const won = all(NUMBERS).filter(starsDone);
      return table(new Set(won.map(({ level }) => level!)), (level) => {
        // The most stars and the shortest time may come from different rounds: two stars in 40,000
        // ms and three in 55,000 ms give [3, 40000].
        const rounds = won.filter((one) => one.level === level);
        return [level, [most(rounds.map(starsDone)), Math.min(...rounds.map(({ took }) => took!))]];
      });
    },
  },

  'sums of the moles: the best time at the end of a round': {
    reads: async () => shown.best,
    says() {
      const won = all(SUMS_OF_MOLES).filter(starsDone);
      const best = Math.min(...won.map(({ took }) => took!));
      // For example, 8250 ms becomes "8.250" and then "00:08.250". Without a round that earned
      // stars, `best` is infinite and nothing is shown.
      return won.length ? `00:${(best / 1000).toFixed(3).padStart(6, '0')}` : '';
    },
  },
};
