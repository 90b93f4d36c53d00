import type { ContestTemplate } from '../../protocol/contest/events';
import { classKindOf, isClassKind } from '../../protocol/contest/kinds';
import type { Question } from '../../protocol/records';
import { paper } from '../questions';
import { below, pick, shuffle, type Random } from '../questions/chance';
import { choices } from '../questions/options';

/** Returns a random number that isn't in `last`, so that all numbers on the screen differ. */
function fresh(random: Random, low: number, high: number, last: readonly number[]): number {
  const free = Array.from({ length: high - low + 1 }, (_, i) => low + i).filter((n) => !last.includes(n));
  return pick(random, free);
}

/**
 * Creates pairs of sums with the same result. Numbers go up to 10, from the fifth pair to 20, and from the tenth to 50.
 */
function friends(random: Random, count: number): Question[] {
  const results: number[] = [];
  return Array.from({ length: Math.ceil(count / 2) }, (_, pair) => {
    const most = pair < 4 ? 10 : pair < 9 ? 20 : 50;
    const result = fresh(random, 2, most - 1, results.slice(-5));
    results.push(result);
    const plus = 1 + below(random, result - 1);
    const minus = 1 + below(random, most - result);
    const sums = [`${result - plus},${plus}`, `${result + minus},-${minus}`];
    return shuffle(random, sums).map((q, i): Question => ({
      id: `${2 * pair + i + 1}`,
      t: 'plus',
      q,
      a: String(result),
    }));
  }).flat();
}

/**
 * Creates numbers to be matched with their beads. The first twenty have one digit, the next forty two, and the rest
 * three.
 */
function links(random: Random, count: number): Question[] {
  const numbers: number[] = [];
  return Array.from({ length: count }, (_, i): Question => {
    const digits = i < 20 ? 1 : i < 60 ? 2 : 3;
    const n = fresh(random, 10 ** (digits - 1), 10 ** digits - 1, numbers.slice(digits === 1 ? -7 : -12));
    numbers.push(n);
    return { id: `${i + 1}`, t: 'plus', q: String(n), a: String(-n) };
  });
}

/** Returns one question for each slot of a round. */
export function questionsFor(templates: readonly ContestTemplate[], random: Random): Question[] {
  const [first] = templates;
  const { asks } = classKindOf(first?.group) ?? {};
  if (asks === 'friends') return friends(random, templates.length);
  if (asks === 'beads') return links(random, templates.length);
  // The other games ask ordinary sums.
  const asked = templates.map((one) => (isClassKind(one.group) ? { ...one, group: 'watch' as const } : one));
  return paper(asked, random).map((question, i) =>
    !question.o && (classKindOf(templates[i]!.group)?.asks === 'choices' || templates[i]!.type === 'option')
      ? { ...question, o: choices(random, question.a, 4).join(',') }
      : question,
  );
}
