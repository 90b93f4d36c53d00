import type { Question } from '../../../protocol/records';
import { sortOf } from '../../../protocol/sorts';
import type { PaperQuestion } from './controller';

export const textOf = (value: unknown): string => (value === undefined || value === null ? '' : String(value));

/**
 * Converts all fields of a question to text, because papers also come from other programs and from people.
 *
 * `paperType` is the question type of the whole paper. If all questions are powers or roots, they may lack a type of
 * their own.
 */
export function normalize(from: Question | null, paperType?: unknown): PaperQuestion {
  const { id, t, q, a, qa, ...rest } = from ?? {};
  const terms = Array.isArray(qa) && qa.length ? qa.map(textOf) : textOf(q).split(',');
  const sort = textOf(paperType);
  const isRaised = terms.length === 1 && sortOf(sort)?.family === 'sqrt';
  const more = Object.entries(rest).map(([field, value]) => [field, Array.isArray(value) ? value : textOf(value)]);
  return {
    ...Object.fromEntries(more),
    id: textOf(id),
    t: textOf(t) || (isRaised ? sort : ''),
    q: textOf(q) || terms.join(),
    a: textOf(a),
    qa: terms,
  };
}
