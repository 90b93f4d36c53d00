/*
 * Lists the newest tests of the user's school with the user's own results, and returns one test
 * with its questions. The list holds only the number of questions.
 */
import type { TestRecord, TestSummary } from '../../protocol/records';
import { whole, type Handlers } from '../operation';
import { Refusal } from '../refusal';

export const tests = {
  // The left join keeps tests without a sitting, with 0 for `rate` and `times`.
  tests: (_request, { store, user }) => ({
    payload: store.all<TestSummary>(
      `select t.id, t.name, teacherName, t.createdate, json_array_length(questionsJson) as qcount,
        ifnull(rate, 0) as rate, ifnull(times, 0) as times
        from tests t left join sittings s on userId = ? and kind = 'test' and refId = cast(t.id as text)
        where schoolId = ? order by t.id desc limit 50`,
      user.id,
      user.schoolId,
    ),
  }),

  getTest({ testId }, { store, user }) {
    const test = store.one<TestRecord>(
      'select id, name, teacherName, templatesJson, questionsJson from tests where id = ? and schoolId = ?',
      whole(testId, 0),
      user.schoolId,
    );
    // A test of another school gets the same answer as one that doesn't exist.
    if (!test) throw new Refusal('没有找到这份试卷');
    return { test };
  },
} satisfies Partial<Handlers>;
