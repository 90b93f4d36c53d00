import { splitQ, thousandSeparator } from '../../kit/format';
import type { GameParams } from './params';

export const isProduct = (q: string): boolean => /[*/]/.test(q);

const signs: Record<string, string> = { '*': '×', '/': '÷' };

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

type Rounding = Pick<GameParams, 'from' | 'type' | 'decimal' | 'decimal1' | 'decimal2' | 'ncount' | 'divisible'>;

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

/** Lets a long product break before its signs, and not inside a number. */
export const breakable = (text: string): string => text.replace(/[×÷]/g, ' $&');

export interface LineSize {
  size: number;
  /** Too long for one line. */
  wraps: boolean;
}

/** Sizes by the text's length: up to [characters, size], then the last size in several lines. */
const sizer =
  (steps: readonly (readonly [length: number, size: number])[], wrapped: number) =>
  (text: string): LineSize => {
    const step = steps.find(([length]) => text.length <= length);
    return { size: step?.[1] ?? wrapped, wraps: !step };
  };

const long = [
  [15, 180],
  [19, 145],
  [25, 120],
] as const;
export const flashSize = sizer([[7, 200], [9, 190], ...long], 120);
export const staySize = sizer([[7, 225], [9, 210], ...long], 120);
export const watchSize = sizer(
  [
    [12, 140],
    [14, 130],
    [15, 120],
  ],
  100,
);
export const answerSize = sizer(
  [
    [6, 190],
    [9, 180],
    [10, 160],
    [11, 150],
    [12, 130],
    [13, 125],
    [14, 110],
    [15, 105],
  ],
  100,
);
