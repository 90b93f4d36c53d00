import type { StoredAnswer } from '../../../protocol/contest/events';
import { answeredOf, answerText } from '../results/questionText';

/**
 * What was wrong in a round, each mistake once: a table is its wrong sums. Only what stands in a column; a picture of
 * beads doesn't.
 */
export function mistakesOf(answers: readonly StoredAnswer[]): { q: string; a: string; typed: string }[] {
  // By their places, as a paper has them.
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
      // Time was up before the empty cells of a table.
      return r === 'F' && (u || !ua) && /^[\d.]+(,[-+*/]?[\d.]+)+$/.test(q);
    })
    .map(({ question: { q, a }, u }) => ({ q, a, typed: answerText(u) }));
  return [...new Map(wrong.map((mistake) => [JSON.stringify(mistake), mistake])).values()];
}
