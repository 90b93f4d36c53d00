import { questionKindOf, questionKinds, type QuestionKindRow } from './kinds';
import type { Question } from './records';
import { namedRhymes, rhymesOf } from './rhymes';
import { familyOf, type Family } from './sorts';

/** Something that questions practise: a rhyme, an operation or a kind of question. */
export interface LosePoint {
  type: string;
  /** Name as a key of the language table. */
  name: string;
  count: number;
  rightCount: number;
  wrongCount: number;
  /** Percentage of wrong answers, with two decimals. */
  percentage: number;
}

/** Families whose calculations aren't divided further by rhymes. */
const families: Record<Exclude<Family, 'plus'>, string> = {
  multiply: '乘法',
  divide: '除法',
  sqrt: '平方立方',
  round: '四舍五入',
};

/** Whether a question practises its kind or the calculation in it. */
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

/** Rhymes with the same name count as one point. */
const rhymePoints = new Map([...namedRhymes.values()].flatMap((types) => types.map((type) => [type, types.join()])));

/** Names by type. They are keys of the language table. */
export const pointNames: ReadonlyMap<string, string> = new Map([
  ...Object.entries(families),
  ...kinds.map(([kind, { name }]) => [kind, name] as const),
  ...Array.from(namedRhymes, ([name, types]) => [types.join(), name] as const),
]);
export const pointName = (type: string) => pointNames.get(type) ?? '练习';

/**
 * Converts the terms to whole numbers with the same number of decimal places. Returns `undefined` if one isn't a
 * number.
 */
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

type Asked = Pick<Question, 't' | 'q' | 'row'>;

/** Recognises the kind of a round's question that isn't a calculation, because only papers store the kind. */
export const kindOf = ({ t, q, row }: Asked): string => (row && !q ? 'tabulation' : t === 'number' ? 'memory' : '');

/**
 * Returns everything that a question practises, without duplicates. Steps below zero are skipped, because an abacus has
 * no rhymes for them.
 */
export function pointsOf(question: Asked, group = kindOf(question)): string[] {
  const { t, q } = question;
  const family = familyOf({ t, q });
  if (family && family !== 'plus') return [family];
  const isCell = questionKindOf(group)?.asks === 'operations';
  const sum = q.includes(',') && !isCell ? wholeTerms(q) : undefined;
  if (!sum) return kinds.some(([kind]) => kind === group) ? [group] : [];
  const steps = new Set<string>();
  const ranges = new Set<string>();
  // The first number is only set on the abacus, which practises nothing.
  let [total = 0n] = sum.terms;
  for (const term of sum.terms.slice(1)) {
    if (total >= 0n && total + term >= 0n) {
      const used = rhymesOf(total, term, sum.places);
      for (const type of used.steps) steps.add(type);
      for (const type of used.ranges) ranges.add(type);
    }
    total += term;
  }
  // Groups of direct steps only count if the question needs no other rhyme. Otherwise the pupil has learnt them long
  // ago.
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

/** Counts right and wrong answers for everything that questions practise. */
export class Points {
  private readonly counts = new Map<string, { right: number; wrong: number }>();

  add(question: Asked, isRight: boolean, group?: string): void {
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

/** Sorts points by the percentage of wrong answers, then by their number, highest first. */
export const toPointList = (points: readonly LosePoint[]): LosePoint[] =>
  points.filter(({ count }) => count > 0).sort((a, b) => b.percentage - a.percentage || b.wrongCount - a.wrongCount);
