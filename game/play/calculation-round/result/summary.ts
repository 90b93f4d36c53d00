import { isSame } from '../../../../protocol/marking';
import { operationTerms } from '../../../../protocol/sums';
import { writeLine } from '../../../question';
import type { FinishedRound, RoundQuestion } from '../types';

/** Questions that were answered together, and their index in the round. */
export interface Answered {
  index: number;
  questions: readonly RoundQuestion[];
}

/** Returns the wrong answers in the round's order: single questions or whole tables. */
export function wrongAnswers({ questions, group }: Pick<FinishedRound, 'questions' | 'group'>): Answered[] {
  // Questions that were marked one by one are also listed one by one.
  const size = questions.some(({ r }, i) => r && i % group) ? 1 : group;
  return Array.from({ length: Math.floor(questions.length / size) }, (_, index) => ({
    index,
    questions: questions.slice(index * size, (index + 1) * size),
  })).filter((one) => one.questions[0]!.r === 'F');
}

/** Returns each wrong cell of an operation table as a separate question. Other questions stay as they are. */
export function calculationsOf(question: RoundQuestion): RoundQuestion[] {
  const { t, row, col, a, u = '' } = question;
  if (!row || !col) return [question];
  const [right, typed] = [a.split(','), u.split(',')];
  return operationTerms({ t, row, col })
    .map((q, i) => ({ ...question, q, a: right[i]!, u: typed[i] ?? '' }))
    .filter((one) => !isSame(one.a, one.u));
}

/** Returns a share as text, for example "66.7%" or "50%". */
export const percent = (part: number, all: number): string => `${all < 1 ? 0 : Math.round((part / all) * 1000) / 10}%`;

const LONG = 100;

/** Returns a question on one line without its answer. A very long sum is cut after its beginning. */
export function questionLine(question: Pick<RoundQuestion, 'q' | 't'>, most = LONG): string {
  const text = writeLine(question, ' ');
  const [first, second, third] = text.split(/ (?=[-+] )/);
  return third && text.replaceAll(' ', '').length > most ? `${first} ${second} ${third[0]} ...` : text;
}
