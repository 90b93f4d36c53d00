import type { Question } from '../../../protocol/records';
import type { PaperQuestion } from './controller';

export const textOf = (value: unknown): string => (value === undefined || value === null ? '' : String(value));

/** Papers are made elsewhere, by people too: from here on a question is text, whatever it came as. */
export function taken(from: Question | null): PaperQuestion {
  const { id, t, q, a, qa, ...rest } = from ?? {};
  const terms = Array.isArray(qa) && qa.length ? qa.map(textOf) : textOf(q).split(',');
  const more = Object.entries(rest).map(([field, value]) => [field, Array.isArray(value) ? value : textOf(value)]);
  return {
    ...Object.fromEntries(more),
    id: textOf(id),
    t: textOf(t),
    q: textOf(q) || terms.join(),
    a: textOf(a),
    qa: terms,
  };
}
