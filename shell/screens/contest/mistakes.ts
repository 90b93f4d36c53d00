import type { StoredAnswer } from '../../../protocol/contest/events';
import { answeredOf, answerText } from '../results/questionText';

/**
 * Returns the mistakes of a round, each only once. For a table it returns the wrong sums. Questions that can't be
 * written as a column, such as pictures of beads, are left out.
 */
export function mistakesOf(answers: readonly StoredAnswer[]): { q: string; a: string; typed: string }[] {
  // Orders the answers by slot, as in a paper.
  const slots: StoredAnswer[] = [];
  for (const answer of answers) slots[answer.slot] = answer;
  const all = Array.from(
    slots,
    (answer) => answer ?? { slot: -1, group: '', t: '', q: '', a: '', ua: '', r: 'T', m: 0 },
  );
  const wrong = answeredOf(
    all.map((question) => ({ id: '', ...question })),
    all.map(({ group }) => ({ group })),
    all.map(({ ua: u, r, m }) => ({ u, r, m })),
  )
    .filter(({ question: { q }, u }, slot) => {
      const { r, ua } = all[slot]!;
      // Leaves out a table's empty cells, which weren't reached before the time was up.
      return r === 'F' && (u || !ua) && /^[\d.]+(,[-+*/]?[\d.]+)+$/.test(q);
    })
    .map(({ question: { q, a }, u }) => ({ q, a, typed: answerText(u) }));
  return [...new Map(wrong.map((mistake) => [JSON.stringify(mistake), mistake])).values()];
}
