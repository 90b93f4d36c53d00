import { questionKinds, type QuestionKindRow } from './kinds';
import type { Question } from './records';
import { namedRhymes, rhymesOf } from './rhymes';
import { familyOf, type Family } from './sorts';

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

/** Calculations that aren't told apart by the rhymes of their steps. */
const families: Record<Exclude<Family, 'plus'>, string> = {
  multiply: '乘法',
  divide: '除法',
  sqrt: '平方立方',
  round: '四舍五入',
};

/** What a question practises: its kind by itself, or the calculation that it asks. */
const practises: Record<QuestionKindRow['asks'], 'kind' | 'calculation'> = {
  number: 'kind',
  likeness: 'kind',
  choice: 'kind',
  operations: 'kind',
  sum: 'calculation',
  totals: 'calculation',
  column: 'calculation',
  grid: 'calculation',
};
const kinds = Object.entries<QuestionKindRow>(questionKinds).filter(([, { asks }]) => practises[asks] === 'kind');

/** Rhymes of one name are one point. */
const rhymePoints = new Map([...namedRhymes.values()].flatMap((types) => types.map((type) => [type, types.join()])));

/** By their types, with keys of the language table. */
export const pointNames: ReadonlyMap<string, string> = new Map([
  ...Object.entries(families),
  ...kinds.map(([kind, { name }]) => [kind, name] as const),
  ...Array.from(namedRhymes, ([name, types]) => [types.join(), name] as const),
]);
export const pointName = (type: string) => pointNames.get(type) ?? '练习';

/** Terms as whole numbers of the same decimal places; nothing when one is no number. */
function wholeTerms(q: string): { terms: bigint[]; places: number } | undefined {
  const terms = q.split(',').map((term) => term.trim());
  if (!terms.every((term) => /^[+-]?\d{1,40}(\.\d{1,9})?$/.test(term))) return undefined;
  const places = Math.max(...terms.map((term) => term.split('.')[1]?.length ?? 0));
  const whole = (term: string) => {
    const [digits = '', decimals = ''] = term.split('.');
    return BigInt(digits + decimals.padEnd(places, '0'));
  };
  return { terms: terms.map(whole), places };
}

/** What a question practises, each once. Below zero an abacus has no rhymes. */
export function pointsOf({ t, q }: Pick<Question, 't' | 'q'>, group = ''): string[] {
  const family = familyOf({ t, q });
  if (family && family !== 'plus') return [family];
  const sum = q.includes(',') ? wholeTerms(q) : undefined;
  if (!sum) return kinds.some(([kind]) => kind === group) ? [group] : [];
  const steps = new Set<string>();
  const ranges = new Set<string>();
  // The first number is only set.
  let [total = 0n] = sum.terms;
  for (const term of sum.terms.slice(1)) {
    if (total >= 0n && total + term >= 0n) {
      const used = rhymesOf(total, term, sum.places);
      for (const type of used.steps) steps.add(type);
      for (const type of used.ranges) ranges.add(type);
    }
    total += term;
  }
  // Who needs any other rhyme has learnt these long ago.
  const isDirect = [...steps].every((type) => type.length === 1);
  return [...new Set([...steps, ...(isDirect ? ranges : [])].map((type) => rhymePoints.get(type)!))];
}

export const losePoint = (type: string, rightCount: number, wrongCount: number): LosePoint => ({
  type,
  name: pointName(type),
  count: rightCount + wrongCount,
  rightCount,
  wrongCount,
  percentage: Math.round((10_000 * wrongCount) / (rightCount + wrongCount)) / 100,
});

/** Counts what answered questions practise. */
export class Points {
  private readonly counts = new Map<string, { right: number; wrong: number }>();

  add(question: Pick<Question, 't' | 'q'>, isRight: boolean, group?: string): void {
    this.count(pointsOf(question, group), isRight);
  }

  count(types: readonly string[], isRight: boolean): void {
    for (const type of types) {
      const count = this.counts.get(type) ?? { right: 0, wrong: 0 };
      count[isRight ? 'right' : 'wrong']++;
      this.counts.set(type, count);
    }
  }

  get list(): LosePoint[] {
    return Array.from(this.counts, ([type, { right, wrong }]) => losePoint(type, right, wrong));
  }
}

/** Worst first: by the share of wrong answers, then by their number. */
export const toPointList = (points: readonly LosePoint[]): LosePoint[] =>
  points.filter(({ count }) => count > 0).sort((a, b) => b.percentage - a.percentage || b.wrongCount - a.wrongCount);
