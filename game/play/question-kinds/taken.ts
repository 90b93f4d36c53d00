import type { Question } from '../../../protocol/records';
import type { PaperQuestion } from './controller';

export const textOf = (value: unknown): string => (value === undefined || value === null ? '' : String(value));

const POWER = /^(pow|sqrt)[23]$/;

/**
 * Papers are made elsewhere, by people too: from here on a question is text, whatever it came as. `paperType`: where all
 * questions are powers or roots, the paper alone may say so.
 */
export function taken(from: Question | null, paperType?: unknown): PaperQuestion {
  const { id, t, q, a, qa, ...rest } = from ?? {};
  const terms = Array.isArray(qa) && qa.length ? qa.map(textOf) : textOf(q).split(',');
  const more = Object.entries(rest).map(([field, value]) => [field, Array.isArray(value) ? value : textOf(value)]);
  return {
    ...Object.fromEntries(more),
    id: textOf(id),
    t: terms.length === 1 && POWER.test(textOf(paperType)) ? textOf(paperType) : textOf(t),
    q: textOf(q) || terms.join(),
    a: textOf(a),
    qa: terms,
  };
}
