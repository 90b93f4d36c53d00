import { divisible, writeAnswer } from '../../../protocol/answer-text';
import { isNumber, TIME_IS_UP } from '../../../protocol/marking';
import type { Question } from '../../../protocol/records';
import { thousandSeparator } from '../../../protocol/digits';
import { sortOf } from '../../../protocol/sorts';
import { isApproximate, placesOf, writeLine, writeQuestion, writeSolved, type Asked } from '../../../protocol/writing';
import { fill, getLang, writeNumbers } from '../../core/texts';

/** Writes a question's terms as one line: "44,-7,*3" becomes 44 - 7 × 3. */
export const questionText = (question: Pick<Question, 't' | 'q'>): string => writeNumbers(writeLine(question, ' '));

/** Writes a question without its answer. "≈" follows if the answer is rounded. */
export const askedText = (question: Asked): string => questionText(question) + (isApproximate(question) ? ' ≈' : '');

const writeNumber = (text: string) => (isNumber(text) ? writeNumbers(thousandSeparator(text)) : text);

/** Writes a typed or right answer as a pupil reads it. Returns "" for none. */
export function answerText(text: string): string {
  if (text === TIME_IS_UP) return getLang('时间到！');
  return text === 'F' ? '' : writeNumbers(writeAnswer(text, getLang));
}

/** Returns a note for divisions where only the first digit of the quotient is asked. */
const beginningText = ({ t }: Pick<Question, 't'>): string => (sortOf(t)?.isBegun ? getLang('估首商') : '');

/** Returns a note about the answer: only its first digit is asked, or it is rounded to some decimal places. */
export function answerNote(question: Asked): string {
  const places = placesOf(question);
  return places === undefined ? beginningText(question) : fill('保留【-x1-】位小数', places);
}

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
