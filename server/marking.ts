import { comparedAs, isQuestionKind, isTable, spansOf } from '../protocol/kinds';
import { isNumber, isRight } from '../protocol/marking';
import type { Question, QuestionTemplate, Reply } from '../protocol/records';
import { factsOf, type RoundRecord } from '../protocol/rounds';
import { isTableRight } from '../protocol/sums';
import { flag } from './operation';

/** Games mark their slots by their own rules, and what isn't asked can't be wrong: there the phone's word counts. */
function markOf(question: Question | null, template: QuestionTemplate | null | undefined, { u, r }: Reply) {
  const group = template?.group;
  const isAsked = group ? isQuestionKind(group) : question?.a;
  return flag(isAsked ? question?.a && isRight(String(question.a), u, comparedAs(group)) : r === 'T');
}

/** The replies of a paper as the server marks them: what a phone says of its own answers is only a claim. */
export function* marked(
  questions: readonly (Question | null)[],
  templates: readonly (QuestionTemplate | null)[],
  replies: readonly Reply[],
): Generator<Reply> {
  const groups = questions.map((question, i) => (question?.a ? (templates[i]?.group ?? '') : ''));
  const spans = spansOf(groups);
  const tables = new Map<string, boolean>();
  for (const [i, reply] of replies.entries()) {
    if (!isTable(groups[i])) {
      yield { ...reply, r: markOf(questions[i]!, templates[i], reply) };
      continue;
    }
    // The columns of a table are right or wrong together.
    const first = spans.findLastIndex((span, slot) => slot <= i && span > 0);
    // All three have the same answer.
    const key = `${first} ${reply.u}`;
    if (!tables.has(key)) {
      const columns = questions.slice(first, first + spans[first]!).map((question) => String(question?.q).split(','));
      tables.set(key, isTableRight(columns, reply.u));
    }
    yield { ...reply, r: flag(tables.get(key)) };
  }
}

/** Wrong numbers that count as right in a round's record don't count here. */
export function markRound(record: Partial<RoundRecord>, questions: readonly (Question | null)[]): Partial<RoundRecord> {
  const { qright, qwrong, score } = record;
  if (typeof qright !== 'number') return record;
  const isWrong = (question: Question | null, i: number) => {
    if (question?.r !== 'T' || !isNumber(String(question.a))) return false;
    const u = String(question.u);
    if (!u.startsWith('{')) return !isRight(String(question.a), u);
    // Three questions are answered as one table, whose sums stand with the first.
    return !isTableRight(
      questions.slice(i, i + 3).map((column) => String(column?.q).split(',')),
      u,
    );
  };
  const wrong = new Set(questions.flatMap((question, i) => (isWrong(question, i) ? [i] : [])));
  if (!wrong.size) return record;
  const text = factsOf(record).questions;
  const mended = JSON.stringify(questions.map((question, i) => (wrong.has(i) ? { ...question, r: 'F' } : question)));
  const right = Math.max(0, qright - wrong.size);
  return {
    ...Object.fromEntries(Object.entries(record).map(([field, value]) => [field, value === text ? mended : value])),
    qright: right,
    qwrong: Number(qwrong ?? 0) + wrong.size,
    ...(score === qright && { score: right }),
  };
}
