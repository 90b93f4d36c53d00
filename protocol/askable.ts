import { isQuestionKind, type QuestionKind } from './kinds';
import { choicesOf, isNumber, normalizeAnswer, unsigned } from './marking';
import type { Question } from './records';
import { isSum } from './sums';

/** Returns the numbers in a list of choices, however the list is written. */
export const numbersOf = (list = ''): string[] => list.match(/\d+(\.\d+)?/g) ?? [];

const count = (list: string | undefined) => (list ? list.split(',').length : 0);

/** Conditions of single kinds. All others only need a question and an answer. */
const conditions: Partial<Record<QuestionKind, (question: Question) => boolean>> = {
  table: ({ q }) => isSum(q.split(',')),
  tabulation: ({ row, col, a }) => count(row) * count(col) === count(a),
  digitChoiceBead({ a, o }) {
    const right = unsigned(a);
    return isNumber(right) && new Set(numbersOf(o).map(normalizeAnswer)).has(normalizeAnswer(right));
  },
  formulaOpt({ a, o }) {
    const choices = new Set(choicesOf(o));
    const right = choicesOf(a);
    return right.length > 0 && right.every((one) => choices.has(one));
  },
};

const textOf = (value: unknown): string => (value === undefined || value === null ? '' : String(value));

/**
 * Whether a question has everything that its kind needs to ask and to mark it. The question player skips all others, and
 * the server doesn't count them as wrong.
 */
export function isAskable(from: Question | null, group = ''): boolean {
  if (!from || !isQuestionKind(group)) return false;
  // Papers also come from other programs, which may write numbers instead of text.
  const { q, qa, a, o, row, col } = from;
  const [asked, answer, choices, rows, cols] = [textOf(q) || qa, a, o, row, col].map(textOf) as [
    string,
    string,
    ...string[],
  ];
  const question = { ...from, q: asked, a: answer, o: choices, row: rows, col: cols };
  const hasQuestion = group === 'tabulation' ? rows && cols : asked;
  return !!hasQuestion && !!answer && (conditions[group]?.(question) ?? true);
}
