import type { Question } from '../../../protocol/records';
import { formulaList } from '../../../protocol/rhymes';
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

/** An answer as a pupil reads it, typed or right; nothing for none. */
export function answerText(text: string): string {
  const list = choices(text);
  if (!list) return text === 'F' ? '' : text.replaceAll(',', ', ');
  return list
    .map((choice) => {
      const rhyme = formulaList.types.find(({ type }) => type === choice);
      return rhyme ? getLang(rhyme.name) : questionText({ id: '', t: '', q: choice, a: '' });
    })
    .join('; ');
}
