import { isSame } from '../../../../protocol/marking';
import { operationTerms } from '../../../../protocol/sums';
import { thousandSeparator } from '../../../kit/format';
import { splitQ } from '../../../question';
import type { FinishedRound, RoundQuestion } from '../types';

/** Questions that were answered together, and their place in the round, from 0. */
export interface Answered {
  index: number;
  questions: readonly RoundQuestion[];
}

/** What was answered wrong, in the round's order: single questions or whole tables. */
export function wrongAnswers({ questions, group }: Pick<FinishedRound, 'questions' | 'group'>): Answered[] {
  // Questions that have a mark each stand alone.
  const size = questions.some(({ r }, i) => r && i % group) ? 1 : group;
  return Array.from({ length: Math.floor(questions.length / size) }, (_, index) => ({
    index,
    questions: questions.slice(index * size, (index + 1) * size),
  })).filter((one) => one.questions[0]!.r === 'F');
}

/** Each wrong cell of an operation table as a question of its own; other questions as they are. */
export function calculationsOf(question: RoundQuestion): RoundQuestion[] {
  const { t, row, col, a, u = '' } = question;
  if (!row || !col) return [question];
  const [right, typed] = [a.split(','), u.split(',')];
  return operationTerms({ t, row, col })
    .map((q, i) => ({ ...question, q, a: right[i]!, u: typed[i] ?? '' }))
    .filter((one) => !isSame(one.a, one.u));
}

/** "66.7%", without a needless zero. */
export const percent = (part: number, all: number): string => `${all < 1 ? 0 : Math.round((part / all) * 1000) / 10}%`;

const LONG = 100;
const signs = { '*': '×', '/': '÷' } as const;

/** A question in a line, without its answer. Of a very long sum only the beginning is shown. */
export function questionLine({ q, t }: Pick<RoundQuestion, 'q' | 't'>): string {
  const [first = '', ...rest] = splitQ(q.split('=')[0]!);
  if (!rest.length) {
    const number = thousandSeparator(first);
    if (t.startsWith('pow')) return number + (t === 'pow3' ? '³' : '²');
    if (t.startsWith('sqrt')) return `${t === 'sqrt3' ? '³' : ''}√${number}`;
    return number;
  }
  const terms = rest.map((term) => {
    const sign = /^[-+*/]/.test(term) ? term[0]! : '+';
    const number = thousandSeparator(term.replace(/^[-+*/]/, ''));
    return `${signs[sign as keyof typeof signs] ?? sign} ${number}`;
  });
  const text = [thousandSeparator(first), ...terms].join(' ');
  if (text.replaceAll(' ', '').length <= LONG || terms.length < 2 || /[×÷]/.test(text)) return text;
  return `${thousandSeparator(first)} ${terms[0]} ${terms[1]![0]} ...`;
}
