import { singly } from '../../../protocol/answered';
import type { StoredAnswer } from '../../../protocol/contest/events';
import { answerText } from '../results/questionText';

/**
 * Returns the mistakes of a round, each only once. For a table it returns the wrong sums. Questions that can't be
 * written as a column, such as pictures of beads, are left out.
 */
export function mistakesOf(answers: readonly StoredAnswer[]): { q: string; a: string; typed: string }[] {
  // Orders the answers by slot, as in a paper.
  const slots: StoredAnswer[] = [];
  for (const answer of answers) slots[answer.slot] = answer;
  const all = Array.from(slots, (answer) => (answer ? { ...answer, u: answer.ua } : null));
  const wrong = [...singly(all)]
    .filter(({ q, r, isReached }) => r === 'F' && isReached && /^[\d.]+(,[-+*/]?[\d.]+)+$/.test(q))
    .map(({ q, a, u }) => ({ q, a, typed: answerText(u) }));
  return [...new Map(wrong.map((mistake) => [JSON.stringify(mistake), mistake])).values()];
}
