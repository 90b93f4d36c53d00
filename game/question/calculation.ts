import type { Question } from '../../protocol/records';
import { t as say } from '../kit/fit';
import { thousandSeparator } from '../kit/format';
import { fractionOf, isRounded } from './rounding';
import { isProduct, replaceEqualSign, signs, splitQ, type Rounding } from './text';

export type Asked = Pick<Question, 't' | 'q' | 'a'>;
/** What was asked for, as far as it is known: a paper's questions come without. */
export type Settings = Partial<Rounding> & { ansDecimal?: unknown };

/** Products and quotients are rounded to it. */
const PLACES = 2;

const isRoundingOff = ({ t }: Asked, { from }: Settings): boolean => t === 'up,down' || from === 'round';
const isSum = ({ t, q }: Asked): boolean => !isProduct(q) && q.includes(',') && !/^(pow|sqrt|up)/.test(t);

/** Numbers in groups of three, signs as a child writes them. */
const write = (term: string): string => {
  const [, sign = '', number = ''] = /^([-+*/]?)(.*)$/.exec(term)!;
  return (signs[sign] ?? sign) + thousandSeparator(number);
};

function lineOf(question: Asked): string {
  const { t, q } = question;
  if (t.startsWith('pow')) return write(q) + (t === 'pow3' ? '³' : '²');
  if (t.startsWith('sqrt')) return `${t === 'sqrt3' ? '³' : ''}√${write(q)}`;
  return splitQ(q)
    .map((term, i) => (i && /^[\d.]/.test(term) ? `+${write(term)}` : write(term)))
    .join('');
}

/** Its result isn't exact. */
function isAbout(question: Asked, settings: Settings): boolean {
  if (question.t === 'divide3') return false;
  if (isRoundingOff(question, settings) || isRounded(question.q.split(','), question.a)) return true;
  const { from = '', type = '', ncount = 0, decimal = 0, decimal1 = 0, decimal2 = 0, divisible } = settings;
  const known = { from, type, ncount, decimal, decimal1, decimal2, divisible };
  return isProduct(question.q) && replaceEqualSign('=', known) === '≈';
}

/** A calculation on one line, as everybody writes it who asks one: "12-5+7=", "12,345×67=", "10÷3≈", "12²=". */
export const writeCalculation = (question: Asked, settings: Settings = {}): string =>
  lineOf(question) + (isAbout(question, settings) ? '≈' : '=');

/** The parts that are shown one after the other, or one below the other; what has no terms is one part. */
export function writeTerms(question: Asked, settings: Settings = {}): string[] {
  if (isSum(question) || isProduct(question.q)) return question.q.split(',').filter(Boolean).map(write);
  return [
    /^\d+$/.test(question.q) && !/^(pow|sqrt|up)/.test(question.t)
      ? write(question.q)
      : writeCalculation(question, settings),
  ];
}

/** What of the result counts, where the calculation alone doesn't say it. */
export function resultNote(question: Asked, settings: Settings = {}): string {
  if (question.t === 'divide3') return say('只写商的第一个数字');
  if (!isAbout(question, settings)) return '';
  const places = isRoundingOff(question, settings)
    ? (settings.ansDecimal ?? question.a.split('.')[1]?.length ?? 0)
    : PLACES;
  return say('保留【-x1-】位小数', { customize: [String(places)], returnSelfIfCN: 'always' });
}

/** The same line with its result. Of a quotient of which only the first digit is asked, more follows. */
export function writeSolved(question: Asked, settings: Settings = {}): string {
  const line = writeCalculation(question, settings);
  return line + (question.t === 'divide3' ? beginning(question.q) : thousandSeparator(question.a));
}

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
