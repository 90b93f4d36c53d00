/*
 * Lists a pupil's homework, shows the results of its parts, and keeps the archive and the
 * check-ins. The homework itself is in `homeworks`, while `userHomeworks` ties it to a pupil and
 * holds what differs between pupils, such as the time of the check-in. Whether a homework is
 * finished is worked out from `sittings` each time it is read. A check-in depends on that, and the
 * first one for a homework also counts in the ranks.
 */
import { countOf } from '../../protocol/homework';
import type { HomeworkPart, HomeworkPartResult, UserHomework } from '../../protocol/records';
import { day, now, numbersIn, whole, type Context, type Handlers } from '../operation';
import { countFor, dayBefore, placesIn } from '../ranks';
import { Refusal } from '../refusal';
import { inPieces } from '../fair-use';
import { pictureUrl } from './accounts';
import { page } from './papers';

/**
 * A homework as the database returns it. `withResults` adds the fields left out here.
 */
type Row = Omit<UserHomework, 'qcount' | 'qright' | 'doneCount' | 'results' | 'finishStatus'>;

/**
 * The parameters are numbered because the queries built on this text use the user's id more than
 * once.
 */
const homeworks = `select h.id, h.id as hwId, name, teacherName, remark, createdate, deadline, parts as hwJsons, isArchive,
  shareTime from userHomeworks u join homeworks h on h.id = hwId where userId = ?1`;

/**
 * The inner query picks the ids of one page, and only those are joined and read in full. The order
 * is given twice because `in` doesn't keep it. It must therefore make sense both inside, where
 * only `userHomeworks` is at hand, and outside.
 */
const pageBy = (order: string) => `${homeworks} and hwId in
  (select hwId from userHomeworks where userId = ?1 and isArchive = ?2 order by ${order} limit ?3 offset ?4)
  order by ${order}`;
/** Lists unfinished homework first, then the newest. */
const byWork = pageBy('isDone, hwId desc');
/** Lists homework with results first, the latest result at the top. */
const byResult = pageBy(`(select max(s.createdate) from sittings s
  where s.userId = ?1 and s.kind = 'homework' and s.refId = cast(hwId as text)) desc, hwId desc`);

/** Adds a pupil's results to a homework. The latest result of each part counts. */
function withResults(row: Row, { store, user }: Context) {
  const parts = JSON.parse(row.hwJsons) as HomeworkPart[];
  // Results of parts that the homework doesn't contain are dropped. They would otherwise raise
  // `doneCount` and upset the comparison with the number of parts.
  const latest = store
    .all<{ id: number; partId: number; qright: number }>(
      `select paperId as id, partId, qright from sittings where userId = ? and kind = 'homework' and refId = ?`,
      user.id,
      String(row.hwId),
    )
    .filter(({ partId }) => parts.some(({ id }) => id === partId));
  // With three parts and results for two of them, `doneCount` is 2 and `finishStatus` stays 0.
  // Wrong answers don't matter for finishing.
  const homework: UserHomework = {
    ...row,
    qcount: parts.reduce((sum, part) => sum + countOf(part), 0),
    qright: latest.reduce((sum, result) => sum + result.qright, 0),
    doneCount: latest.length,
    results: latest.map(({ partId, qright }) => ({ hwContentId: partId, qright })),
    finishStatus: latest.length === parts.length ? 1 : 0,
  };
  return { homework, latest };
}

/**
 * Searches only the pupil's own homework, so an id that belongs to someone else is refused like an
 * unknown one.
 */
function find(hwId: string | undefined, context: Context) {
  const row = context.store.one<Row>(`${homeworks} and hwId = ?2`, context.user.id, whole(hwId, 0));
  if (!row) throw new Refusal('没有找到这份作业');
  return withResults(row, context);
}

export const homework = {
  getUserHw({ isArchive, latestFirst, pageNum, pageSize }, context) {
    const { store, user } = context;
    const archive = whole(isArchive, 0);
    const rows = store.all<Row>(latestFirst ? byResult : byWork, user.id, archive, ...page(pageNum, pageSize));
    const { total } = store.one<{ total: number }>(
      'select count(*) as total from userHomeworks where userId = ? and isArchive = ?',
      user.id,
      archive,
    )!;
    // `count` skips the nulls, so `due` counts only homework whose deadline is today or earlier.
    // It is a part of `open`, not an addition to it.
    const { open, due } = store.one<{ open: number; due: number }>(
      `select count(*) as open, count(iif(deadline < ?, 1, null)) as due
        from userHomeworks join homeworks indexed by deadlines on id = hwId
        where userId = ? and isArchive = ? and isDone = 0`,
      // The "~" comes after any time of day that a deadline may have.
      ...[`${day()}~`, user.id, archive],
    )!;
    const records = rows.map((row) => withResults(row, context).homework);
    return { payload: { total, open, due, records } };
  },

  async getHomework({ hwId }, context) {
    const { homework, latest } = find(hwId, context);
    // Reads only the papers in `latest`, so earlier tries at the same part don't appear.
    const rows = context.store.each<HomeworkPartResult>(
      `select id, timestamp, partId as hwContentId, resultJson, questionsJson, qright, qwrong, usetime, createdate from papers
        where id = ?`,
      latest,
    );
    return { homework, results: await inPieces(context.user.id, rows) };
  },

  // Without a value for `isArchive`, the homework goes into the archive. 0 takes it out again.
  updateUserHwArchive({ hwIds, isArchive }, { store, user }) {
    store.together(() => {
      for (const id of numbersIn(hwIds)) {
        store.run(
          'update userHomeworks set isArchive = ? where userId = ? and hwId = ?',
          whole(isArchive, 1, 0, 1),
          user.id,
          id,
        );
      }
    });
    return {};
  },

  checkIn({ hwId }, context) {
    const { homework } = find(hwId, context);
    if (!homework.finishStatus) throw new Refusal('做完全部作业才可以打卡哦！');
    // The first check-in fixes the time. Later requests get the same one back.
    const shareTime = homework.shareTime || now();
    context.store.together(() => {
      const { changes } = context.store.run(
        `update userHomeworks set shareTime = ? where userId = ? and hwId = ? and shareTime = ''`,
        ...[shareTime, context.user.id, homework.hwId],
      );
      // Nothing changes if the time was already set, so a repeated check-in doesn't count again in
      // the ranks.
      if (changes) countFor(context.store, ['checkIn', ''], context.user.id);
    });
    return { shareTime };
  },

  checkIns(_request, { store, user }) {
    const times = store
      .all<{ shareTime: string }>(
        `select shareTime from userHomeworks where userId = ? and shareTime <> '' order by shareTime desc`,
        user.id,
      )
      .map((row) => row.shareTime);
    // Several check-ins on one day make one entry, because only the ten characters of the date are
    // kept.
    const days = new Set(times.map((time) => time.slice(0, 10)));
    const today = new Date();
    // A row of days isn't broken yet if only today's check-in is missing.
    const start = days.has(day(today)) ? 0 : 1;
    let shareKeepDay = 0;
    // Walks back day by day until one is missing. With check-ins yesterday and the day before but
    // none today, it starts at 1, finds two days and returns 2.
    while (days.has(dayBefore(today, start + shareKeepDay))) shareKeepDay++;
    // `shareTimeCount` counts check-ins, not days. The times are sorted with the newest first, so
    // the first one is the last check-in.
    return { shareTimeCount: times.length, shareKeepDay, shareKeepLastTime: times[0] ?? '' };
  },

  checkInRanks: ({ period }, { store, user }) => ({
    payload: placesIn(store, ['checkIn', ''], period, { by: 'times', user, everybody: true }).map(
      ({ ranking, userId, realname, avatar, times }) => ({
        ranking,
        userId,
        realname,
        count: times,
        avatarUrl: pictureUrl(avatar),
      }),
    ),
  }),
} satisfies Partial<Handlers>;
