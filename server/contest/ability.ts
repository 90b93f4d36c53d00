import { asksPairs, classKindOf } from '../../protocol/contest/kinds';
import { isClocked } from '../../protocol/contest/schedule';
import { isTable, questionKindOf } from '../../protocol/kinds';
import type { Flag } from '../../protocol/records';

/** An answer that counted, with the kind of its question. */
export interface GivenAnswer {
  kind: string;
  /** "" if the question's time ran out. */
  r: Flag | '';
  m: number;
  at: number;
}

/** How well children do in contests. */
export interface Ability {
  /** True if none of the children has played yet. */
  isNew: boolean;
  /** Share of right answers, from 0 to 1. */
  rightOf(kind: string): number;
  /** Average milliseconds from one answer to the next, for this kind of question. */
  paceOf(kind: string): number;
}

/** Milliseconds that a child usually needs for a sum. Some kinds of question have their own `typical` time. */
const TYPICAL = 7000;
const typicalOf = (kind: string): number => (classKindOf(kind) ?? questionKindOf(kind))?.typical ?? TYPICAL;
const USUAL = 0.8;
/** Lowest share of right answers. Otherwise children could type nonsense to get robots that know nothing. */
const LEAST = 0.4;

/**
 * Longest break in milliseconds between two answers, besides the answer itself: between questions of one kind, and of
 * two kinds. In a longer break the child had to wait for others or for the next part.
 */
const LONGEST_SEAL = 6500;
const LONGEST_CHANGE = 3500;
const seal = { T: 500, F: 1500, '': 0 };
/** Number of newest answers used for each kind of question. */
const ENOUGH = 80;

const mean = (numbers: readonly number[]): number | undefined =>
  numbers.length ? numbers.reduce((sum, one) => sum + one, 0) / numbers.length : undefined;

/** Returns how well one child has answered. `answers` begins with the oldest. */
function abilityOf(answers: readonly GivenAnswer[]) {
  const steps = new Map<string, number[]>();
  const marks: number[] = [];
  answers.forEach(({ kind, r, m, at }, i) => {
    const before = answers[i - 1];
    const passed = at - (before?.at ?? -Infinity);
    const longest = before?.kind === kind ? LONGEST_SEAL : LONGEST_CHANGE;
    const isOwnPace = !isClocked(kind) && passed >= 0 && passed <= m + longest;
    const step = isOwnPace ? passed : m + (isClocked(kind) ? 0 : seal[r]);
    steps.set(kind, [...(steps.get(kind) ?? []).slice(1 - ENOUGH), step]);
    // Leaves out tables, because a table is only right if all its cells are.
    if (r && !asksPairs(kind) && !isTable(kind)) marks.push(Number(r === 'T'));
  });
  const paces = new Map([...steps].map(([kind, all]) => [kind, Math.max(500, mean(all)!)]));
  const shares = [...paces].map(([kind, pace]) => pace / typicalOf(kind));
  return { right: mean(marks.slice(-ENOUGH)), paces, speed: mean(shares) };
}

/**
 * Combines the results of several children. New children count as average. For kinds that a child hasn't met, the
 * child's speed in other kinds is used.
 */
export function abilityOfGroup(children: readonly (readonly GivenAnswer[])[]): Ability {
  const forms = children.map(abilityOf);
  return {
    isNew: children.every(({ length }) => !length),
    rightOf: (kind) =>
      asksPairs(kind) ? 1 : Math.max(LEAST, mean(forms.flatMap(({ right }) => right ?? [])) ?? USUAL),
    paceOf: (kind) =>
      mean(forms.map(({ paces, speed }) => paces.get(kind) ?? (speed ?? 1) * typicalOf(kind))) ?? typicalOf(kind),
  };
}
