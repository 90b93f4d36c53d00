import { pointsOf } from '../../../protocol/points';
import type { Question, QuestionTemplate, Reply } from '../../../protocol/records';
import { answeredOf, answerText, solvedText } from '../results/questionText';

/** A point that a paper has practised, with its questions as a pupil reads them. */
export interface Item {
  type: string;
  right: number;
  questions: { text: string; typed: string; isRight: boolean }[];
}

/** Groups a paper's questions by the point that they practise, the weakest first. */
export function itemsOf(
  questions: readonly Question[],
  templates: readonly QuestionTemplate[],
  replies: readonly (Reply | undefined)[],
): Item[] {
  const items = new Map<string, Item>();
  answeredOf(questions, templates, replies).forEach(({ question, u }, i) => {
    const isRight = replies[i]?.r === 'T';
    for (const type of pointsOf(questions[i]!, templates[i]?.group)) {
      const item = items.get(type) ?? { type, right: 0, questions: [] };
      if (isRight) item.right++;
      item.questions.push({ text: solvedText(question), typed: answerText(u), isRight });
      items.set(type, item);
    }
  });
  const share = ({ right, questions }: Item) => right / questions.length;
  return [...items.values()].sort((a, b) => share(a) - share(b));
}
