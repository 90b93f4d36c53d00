import { divisible, writeAnswer } from '../../../protocol/answer-text';
import { isNumber, isSame, TIME_IS_UP } from '../../../protocol/marking';
import type { Question, QuestionTemplate, Reply } from '../../../protocol/records';
import { isTable, questionKindOf, spansOf } from '../../../protocol/kinds';
import { exactSum, isSum, operationTerms, tableTerms, typedCells } from '../../../protocol/sums';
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

interface Answered {
  question: Question;
  u: string;
}

/**
 * Returns the questions to review. The mistakes of a table are returned one after another, each as a question of its
 * own.
 */
export function answeredOf(
  questions: readonly Question[],
  templates: readonly QuestionTemplate[],
  replies: readonly (Reply | undefined)[],
): Answered[] {
  const spans = spansOf(templates.map(({ group }) => group));
  return questions.map((question, i) => {
    const u = replies[i]?.u ?? '';
    const { group } = templates[i] ?? {};
    const cells: [terms: string, a: string, u: string][] = [];
    let place = 0;
    if (questionKindOf(group)?.asks === 'operations') {
      const [right, typed] = [question.a, u].map((list) => list.split(',')) as [string[], string[]];
      const { t, row = '', col = '' } = question;
      operationTerms({ t, row, col }).forEach((terms, cell) =>
        cells.push([terms, right[cell] ?? '', typed[cell] ?? '']),
      );
    } else if (isTable(group)) {
      const first = spans.findLastIndex((span, slot) => slot <= i && span > 0);
      place = i - first;
      const columns = questions.slice(first, first + spans[first]!).map(({ q }) => q.split(','));
      const typed = typedCells(u);
      if (!columns.every(isSum)) return { question, u: '' };
      for (const [name, terms] of tableTerms(columns))
        cells.push([terms.join(), exactSum(terms), typed.get(name) ?? '']);
    }
    const mistakes = cells.filter(([, right, typed]) => !isSame(right, typed));
    const looked = mistakes.length ? mistakes : cells;
    const shown = looked[place % (looked.length || 1)];
    if (!shown) return { question, u };
    const [q, a, typed] = shown;
    return { question: { ...question, q, a }, u: typed };
  });
}
