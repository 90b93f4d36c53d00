import { Points } from '../../protocol/points';
import type { PracticeDay, Question, QuestionTemplate, Reply } from '../../protocol/records';
import { questionsOf } from '../marking';
import { list, type Handlers } from '../operation';

/** The newest of each are looked at. */
const most = 100;

interface PaperRow {
  questionsJson: string;
  templatesJson: string;
  resultJson: string;
  createdate: string;
}

export const analysis: Pick<Handlers, 'practiceAnalysis' | 'aiTestScores'> = {
  practiceAnalysis(_request, { store, user }) {
    const points = new Points();
    const days = new Map<string, PracticeDay>();
    const note = (createdate: string, question: Question, isRight: boolean, group?: string) => {
      points.add(question, isRight, group);
      const date = createdate.slice(0, 10);
      const day = days.get(date) ?? { date, qright: 0, qwrong: 0 };
      day[isRight ? 'qright' : 'qwrong']++;
      days.set(date, day);
    };
    const papers = store.all<PaperRow>(
      `select questionsJson, templatesJson, resultJson, createdate from papers where userId = ? and mode <> 'redo'
        order by id desc limit ${most}`,
      user.id,
    );
    for (const { questionsJson, templatesJson, resultJson, createdate } of papers) {
      const templates = list<QuestionTemplate | null>(templatesJson);
      const replies = list<Reply | null>(resultJson);
      for (const [i, question] of list<Question | null>(questionsJson).entries())
        if (typeof question?.q === 'string')
          note(createdate, { ...question, t: String(question.t) }, replies[i]?.r === 'T', templates[i]?.group);
    }
    const rounds = store.all<{ record: string; createdate: string }>(
      `select record, createdate from results where userId = ? order by id desc limit ${most}`,
      user.id,
    );
    for (const { record, createdate } of rounds)
      for (const question of questionsOf(JSON.parse(record) as Record<string, string>))
        if (typeof question?.q === 'string' && question.r)
          note(createdate, { ...question, t: String(question.t) }, question.r === 'T');
    return {
      points: points.list,
      days: [...days.values()].sort((a, b) => a.date.localeCompare(b.date)),
    };
  },

  aiTestScores(_request, { store, user }) {
    const rows = store.all<{ refId: string; score: number }>(
      `select refId, max(id), json_extract(otherJson, '$.score') as score from papers
        where userId = ? and kind = 'aiTest' and mode <> 'redo' and json_valid(otherJson) and json_extract(otherJson, '$.score') > 0
        group by refId`,
      user.id,
    );
    const scoreOf = (type: string) => rows.find(({ refId }) => refId === type)?.score ?? 0;
    return { scoreWatch: scoreOf('watch'), scoreListen: scoreOf('listen'), scoreLight: scoreOf('light') };
  },
};
