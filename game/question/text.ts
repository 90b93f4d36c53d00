import { thousandSeparator } from '../../protocol/digits';
import { asksRounded, isProduct, writeLine, type Rounding } from '../../protocol/writing';

/** Writes a question on one line: "44,33,-77" gives "44+33-77 =", and "12345,/5" gives "12,345 ÷ 5 =". */
export const formateQ = (question: string): string =>
  `${writeLine({ t: '', q: question.replace(/×/g, '*').replace(/÷/g, '/') }, '', ' ')} =`;

/** Writes a question on one line: "12345,*67" gives "12,345×67=". Sums stay as they are. */
export function formateQues(q: string): string {
  if (isProduct(q)) return `${writeLine({ t: '', q })}=`;
  return q.includes(',') ? q : thousandSeparator(q);
}

/** Replaces "=" with "≈" if the answer is rounded. */
export function replaceEqualSign(text: string, params: Rounding): string {
  if (!asksRounded(params)) return text;
  return (params.from === 'round' && !text.includes('=') ? `${text}=` : text).replace('=', '≈');
}

/** Widths of characters at font size 55. */
const qpixelConfig: Record<string, number> = {
  '+': 40,
  '-': 40,
  '*': 35,
  '/': 35,
  '.': 13.75,
  '=': 36,
  '≈': 36,
  ',': 17,
  ' ': 23,
  '×': 25,
  '÷': 25,
};

/** Returns the width of a question as it is drawn. Characters that aren't listed count as digits. */
export const getQWitdh = (text: string, size = 55): number =>
  [...text].reduce((width, sign) => width + (qpixelConfig[sign] ?? 35), 0) * (size / 55);
