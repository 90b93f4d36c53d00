import type { Question } from '../../../protocol/records';
import { sortOf } from '../../../protocol/sorts';
import type { PaperQuestion } from './controller';

export const textOf = (value: unknown): string => (value === undefined || value === null ? '' : String(value));

/**
 * Papers are made elsewhere, by people too: from here on a question is text, whatever it came as. `paperType`: where all
 * questions are powers or roots, the paper alone may say so.
 */
export function taken(from: Question | null, paperType?: unknown): PaperQuestion {
  const { id, t, q, a, qa, ...rest } = from ?? {};
  const terms = Array.isArray(qa) && qa.length ? qa.map(textOf) : textOf(q).split(',');
  const isRaised = (sort: string) => terms.length === 1 && sortOf(sort)?.family === 'sqrt';
  const own = textOf(t);
  const sort = textOf(paperType);
  const more = Object.entries(rest).map(([field, value]) => [field, Array.isArray(value) ? value : textOf(value)]);
  return {
    ...Object.fromEntries(more),
    id: textOf(id),
    t: !isRaised(own) && isRaised(sort) ? sort : own,
    q: textOf(q) || terms.join(),
    a: textOf(a),
    qa: terms,
  };
}
