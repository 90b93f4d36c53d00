import { Points } from '../../protocol/points';
import type { PracticeDay, Question, QuestionTemplate, Reply } from '../../protocol/records';
import { list, type Handlers } from '../operation';
import { questionsOf } from '../records';
import { inPieces } from '../shares';

/**
 * The newest papers and rounds with questions are looked at: so many of each, and so many characters of records and of
 * questions.
 */
const most = { rows: 100, text: 3e6, asked: 200_000 };

interface PaperRow {
  id: number;
  questionsJson: string;
  templatesJson: string;
  resultJson: string;
  createdate: string;
}

interface RoundRow {
  id: number;
  record: string;
  createdate: string;
}

export const analysis = {
  async practiceAnalysis(_request, { store, user }) {
    const points = new Points();
    const days = new Map<string, PracticeDay>();
    let [asked, found] = [0, 0];
    const note = (createdate: string, question: Question, isRight: boolean, group?: string) => {
      asked += question.q.length;
      if (asked > most.asked) return;
      points.add(question, isRight, group);
      const date = createdate.slice(0, 10);
      const day = days.get(date) ?? { date, qright: 0, qwrong: 0 };
      day[isRight ? 'qright' : 'qwrong']++;
      days.set(date, day);
    };
    /** One row after the other, so that large ones aren't all read. */
    function* newest<Row extends { id: number }>(sql: string): Generator<Row> {
      let [last, length] = [Number.MAX_SAFE_INTEGER, 0];
      while (found < most.rows && length < most.text && asked < most.asked) {
        const row = store.one<Row>(`${sql} and userId = ? and id < ? order by id desc limit 1`, user.id, last);
        if (!row) return;
        last = row.id;
        for (const value of Object.values(row)) length += String(value).length;
        yield row;
      }
    }
    /** Long papers take long: after each question others may come in between. */
    function* read(): Generator<void> {
      const papers = newest<PaperRow>(
        `select id, questionsJson, templatesJson, resultJson, createdate from papers where mode <> 'redo'`,
      );
      for (const { questionsJson, templatesJson, resultJson, createdate } of papers) {
        const templates = list<QuestionTemplate | null>(templatesJson);
        const replies = list<Reply | null>(resultJson);
        found++;
        for (const [i, question] of list<Question | null>(questionsJson).entries())
          if (typeof question?.q === 'string')
            yield note(createdate, { ...question, t: String(question.t) }, replies[i]?.r === 'T', templates[i]?.group);
      }
      [asked, found] = [0, 0];
      for (const { record, createdate } of newest<RoundRow>('select id, record, createdate from results where true')) {
        const answered = questionsOf(JSON.parse(record) as Record<string, string>).filter(
          (question) => typeof question?.q === 'string' && question.r,
        );
        for (const question of answered)
          yield note(createdate, { ...question!, t: String(question!.t) }, question!.r === 'T');
        // A week of puzzles doesn't hide what was calculated before.
        if (answered.length) found++;
        yield;
      }
    }
    await inPieces(user.id, read());
    return {
      points: points.list,
      days: [...days.values()].sort((a, b) => a.date.localeCompare(b.date)),
    };
  },

  aiTestScores(_request, { store, user }) {
    const scoreOf = (type: string) =>
      store.one<{ score: number }>(
        `select json_extract(otherJson, '$.score') as score from papers where id in
            (select id from papers where userId = ? and kind = 'aiTest' and refId = ? order by +id desc limit 50)
          and mode <> 'redo' and json_valid(otherJson) and json_extract(otherJson, '$.score') is not null
          order by createdate desc, id desc limit 1`,
        ...[user.id, type],
      )?.score ?? 0;
    return { scoreWatch: scoreOf('watch'), scoreListen: scoreOf('listen'), scoreLight: scoreOf('light') };
  },
} satisfies Partial<Handlers>;
