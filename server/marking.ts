import { isAskable } from '../protocol/askable';
import { comparedAs, isQuestionKind, isTable, spansOf } from '../protocol/kinds';
import { isNumber, isRight } from '../protocol/marking';
import type { Question, QuestionTemplate, Reply } from '../protocol/records';
import { factsOf, type RoundRecord } from '../protocol/rounds';
import { isTableRight } from '../protocol/sums';
import { flag } from './operation';

/**
 * Marks an answer. The phone's own mark counts in games, which have their own rules, and in slots that ask nothing.
 * `isOurs` says that the question comes from the server: if no page can ask it, it doesn't count as wrong.
 */
function markOf(
  question: Question | null,
  template: QuestionTemplate | null | undefined,
  { u, r }: Reply,
  isOurs: boolean,
) {
  const group = template?.group;
  if (group ? !isQuestionKind(group) : !question?.a) return flag(r === 'T');
  if (template && !isAskable(question, group)) return flag(isOurs);
  return flag(isRight(String(question!.a), u, comparedAs(group)));
}

/** Yields the replies of a paper as the server marks them. A phone could claim that all its answers are right. */
export function* marked(
  questions: readonly (Question | null)[],
  templates: readonly (QuestionTemplate | null)[],
  replies: readonly Reply[],
  isOurs: boolean,
): Generator<Reply> {
  const groups = questions.map((question, i) => {
    const group = templates[i]?.group ?? '';
    return isAskable(question, group) ? group : '';
  });
  const spans = spansOf(groups);
  const tables = new Map<string, boolean>();
  for (const [i, reply] of replies.entries()) {
    if (!isTable(groups[i])) {
      yield { ...reply, r: markOf(questions[i]!, templates[i], reply, isOurs) };
      continue;
    }
    // The columns of a table are right or wrong together.
    const first = spans.findLastIndex((span, slot) => slot <= i && span > 0);
    // The reply is the same for all three columns.
    const key = `${first} ${reply.u}`;
    if (!tables.has(key)) {
      const columns = questions.slice(first, first + spans[first]!).map((question) => String(question?.q).split(','));
      tables.set(key, isTableRight(columns, reply.u));
    }
    yield { ...reply, r: flag(tables.get(key)) };
  }
}

/** Corrects a round's record if wrong numbers are marked as right in it. */
export function markRound(record: Partial<RoundRecord>, questions: readonly (Question | null)[]): Partial<RoundRecord> {
  const { qright, qwrong, score } = record;
  if (typeof qright !== 'number') return record;
  const isWrong = (question: Question | null, i: number) => {
    if (question?.r !== 'T' || !isNumber(String(question.a))) return false;
    const u = String(question.u);
    if (!u.startsWith('{')) return !isRight(String(question.a), u);
    // Three questions are answered as one table, whose sums are stored with the first.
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
