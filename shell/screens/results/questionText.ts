import { isSame, TIME_IS_UP } from '../../../protocol/marking';
import type { Question, QuestionTemplate, Reply } from '../../../protocol/records';
import { spansOf } from '../../../protocol/kinds';
import { formulaList } from '../../../protocol/rhymes';
import { exactSum, isSum, operationTerms, tableTerms, typedCells } from '../../../protocol/sums';
import { getLang } from '../../core/texts';

const signs: Record<string, string> = { '*': '×', '/': '÷' };
const powers: Record<string, (term: string) => string> = {
  pow2: (term) => `${term}²`,
  pow3: (term) => `${term}³`,
  sqrt2: (term) => `√${term}`,
  sqrt3: (term) => `³√${term}`,
};

/** A question's terms as a line: "44,-7,*3" reads 44 - 7 × 3. */
export function questionText({ t, q }: Question): string {
  const power = powers[t];
  if (power) return power(q);
  return q
    .split(',')
    .map((term, i) => {
      const [, sign = '', number = ''] = /^([-+*/]?)(.*)$/.exec(term.trim())!;
      return i ? `${signs[sign] ?? (sign || '+')} ${number}` : term.trim();
    })
    .join(' ');
}

/** Choices travel as an encoded list. */
function choices(text: string): string[] | undefined {
  if (!/^(%5B|\[)/i.test(text)) return undefined;
  try {
    const list: unknown = JSON.parse(decodeURIComponent(text));
    return Array.isArray(list) ? list.map((one) => decodeURIComponent(String(one))) : undefined;
  } catch {
    return undefined;
  }
}

/** Whether one number can be taken out of another. */
const divisible: Record<string, string> = { E: '够除', N: '不够除' };

/** An answer as a pupil reads it, typed or right; nothing for none. */
export function answerText(text: string): string {
  if (divisible[text]) return getLang(divisible[text]);
  if (text === TIME_IS_UP) return getLang('时间到！');
  const list = choices(text);
  if (!list) return text === 'F' ? '' : text.replaceAll(',', ', ');
  return list
    .map((choice) => {
      const rhyme = formulaList.types.find(({ type }) => type === choice);
      return rhyme ? getLang(rhyme.name) : questionText({ id: '', t: '', q: choice, a: '' });
    })
    .join('; ');
}

/** A question with its right answer: "12 + 3 = 15", "84 ÷ 4 够除". A number to be read or remembered is its own answer. */
export const solvedText = (question: string, a: string): string =>
  question === a ? a : `${question} ${divisible[a] ? '' : '= '}${answerText(a)}`;

interface Answered {
  question: Question;
  u: string;
}

/** Questions as they are looked through: of a table its first mistake, as a question of its own. */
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
    if (group === 'tabulation') {
      const [right, typed] = [question.a, u].map((list) => list.split(',')) as [string[], string[]];
      const { t, row = '', col = '' } = question;
      operationTerms({ t, row, col }).forEach((terms, cell) =>
        cells.push([terms, right[cell] ?? '', typed[cell] ?? '']),
      );
    } else if (group === 'table') {
      const first = spans.findLastIndex((span, slot) => slot <= i && span > 0);
      const columns = questions.slice(first, first + spans[first]!).map(({ q }) => q.split(','));
      const typed = typedCells(u);
      if (!columns.every(isSum)) return { question, u: '' };
      for (const [name, terms] of tableTerms(columns))
        cells.push([terms.join(), exactSum(terms), typed.get(name) ?? '']);
    }
    const shown = cells.find(([, right, typed]) => !isSame(right, typed)) ?? cells[i % (cells.length || 1)];
    if (!shown) return { question, u };
    const [q, a, typed] = shown;
    return { question: { ...question, q, a }, u: typed };
  });
}
