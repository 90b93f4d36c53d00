import { singly } from '../../../protocol/answered';
import type { StoredAnswer } from '../../../protocol/contest/events';
import { isNumber } from '../../../protocol/marking';
import { answerText } from '../results/questionText';

/**
 * Returns the mistakes of a round, each only once. For a table it returns the wrong sums. Questions that can't be
 * written as a column are left out, such as pictures of beads, and sums that ask for all their totals.
 */
export function mistakesOf(answers: readonly StoredAnswer[]): { q: string; a: string; typed: string }[] {
  // Orders the answers by slot, as in a paper.
  const slots: StoredAnswer[] = [];
  for (const answer of answers) slots[answer.slot] = answer;
  const all = Array.from(slots, (answer) => (answer ? { ...answer, u: answer.ua } : null));
  const wrong = [...singly(all)]
    .filter(({ q, a, r }) => r === 'F' && isNumber(a) && /^[\d.]+(,[-+*/]?[\d.]+)+$/.test(q))
    .map(({ q, a, u }) => ({ q, a, typed: answerText(u) }));
  return [...new Map(wrong.map((mistake) => [JSON.stringify(mistake), mistake])).values()];
}
