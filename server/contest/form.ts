import { asksPairs, classKindOf } from '../../protocol/contest/kinds';
import { isClocked } from '../../protocol/contest/schedule';
import { isTable, questionKindOf } from '../../protocol/kinds';
import type { Flag } from '../../protocol/records';

/** An answer that counted, and what kind of question it was. */
export interface GivenAnswer {
  kind: string;
  /** "": the question's time ran out. */
  r: Flag | '';
  m: number;
  at: number;
}

/** How children do in contests. */
export interface Form {
  /** None of them has played yet. */
  isNew: boolean;
  /** Share of right answers. */
  rightOf(kind: string): number;
  /** Milliseconds from answer to answer in this kind of questions. */
  paceOf(kind: string): number;
}

/** What a child takes who reads and solves a sum in 7 s. */
const TYPICAL = 7000;
const typicalOf = (kind: string): number => (classKindOf(kind) ?? questionKindOf(kind))?.typical ?? TYPICAL;
const USUAL = 0.8;
/** Nobody makes robots that know nothing by typing nonsense. */
const LEAST = 0.4;

/**
 * Between two answers nothing takes longer than this besides the answer itself: else the child had to wait for others, or
 * for the next part.
 */
const LONGEST_SEAL = 6500;
const LONGEST_CHANGE = 3500;
const seal = { T: 500, F: 1500, '': 0 };
/** The newest answers of a kind tell enough. */
const ENOUGH = 80;

const mean = (numbers: readonly number[]): number | undefined =>
  numbers.length ? numbers.reduce((sum, one) => sum + one, 0) / numbers.length : undefined;

/** How one child has answered, from the oldest answer to the newest. */
function formOf(answers: readonly GivenAnswer[]) {
  const steps = new Map<string, number[]>();
  const marks: number[] = [];
  answers.forEach(({ kind, r, m, at }, i) => {
    const before = answers[i - 1];
    const passed = at - (before?.at ?? -Infinity);
    const longest = before?.kind === kind ? LONGEST_SEAL : LONGEST_CHANGE;
    const isOwnPace = !isClocked(kind) && passed >= 0 && passed <= m + longest;
    const step = isOwnPace ? passed : m + (isClocked(kind) ? 0 : seal[r]);
    steps.set(kind, [...(steps.get(kind) ?? []).slice(1 - ENOUGH), step]);
    // A table is right only as a whole.
    if (r && !asksPairs(kind) && !isTable(kind)) marks.push(Number(r === 'T'));
  });
  const paces = new Map([...steps].map(([kind, all]) => [kind, Math.max(500, mean(all)!)]));
  const shares = [...paces].map(([kind, pace]) => pace / typicalOf(kind));
  return { right: mean(marks.slice(-ENOUGH)), paces, speed: mean(shares) };
}

/** What children have in common: who is new counts as usual, and of kinds that somebody hasn't met the others tell. */
export function formTogether(children: readonly (readonly GivenAnswer[])[]): Form {
  const forms = children.map(formOf);
  return {
    isNew: children.every(({ length }) => !length),
    rightOf: (kind) =>
      asksPairs(kind) ? 1 : Math.max(LEAST, mean(forms.flatMap(({ right }) => right ?? [])) ?? USUAL),
    paceOf: (kind) =>
      mean(forms.map(({ paces, speed }) => paces.get(kind) ?? (speed ?? 1) * typicalOf(kind))) ?? typicalOf(kind),
  };
}
