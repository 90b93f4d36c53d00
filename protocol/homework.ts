import type { HomeworkPart, QuestionTemplate } from './records';

/** Parses a list from JSON text. Returns an empty list if the text contains none. */
export function listOf<Entry>(text: string | undefined): Entry[] {
  try {
    const value: unknown = JSON.parse(text || '[]');
    return Array.isArray(value) ? (value as Entry[]) : [];
  } catch {
    return [];
  }
}

export const kindsOf = (part: HomeworkPart) => listOf<QuestionTemplate>(part.templates);

/** Returns one template for each question. */
export const slotsOf = (part: HomeworkPart): QuestionTemplate[] =>
  kindsOf(part).flatMap((template, i) => Array.from({ length: Number(part.qcounts[i]) || 0 }, () => template));

/** Returns the number of questions in a part. */
export const countOf = (part: HomeworkPart) => part.qcounts.reduce((sum, count) => sum + (Number(count) || 0), 0);
