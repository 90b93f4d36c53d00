import type { Question } from './records';
import { thousandSeparator } from './digits';
import { fractionOf, isRounded } from './rounding';
import { sortOf } from './sorts';

/** Functions that write calculations, for pages and app alike. */

export type Asked = Pick<Question, 't' | 'q' | 'a'>;

const OPERATORS = '+-*/';

/** Splits a question into terms with their signs: "12+3-4=" gives "12", "+3" and "-4". */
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

export const isProduct = (q: string): boolean => /[*/]/.test(q);

const signs: Record<string, string> = { '*': '×', '/': '÷' };
const raised = '⁰¹²³⁴⁵⁶⁷⁸⁹';

/** Writes a term with its sign as a child would. `gap` is put around the sign. */
export function writeTerm(term: string, gap = ''): string {
  const [, sign = '', number = ''] = /^([-+*/]?)(.*)$/s.exec(term.trim())!;
  return `${gap}${signs[sign] ?? sign}${sign && gap}${thousandSeparator(number)}`;
}

/**
 * Writes a calculation without its equals sign: "12-5+1,007", "12,345×67", "12²", "³√1,728". `gap` and `productGap` are
 * put around the signs: "12 - 5".
 */
export function writeLine({ t, q }: Pick<Question, 't' | 'q'>, gap = '', productGap = gap): string {
  const { power, root } = sortOf(t) ?? {};
  if (power) return writeTerm(q) + raised[power];
  if (root) return `${root > 2 ? raised[root] : ''}√${writeTerm(q)}`;
  const [first = '', ...rest] = splitQ(q);
  const signed = rest.map((term) => (/^[-+*/]/.test(term.trim()) ? term : `+${term}`));
  return writeTerm(first) + signed.map((term) => writeTerm(term, isProduct(term) ? productGap : gap)).join('');
}

/** Settings that decide whether answers are rounded. */
export interface Rounding {
  from: string;
  type: string;
  ncount: number;
  decimal: number;
  decimal1: number;
  decimal2: number;
  divisible?: string;
}

/** The settings with which the questions were requested, as far as they are known. Questions of papers have none. */
export type Settings = Partial<Rounding>;

/**
 * Whether these settings can lead to rounded answers. This must not depend on the single question, because nobody knows
 * before solving it whether its result is exact.
 */
export function asksRounded({ from, type = '', ncount = 0, divisible, ...places }: Settings): boolean {
  if (from === 'round') return true;
  const { family, size, isBegun } = sortOf(type) ?? {};
  if (from !== 'custom' || !(family === 'multiply' || family === 'divide') || isBegun) return false;
  const [decimal, first, second] = [places.decimal, places.decimal1, places.decimal2].map((one) =>
    Math.abs(one || 0),
  ) as [number, number, number];
  const decimals = { terms: Math.abs(ncount) * decimal, digit: first, operands: first + second, number: 0 }[size!];
  return decimals > (family === 'multiply' ? 2 : 0) || divisible === '-1';
}

export const isRoundingOff = ({ t }: Pick<Question, 't'>, { from }: Settings = {}): boolean =>
  sortOf(t)?.family === 'round' || from === 'round';

/** Whether the result is written with "≈", because it may not be exact. */
export function isApproximate(question: Asked, settings: Settings = {}): boolean {
  if (sortOf(question.t)?.isBegun) return false;
  if (isRoundingOff(question, settings) || isRounded(question.q.split(','), question.a)) return true;
  return isProduct(question.q) && asksRounded(settings);
}

/** Decimal places to which products and quotients are rounded. */
const PLACES = 2;

/** Returns the number of decimal places that a rounded answer needs, or `undefined` if the answer isn't rounded. */
export function placesOf(question: Asked, settings: Settings = {}): number | undefined {
  if (!isApproximate(question, settings)) return undefined;
  if (!isRoundingOff(question, settings)) return PLACES;
  return question.a.split('.')[1]?.length ?? 0;
}

/** Writes a calculation on one line with its sign at the end: "12-5+7=", "12,345×67=", "10÷3≈", "12²=". */
export const writeCalculation = (question: Asked, settings?: Settings): string =>
  writeLine(question) + (isApproximate(question, settings) ? '≈' : '=');

/** Whether the question is only a number to read or remember, with nothing to calculate. */
const isNumber = ({ t, q }: Asked, settings?: Settings): boolean =>
  !/[,*/]/.test(q) && sortOf(t)?.size !== 'number' && !isRoundingOff({ t }, settings);

/** Writes any question. A single number gets no equals sign. */
export const writeQuestion = (question: Asked, settings?: Settings): string =>
  isNumber(question, settings) ? writeLine(question) : writeCalculation(question, settings);

/**
 * Returns the parts that are shown one after the other or one below the other. A question without terms is one part.
 */
export const writeTerms = (question: Asked, settings?: Settings): string[] =>
  question.q.includes(',') && sortOf(question.t)?.size !== 'number'
    ? question.q
        .split(',')
        .filter(Boolean)
        .map((term) => writeTerm(term))
    : [writeQuestion(question, settings)];

/**
 * Writes the result of a calculation: "=1,014" or "≈43.33". If only the first digit of a quotient is asked, "…" follows
 * it.
 */
export function writeResult(question: Asked, settings?: Settings, gap = ''): string {
  const result = sortOf(question.t)?.isBegun ? beginning(question.q) : thousandSeparator(question.a);
  return `${gap}${isApproximate(question, settings) ? '≈' : '='}${gap}${result}`;
}

export const writeSolved = (question: Asked, settings?: Settings, gap = ''): string =>
  writeLine(question, gap) + writeResult(question, settings, gap);

/** Returns the first digit of a quotient: "1…" for 591 / 5, and "0.03…" for 1 / 30. */
function beginning(q: string): string {
  const [above, below] = fractionOf(q.split(','));
  const whole = String(above / below);
  if (whole !== '0') return whole.length > 1 || above % below ? `${whole[0]}…` : whole;
  let zeros = 0;
  let rest = above * 10n;
  for (; rest && rest < below; rest *= 10n) zeros++;
  return `0.${'0'.repeat(zeros)}${rest / below}${rest % below ? '…' : ''}`;
}
