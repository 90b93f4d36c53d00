import { spansOf } from '../protocol/groups';
import { isNumber, isRight } from '../protocol/marking';
import type { Question, QuestionTemplate, Reply } from '../protocol/records';
import { isTableRight } from '../protocol/sums';
import { flag, list } from './operation';

/** Slots that a game page plays are marked by the game's own rules; slots that ask nothing can't be wrong. */
const markOf = (question: Question | null, template: QuestionTemplate | undefined, { u, r }: Reply) =>
  question?.a && template?.group !== 'game' ? flag(isRight(String(question.a), u, template?.group)) : flag(r === 'T');

/** The replies of a paper as the server marks them: what a phone says of its own answers is only a claim. */
export function marked(
  questions: readonly (Question | null)[],
  templates: readonly QuestionTemplate[],
  replies: readonly Reply[],
): Reply[] {
  const groups = questions.map((question, i) => (question?.a ? (templates[i]?.group ?? '') : ''));
  const spans = spansOf(groups);
  return replies.map((reply, i) => {
    if (groups[i] !== 'table') return { ...reply, r: markOf(questions[i]!, templates[i], reply) };
    // The columns of a table are right or wrong together.
    const first = spans.findLastIndex((span, slot) => slot <= i && span > 0);
    const columns = questions.slice(first, first + spans[first]!).map((question) => String(question?.q).split(','));
    return { ...reply, r: flag(isTableRight(columns, reply.u)) };
  });
}

type Round = Record<string, string | number>;

/** The questions of a game's round with their answers, if its record holds them. */
export function questionsOf({ resultJson, questionsJson }: Round): (Question | null)[] {
  try {
    return list(String(resultJson || questionsJson || '[]'));
  } catch {
    return [];
  }
}

/** Wrong numbers that count as right in a round's record don't count here. */
export function markRound(record: Round, questions: readonly (Question | null)[]): Round {
  const { qright, qwrong, score } = record;
  const isWrong = (question: Question | null, i: number) => {
    if (question?.r !== 'T' || !isNumber(String(question.a))) return false;
    const u = String(question.u);
    if (!u.startsWith('{')) return !isRight(String(question.a), u);
    // Three questions are answered as one table, whose sums stand with the first.
    return !isTableRight(
      questions.slice(i, i + 3).map((column) => String(column?.q).split(',')),
      u,
    );
  };
  const wrong = questions.filter(isWrong).length;
  if (!wrong || typeof qright !== 'number') return record;
  const text = record.resultJson || record.questionsJson;
  const mended = JSON.stringify(
    questions.map((question, i) => (isWrong(question, i) ? { ...question, r: 'F' } : question)),
  );
  const right = Math.max(0, qright - wrong);
  return {
    ...Object.fromEntries(Object.entries(record).map(([field, value]) => [field, value === text ? mended : value])),
    qright: right,
    qwrong: Number(qwrong ?? 0) + wrong,
    ...(score === qright && { score: right }),
  };
}
