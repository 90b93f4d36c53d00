import type { Question } from './records';
import { thousandSeparator } from './digits';
import { fractionOf, isRounded } from './rounding';
import { sortOf } from './sorts';

/** How calculations are written, by pages and app alike. */

export type Asked = Pick<Question, 't' | 'q' | 'a'>;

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

export const isProduct = (q: string): boolean => /[*/]/.test(q);

const signs: Record<string, string> = { '*': '×', '/': '÷' };
const raised = '⁰¹²³⁴⁵⁶⁷⁸⁹';

/** A term with its sign as a child writes it, and blanks round the sign where there is room for them. */
export function writeTerm(term: string, gap = ''): string {
  const [, sign = '', number = ''] = /^([-+*/]?)(.*)$/s.exec(term.trim())!;
  return `${gap}${signs[sign] ?? sign}${sign && gap}${thousandSeparator(number)}`;
}

/**
 * A calculation without its equals sign: "12-5+1,007", "12,345×67", "12²", "³√1,728". `gap` and `productGap` stand round
 * the signs: "12 - 5".
 */
export function writeLine({ t, q }: Pick<Question, 't' | 'q'>, gap = '', productGap = gap): string {
  const { power, root } = sortOf(t) ?? {};
  if (power) return writeTerm(q) + raised[power];
  if (root) return `${root > 2 ? raised[root] : ''}√${writeTerm(q)}`;
  const [first = '', ...rest] = splitQ(q);
  const signed = rest.map((term) => (/^[-+*/]/.test(term.trim()) ? term : `+${term}`));
  return writeTerm(first) + signed.map((term) => writeTerm(term, isProduct(term) ? productGap : gap)).join('');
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

/** What was asked for, as far as it is known: a paper's questions come without. */
export type Settings = Partial<Rounding> & { ansDecimal?: unknown };

/** Whether answers are rounded by what was asked for: before a question is worked out nobody knows that it ends. */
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

/** Its result isn't exact. */
export function isAbout(question: Asked, settings: Settings = {}): boolean {
  if (sortOf(question.t)?.isBegun) return false;
  if (isRoundingOff(question, settings) || isRounded(question.q.split(','), question.a)) return true;
  return isProduct(question.q) && asksRounded(settings);
}

/** A calculation on one line, as everybody writes it who asks one: "12-5+7=", "12,345×67=", "10÷3≈", "12²=". */
export const writeCalculation = (question: Asked, settings?: Settings): string =>
  writeLine(question) + (isAbout(question, settings) ? '≈' : '=');

/** A number to be read or remembered; nothing is worked out. */
const isNumber = ({ t, q }: Asked, settings?: Settings): boolean =>
  !/[,*/]/.test(q) && sortOf(t)?.size !== 'number' && !isRoundingOff({ t }, settings);

/** What is asked, whatever it is: a number alone has no equals sign. */
export const writeQuestion = (question: Asked, settings?: Settings): string =>
  isNumber(question, settings) ? writeLine(question) : writeCalculation(question, settings);

/** The parts that are shown one after the other, or one below the other; what has no terms is one part. */
export const writeTerms = (question: Asked, settings?: Settings): string[] =>
  question.q.includes(',') && sortOf(question.t)?.size !== 'number'
    ? question.q
        .split(',')
        .filter(Boolean)
        .map((term) => writeTerm(term))
    : [writeQuestion(question, settings)];

/** What follows a calculation: "=1,014", "≈43.33". Where only a quotient's first digit is asked, more follows it. */
export function writeResult(question: Asked, settings?: Settings, gap = ''): string {
  const result = sortOf(question.t)?.isBegun ? beginning(question.q) : thousandSeparator(question.a);
  return `${gap}${isAbout(question, settings) ? '≈' : '='}${gap}${result}`;
}

export const writeSolved = (question: Asked, settings?: Settings, gap = ''): string =>
  writeLine(question, gap) + writeResult(question, settings, gap);

/** 591 / 5 begins with "1…", 1 / 30 with "0.03…". */
function beginning(q: string): string {
  const [above, below] = fractionOf(q.split(','));
  const whole = String(above / below);
  if (whole !== '0') return whole.length > 1 || above % below ? `${whole[0]}…` : whole;
  let zeros = 0;
  let rest = above * 10n;
  for (; rest && rest < below; rest *= 10n) zeros++;
  return `0.${'0'.repeat(zeros)}${rest / below}${rest % below ? '…' : ''}`;
}
