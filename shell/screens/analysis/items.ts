import type { SingleAnswer } from '../../../protocol/answered';
import { pointsOf } from '../../../protocol/points';
import { answerText, solvedText } from '../results/questionText';

/** A point that a paper has practised, with its questions as a pupil reads them. */
export interface Item {
  type: string;
  right: number;
  questions: { text: string; typed: string; isRight: boolean }[];
}

/** Groups a paper's questions by the point that they practise, the weakest first. */
export function itemsOf(answers: readonly SingleAnswer[]): Item[] {
  const items = new Map<string, Item>();
  for (const answer of answers) {
    const isRight = answer.r === 'T';
    for (const type of pointsOf(answer, answer.group)) {
      const item = items.get(type) ?? { type, right: 0, questions: [] };
      if (isRight) item.right++;
      item.questions.push({ text: solvedText(answer), typed: answerText(answer.u), isRight });
      items.set(type, item);
    }
  }
  const share = ({ right, questions }: Item) => right / questions.length;
  return [...items.values()].sort((a, b) => share(a) - share(b));
}
