import { pick } from '../../../engine/random';
import type { Question } from '../../../protocol/records';
import { SApi } from '../../kit/SApi';
import { exactSum } from '../../question';
import { groupOf, type QuestionRequest } from './request';
import type { RoundQuestion } from './types';

export const NO_QUESTIONS = '没有题目，请换个设置再试';

/** Most further requests for tables: in total, and in a row without a usable table. */
const MAX_REFILLS = 8;
const MAX_EMPTY = 3;

/** Returns the terms of each question. */
export const getQuesData = (group: readonly Question[]): string[][] => group.map(({ q }) => q.split(','));

function inGroups<T>(list: readonly T[], size: number): T[][] {
  const whole = Math.floor(list.length / size);
  return Array.from({ length: whole }, (_, i) => list.slice(i * size, (i + 1) * size));
}

/** Returns the number of terms per question. Counts by digits take precedence over `ncount`. */
const termsAsked = (request: QuestionRequest): number =>
  [1, 2, 3, 4, 5, 6, 7, 8].reduce((sum, digits) => sum + Number(request[`place${digits}`] ?? 0), 0) ||
  Number(request.ncount);

/** Whether no row of a table falls below 0 when it is added up question by question. */
function staysPositive(group: readonly Question[]): boolean {
  const columns = getQuesData(group);
  return columns[0]!.every((_, row) =>
    columns.every((_, last) => !exactSum(columns.slice(0, last + 1).map((terms) => terms[row] ?? '0')).startsWith('-')),
  );
}

/** Returns only the questions of tables whose rows never fall below 0. */
export const checkQuesResults = <Q extends Question>(list: readonly Q[], size = 3): Q[] =>
  inGroups(list, size).filter(staysPositive).flat();

/**
 * Loads the questions of a round, as requested by `buildRequest(params)`. A short list is filled with copies. In table
 * mode, further requests follow until there are enough whole tables, or until `isWanted` returns false because the
 * pupil has left. Throws an error whose message is shown to the pupil.
 */
export async function initQuestions(
  request: QuestionRequest,
  isWanted: () => boolean = () => true,
  ask: (request: QuestionRequest) => Promise<Question[]> = (request) => SApi.questions(request),
): Promise<RoundQuestion[]> {
  const count = Number(request.qcount);
  const size = groupOf(String(request.mode));
  const isTable = size > 1;
  const terms = termsAsked(request);
  /** Loads questions. In table mode keeps only whole groups whose questions have all their terms. */
  const getQuestions = async (asked: QuestionRequest): Promise<RoundQuestion[]> => {
    const questions = await ask(asked);
    if (!isTable) return questions;
    const isWhole = (group: Question[]) => group.every(({ q }) => q.split(',').length === terms);
    return inGroups(questions, size).filter(isWhole).flat();
  };

  let list = await getQuestions(request);
  if (isTable && request.type !== 'continue_minus') {
    list = checkQuesResults(list, size);
    const more = request.type === 'minus' ? { ...request, type: 'plus,minus' } : request;
    for (let sent = 0, empty = 0; list.length < count && sent < MAX_REFILLS && empty < MAX_EMPTY; sent++) {
      if (!isWanted()) break;
      const kept = checkQuesResults(await getQuestions(more), size);
      empty = kept.length ? 0 : empty + 1;
      list.push(...kept);
    }
    list = list.slice(0, count).map((question, i) => ({ ...question, id: String(i + 1) }));
  } else {
    while (list.length && list.length < count)
      list.push(...pick(inGroups(list, size)).map((question) => ({ ...question })));
  }
  if (!list.length) throw new Error(NO_QUESTIONS);
  return list;
}
