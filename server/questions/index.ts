import type { Question, QuestionTemplate } from '../../protocol/records';

/** Gives a number from 0 up to 1, as `Math.random` does. */
export type Random = () => number;

export interface QuestionReply {
  err: number;
  msg: string;
  questions?: Question[];
}

export interface OptionReply {
  err: number;
  msg: string;
  options?: string[];
}

/** Answers `/tvabacus/level_questions`. */
export function levelQuestions(_request: Record<string, string>, _random: Random = Math.random): QuestionReply {
  throw new Error('not written yet');
}

/** Answers `/tvabacus/gen_options`. */
export function genOptions(_request: Record<string, string>, _random: Random = Math.random): OptionReply {
  throw new Error('not written yet');
}

/**
 * One question per template, in order. `qparams`, a question request, says what to ask
 * in the slots whose template leaves it open.
 */
export function paper(
  _templates: readonly QuestionTemplate[],
  _random: Random = Math.random,
  _qparams: Record<string, string> = {},
): Question[] {
  throw new Error('not written yet');
}
