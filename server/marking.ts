import { isNumber, isRight } from '../protocol/marking';
import type { Question, QuestionTemplate, Reply } from '../protocol/records';
import { flag, list } from './operation';

/** Slots that a game page plays are marked by the game's own rules; slots that ask nothing can't be wrong. */
const markOf = (question: Question | null, template: QuestionTemplate | undefined, { u, r }: Reply) =>
  question?.a && template?.group !== 'game' ? flag(isRight(String(question.a), u, template?.group)) : flag(r === 'T');

/** The replies of a paper as the server marks them: what a phone says of its own answers is only a claim. */
export const marked = (
  questions: readonly (Question | null)[],
  templates: readonly QuestionTemplate[],
  replies: readonly Reply[],
): Reply[] => replies.map((reply, i) => ({ ...reply, r: markOf(questions[i]!, templates[i], reply) }));

type Round = Record<string, string | number>;

/** A game's round holds its questions with the answers: wrong numbers that count as right there don't count here. */
export function markRound(record: Round): Round {
  const { questionsJson, qright, qwrong, score } = record;
  if (typeof questionsJson !== 'string' || typeof qright !== 'number') return record;
  let questions: (Question | null)[];
  try {
    questions = list(questionsJson);
  } catch {
    return record;
  }
  const isWrong = (question: Question | null) =>
    question?.r === 'T' && isNumber(String(question.a)) && !isRight(String(question.a), String(question.u));
  const wrong = questions.filter(isWrong).length;
  if (!wrong) return record;
  const right = Math.max(0, qright - wrong);
  return {
    ...record,
    questionsJson: JSON.stringify(
      questions.map((question) => (isWrong(question) ? { ...question, r: 'F' } : question)),
    ),
    qright: right,
    qwrong: Number(qwrong ?? 0) + wrong,
    ...(score === qright && { score: right }),
  };
}
