import { classKinds } from './contest/kinds';
import { kindName, questionKinds } from './kinds';
import type { Question } from './records';
import { formulaList, rhymeOf } from './rhymes';

/** Something that questions practise: a rhyme, an operation, or a kind of question. */
export interface LosePoint {
  type: string;
  /** A key of the language table. */
  name: string;
  count: number;
  rightCount: number;
  wrongCount: number;
  /** Wrong answers in percent, two decimals. */
  percentage: number;
}

const names: Readonly<Record<string, string | undefined>> = {
  ...Object.fromEntries(Object.entries({ ...questionKinds, ...classKinds }).map(([kind, { name }]) => [kind, name])),
  ...Object.fromEntries(formulaList.types.map(({ type, name }) => [type, name])),
  multiply: '乘法',
  divide: '除法',
};

export const pointCount = Object.keys(names).length;
export const pointName = (type: string) => names[type] ?? '练习';

/** Terms as whole numbers of the same decimal places; nothing when one is no number. */
function wholeTerms(q: string): bigint[] | undefined {
  const terms = q.split(',');
  if (!terms.every((term) => /^[+-]?\d{1,40}(\.\d{1,9})?$/.test(term.trim()))) return undefined;
  const places = Math.max(...terms.map((term) => term.trim().split('.')[1]?.length ?? 0));
  return terms.map((term) => {
    const [whole = '', decimals = ''] = term.trim().split('.');
    return BigInt(whole + decimals.padEnd(places, '0'));
  });
}

/** The rhymes by which an abacus gets from one number to the next, from the highest digit on. */
function* rhymesOf(from: bigint, term: bigint): Generator<string> {
  const sign = term < 0n ? -1 : 1;
  const digits = String(term < 0n ? -term : term);
  let value = from;
  for (const [i, digit] of [...digits].entries()) {
    if (digit === '0') continue;
    const unit = 10n ** BigInt(digits.length - 1 - i);
    yield rhymeOf(Number((value / unit) % 10n), sign * Number(digit));
    value += BigInt(sign * Number(digit)) * unit;
  }
}

/** What a question practises, each once. Below zero an abacus has no rhymes. */
export function pointsOf({ t, q }: Pick<Question, 't' | 'q'>, group = ''): string[] {
  if (/[*×]/.test(q) || t.includes('multiply')) return ['multiply'];
  if (/[/÷]/.test(q) || t.includes('divide')) return ['divide'];
  const terms = q.includes(',') ? wholeTerms(q) : undefined;
  if (!terms) return kindName(group) ? [group] : [];
  const points = new Set<string>();
  let value = 0n;
  for (const term of terms) {
    // The first number is only set.
    if (value > 0n && value + term >= 0n) for (const rhyme of rhymesOf(value, term)) points.add(rhyme);
    value += term;
  }
  return [...points];
}

/** Counts what answered questions practise. */
export class Points {
  private readonly counts = new Map<string, { right: number; wrong: number }>();

  add(question: Pick<Question, 't' | 'q'>, isRight: boolean, group?: string): void {
    for (const type of pointsOf(question, group)) {
      const count = this.counts.get(type) ?? { right: 0, wrong: 0 };
      count[isRight ? 'right' : 'wrong']++;
      this.counts.set(type, count);
    }
  }

  get list(): LosePoint[] {
    return Array.from(this.counts, ([type, { right, wrong }]) => ({
      type,
      name: pointName(type),
      count: right + wrong,
      rightCount: right,
      wrongCount: wrong,
      percentage: Math.round((10_000 * wrong) / (right + wrong)) / 100,
    }));
  }
}

/** Worst first: by the share of wrong answers, then by their number. */
export const toPointList = (points: readonly LosePoint[]): LosePoint[] =>
  points.filter(({ count }) => count > 0).sort((a, b) => b.percentage - a.percentage || b.wrongCount - a.wrongCount);
