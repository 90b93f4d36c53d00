import { thousandSeparator } from '../kit/format';

const OPERATORS = '+-*/';

/** A question's terms with their signs: "12+3-4=" gives "12", "+3", "-4". */
export function splitQ(question: string): string[] {
  if (!question.includes('=') && question.includes(',')) return question.split(',');
  const terms: string[] = [];
  let term = '';
  for (const sign of question.replace(/=.*$/s, '').replace(/[\s,]/g, '')) {
    if (!OPERATORS.includes(sign)) term += sign;
    else if (term === '-') term = sign === '-' ? '+' : '-';
    else {
      if (term && !OPERATORS.includes(term)) terms.push(term);
      term = sign;
    }
  }
  if (term && !OPERATORS.includes(term)) terms.push(term);
  return terms;
}

/** A question on one line: "44,33,-77" gives "44+33-77 =", "12345,/5" gives "12,345 ÷ 5 =". */
export function formateQ(question: string): string {
  const text = question.replace(/\s/g, '').replace(/=.*$/s, '');
  for (const [signs, shown] of [
    ['*×', '×'],
    ['/÷', '÷'],
  ] as const) {
    const sign = [...signs].find((one) => text.includes(one));
    if (!sign) continue;
    const terms = text.replaceAll(',', '').split(sign);
    return `${terms.map(thousandSeparator).join(` ${shown} `)} =`;
  }
  const [first = '', ...rest] = splitQ(question.replace(/\s/g, ''));
  const signed = rest.map((term) =>
    /^[+-]/.test(term) ? term.slice(0, 1) + thousandSeparator(term.slice(1)) : `+${thousandSeparator(term)}`,
  );
  return `${thousandSeparator(first)}${signed.join('')} =`;
}

/** Widths of question signs at size 55. */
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

/** How wide a question is drawn. What isn't listed counts as a digit. */
export const getQWitdh = (text: string, size = 55): number =>
  [...text].reduce((width, sign) => width + (qpixelConfig[sign] ?? 35), 0) * (size / 55);

export const isProduct = (q: string): boolean => /[*/]/.test(q);

export const signs: Record<string, string> = { '*': '×', '/': '÷' };

/** A question on one line: "12345,*67" gives "12,345×67=". Sums stay as they are. */
export function formateQues(q: string): string {
  if (isProduct(q)) {
    const terms = splitQ(q).map((term) =>
      /^[*/]/.test(term) ? signs[term[0]!] + thousandSeparator(term.slice(1)) : thousandSeparator(term),
    );
    return `${terms.join('')}=`;
  }
  return q.includes(',') ? q : thousandSeparator(q);
}

/** The settings on which it depends whether answers are rounded. */
export interface Rounding {
  from: string;
  type: string;
  ncount: number;
  decimal: number;
  decimal1: number;
  decimal2: number;
  divisible?: string;
}

/** Answers that are rounded follow "≈". */
export function replaceEqualSign(text: string, params: Rounding): string {
  const { from, type, ncount, divisible } = params;
  if (from === 'round') return (text.includes('=') ? text : `${text}=`).replace('=', '≈');
  if (from !== 'custom') return text;
  const products = ['multiply', 'a_clear_multiply', 'more_multiply'];
  const quotients = ['divide', 'divide2', 'a_clear_divide'];
  if (![...products, ...quotients].includes(type)) return text;
  const [decimal, first, second] = [params.decimal, params.decimal1, params.decimal2].map((places) =>
    Math.abs(places || 0),
  ) as [number, number, number];
  const chain = type === 'more_multiply';
  const places = chain ? 0 : type.startsWith('a_clear') ? first : first + second;
  const isRounded =
    places > (products.includes(type) ? 2 : 0) || divisible === '-1' || (chain && Math.abs(ncount) * decimal > 2);
  return isRounded ? text.replace('=', '≈') : text;
}
