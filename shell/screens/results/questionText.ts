import { divisible, writeAnswer } from '../../../protocol/answer-text';
import { isNumber, TIME_IS_UP } from '../../../protocol/marking';
import type { Question } from '../../../protocol/records';
import { thousandSeparator } from '../../../protocol/digits';
import { sortOf } from '../../../protocol/sorts';
import { writeLine, writeQuestion, writeSolved, type Asked } from '../../../protocol/writing';
import { getLang, writeNumbers } from '../../core/texts';

/** Writes a question's terms as one line: "44,-7,*3" becomes 44 - 7 × 3. */
export const questionText = (question: Pick<Question, 't' | 'q'>): string => writeNumbers(writeLine(question, ' '));

const writeNumber = (text: string) => (isNumber(text) ? writeNumbers(thousandSeparator(text)) : text);

/** Writes a typed or right answer as a pupil reads it. Returns "" for none. */
export function answerText(text: string): string {
  if (text === TIME_IS_UP) return getLang('时间到！');
  return text === 'F' ? '' : writeNumbers(writeAnswer(text, getLang));
}

/** Returns a note for divisions where only the first digit of the quotient is asked. */
export const beginningText = ({ t }: Pick<Question, 't'>): string => (sortOf(t)?.isBegun ? getLang('估首商') : '');

/**
 * Writes a question with its right answer: "12 + 3 = 15", "10 ÷ 3 ≈ 3.33", "84 ÷ 4 够除".
 *
 * A number to read or remember is its own answer. Other results that aren't equal to the question follow an arrow: "37
 * → 63", the totals of a sum, or its rhyme.
 */
export function solvedText(question: Asked): string {
  const { q, a } = question;
  if (q === a) return writeNumber(a);
  if (isNumber(a) && !(isNumber(q) && writeQuestion(question) === writeLine(question)))
    return `${writeNumbers(writeSolved(question, undefined, ' '))} ${beginningText(question)}`.trim();
  return `${questionText(question)} ${divisible[a] ? '' : '→ '}${answerText(a)}`;
}
