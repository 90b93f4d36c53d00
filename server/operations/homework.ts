import type { HomeworkPart, HomeworkPartResult, UserHomework } from '../../protocol/records';
import { day, now, numbersIn, whole, type Context, type Handlers } from '../operation';
import { Refusal } from '../refusal';
import { pictureUrl } from './accounts';
import { page } from './papers';

type Row = Omit<UserHomework, 'qcount' | 'qright' | 'doneCount' | 'finishStatus'>;

const homeworks = `select h.id, h.id as hwId, name, teacherName, remark, createdate, deadline, parts as hwJsons, isArchive,
  shareTime from userHomeworks u join homeworks h on h.id = hwId where userId = ?`;

/** The latest result of each part, with the questions or only the counts. */
const latest = (more = '') => `select max(id) as id, partId as hwContentId, ${more} qright, qwrong, usetime, createdate
  from papers where userId = ? and kind = 'homework' and refId = ? group by partId`;
const withQuestions = latest('resultJson, questionsJson,');
const countsOnly = latest();

function withResults(
  row: Row,
  { store, user }: Context,
  sql: string,
): { homework: UserHomework; results: HomeworkPartResult[] } {
  const parts = JSON.parse(row.hwJsons) as HomeworkPart[];
  const results = store
    .all<HomeworkPartResult>(sql, user.id, String(row.hwId))
    .filter((result) => parts.some((part) => part.id === result.hwContentId));
  const homework: UserHomework = {
    ...row,
    qcount: parts.flatMap((part) => part.qcounts).reduce((sum, count) => sum + count, 0),
    qright: results.reduce((sum, result) => sum + result.qright, 0),
    doneCount: results.length,
    finishStatus: results.length === parts.length ? 1 : 0,
  };
  return { homework, results };
}

function find(hwId: string | undefined, context: Context) {
  const row = context.store.one<Row>(`${homeworks} and hwId = ?`, context.user.id, whole(hwId, 0));
  if (!row) throw new Refusal('没有找到这份作业');
  return withResults(row, context, withQuestions);
}

const dayBefore = (date: Date, days: number) =>
  day(new Date(date.getFullYear(), date.getMonth(), date.getDate() - days));

/** Today, the first day of this week (Monday), month or year. */
export function startOf(period: string | undefined, today = new Date()): string {
  if (period === 'today') return day(today);
  if (period === 'week') return dayBefore(today, (today.getDay() + 6) % 7);
  if (period === 'month') return day(today).slice(0, 8) + '01';
  if (period === 'year') return day(today).slice(0, 5) + '01-01';
  return '0';
}

export const homework = {
  getUserHw({ isArchive, pageNum, pageSize }, context) {
    const { store, user } = context;
    const archive = whole(isArchive, 0);
    const rows = store.all<Row>(
      `${homeworks} and isArchive = ? order by hwId desc limit ? offset ?`,
      user.id,
      archive,
      ...page(pageNum, pageSize),
    );
    const { total } = store.one<{ total: number }>(
      'select count(*) as total from userHomeworks where userId = ? and isArchive = ?',
      user.id,
      archive,
    )!;
    return { payload: { total, records: rows.map((row) => withResults(row, context, countsOnly).homework) } };
  },

  getHomework: ({ hwId }, context) => find(hwId, context),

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
    const shareTime = homework.shareTime || now();
    context.store.run(
      'update userHomeworks set shareTime = ? where userId = ? and hwId = ?',
      shareTime,
      context.user.id,
      homework.hwId,
    );
    return { shareTime };
  },

  checkIns(_request, { store, user }) {
    const times = store
      .all<{ shareTime: string }>(
        `select shareTime from userHomeworks where userId = ? and shareTime <> '' order by shareTime desc`,
        user.id,
      )
      .map((row) => row.shareTime);
    const days = new Set(times.map((time) => time.slice(0, 10)));
    const today = new Date();
    // Today still has time to come: a row that ends yesterday stands.
    const start = days.has(day(today)) ? 0 : 1;
    let shareKeepDay = 0;
    while (days.has(dayBefore(today, start + shareKeepDay))) shareKeepDay++;
    return { shareTimeCount: times.length, shareKeepDay, shareKeepLastTime: times[0] ?? '' };
  },

  checkInRanks: ({ period }, { store, user }) => ({
    payload: store
      .all<{ ranking: number; userId: number; realname: string; avatar: string; count: number }>(
        `select rank() over (order by count(hwId) desc) as ranking, u.id as userId, realname, avatar, count(hwId) as count
          from users u left join userHomeworks on userId = u.id and shareTime > ?
          where schoolId = ? and identity = 'student' group by u.id order by ranking, u.id`,
        startOf(period),
        user.schoolId,
      )
      .map(({ avatar, ...row }) => ({ ...row, avatarUrl: pictureUrl(avatar) })),
  }),
} satisfies Partial<Handlers>;
