import { countOf, kindsOf, listOf } from '../../protocol/homework';
import {
  PASS_RATE,
  type HomeworkPart,
  type HomeworkPartResult,
  type LevelTestRecord,
  type PaperKind,
  type Reply,
  type UserHomework,
} from '../../protocol/records';
import { rateOf } from '../../protocol/stars';
import { Api, succeeded } from './api';
import { today } from './dates';
import { papersSince, waitingPapers } from './stores/paper';
import type { Undone } from './stores/user';

export { countOf, kindsOf, slotsOf } from '../../protocol/homework';

export const partsOf = (homework: UserHomework | null | undefined) => listOf<HomeworkPart>(homework?.hwJsons);

export async function countHomework(): Promise<Undone> {
  // The server's count doesn't include results that are still stored on the phone.
  const asked = Date.now();
  if (waitingPapers().some(({ kind }) => kind === 'homework'))
    return undoneOf(withWaiting(await loadHomeworks(), asked));
  const { open, due } = (await succeeded(Api.getUserHw({ isArchive: 0, pageSize: 1 }))).payload;
  return { open, due };
}

/** Loads at least all unfinished homework, because the next one due may be an old one. */
export async function loadHomeworks(): Promise<UserHomework[]> {
  const pageSize = 100;
  const homeworks: UserHomework[] = [];
  for (let pageNum = 1; ; pageNum++) {
    const { records, open } = (await succeeded(Api.getUserHw({ isArchive: 0, pageNum, pageSize }))).payload;
    homeworks.push(...records);
    if (pageNum * pageSize >= open) return homeworks;
  }
}

/** Returns one result for each finished part. Includes results that the server didn't have when it was `asked`. */
export function partResults<Sent extends UserHomework['results'][number]>(
  hwId: number,
  sent: readonly Sent[],
  asked: number,
): (Sent | HomeworkPartResult)[] {
  const newer = papersSince(asked)
    .filter(({ kind, refId }) => kind === 'homework' && Number(refId) === hwId)
    .map(({ timestamp, partId, resultJson, questionsJson, usetime }): HomeworkPartResult => {
      const replies = JSON.parse(resultJson) as Reply[];
      const qright = replies.filter(({ r }) => r === 'T').length;
      const counts = { qright, qwrong: replies.length - qright, usetime, createdate: today(new Date(timestamp)) };
      const names = { id: timestamp, timestamp: String(timestamp), hwContentId: Number(partId) };
      return { ...names, resultJson, questionsJson, ...counts };
    });
  return [...new Map([...sent, ...newer].map((result) => [result.hwContentId, result])).values()];
}

/**
 * Returns the percentage of right answers for the check-in. It uses the first attempt at each question, so mistakes
 * corrected in a redo still count as wrong.
 */
export function firstRate(results: readonly Pick<HomeworkPartResult, 'resultJson'>[]): number {
  const replies = results.flatMap(({ resultJson }) => JSON.parse(resultJson) as Reply[]);
  const right = replies.filter((reply) => (reply.h?.[0] ?? reply).r === 'T').length;
  return (100 * right) / Math.max(1, replies.length);
}

/** Returns the homework as it will be once the server has all results. */
export const withWaiting = (homeworks: readonly UserHomework[], asked: number): UserHomework[] =>
  homeworks.map((homework) => {
    const results = partResults(homework.hwId, homework.results, asked);
    const qright = results.reduce((sum, result) => sum + result.qright, 0);
    const isDone = results.length === partsOf(homework).length;
    return { ...homework, qright, doneCount: results.length, finishStatus: isDone ? 1 : 0 };
  });

/**
 * Returns the best result of a test, including papers that the server didn't have when it was `asked`. Redone mistakes
 * don't change it.
 */
export function standingOf(kind: PaperKind, id: number, sent: Partial<Standing> | undefined, asked: number): Standing {
  const standing = { rate: 0, times: 0, passTime: '', ...sent };
  for (const paper of papersSince(asked)) {
    if (paper.kind !== kind || Number(paper.refId) !== id || paper.mode === 'redo') continue;
    const replies = JSON.parse(paper.resultJson) as Reply[];
    const rate = rateOf(replies.filter(({ r }) => r === 'T').length, replies.length);
    standing.rate = Math.max(standing.rate, rate);
    standing.times++;
    if (rate >= PASS_RATE) standing.passTime ||= today(new Date(paper.timestamp));
  }
  return standing;
}
type Standing = Omit<LevelTestRecord, 'level'>;

export function undoneOf(homeworks: readonly UserHomework[]): Undone {
  const open = homeworks.filter(({ finishStatus }) => !finishStatus);
  return { open: open.length, due: open.filter(({ deadline }) => deadline.slice(0, 10) <= today()).length };
}

/** Returns the homework that is due next. If all are overdue, it is the latest of them, not one from months ago. */
export function nextOf(homeworks: readonly UserHomework[]): UserHomework | undefined {
  const open = homeworks.filter(({ finishStatus }) => !finishStatus);
  const byDeadline = open.sort((a, b) => a.deadline.localeCompare(b.deadline));
  return byDeadline.find(({ deadline }) => deadline.slice(0, 10) >= today()) ?? byDeadline.at(-1);
}

/** Returns a part's settings. The first entry has the kind of table and whether the part adapts to the pupil. */
export const makeUpOf = (part: HomeworkPart) =>
  listOf<{ type?: string; isAIEnabled?: 'T' | 'F'; [field: string]: unknown }>(part.qparams)[0];

const signs: Record<string, string> = { plus: '+', minus: '−', multiply: '×', divide: '÷', jiajian: '±' };
/** The sign of a part that practises only one kind of calculation. */
export const signOf = (makeUp: { type?: string } | undefined) => signs[makeUp?.type ?? ''];

/** Whether the teacher allows doing a part again. */
export const mayRepeat = (part: HomeworkPart | undefined) => !part || kindsOf(part)[0]?.isRedo !== 'F';

/**
 * Returns the percentage of right answers that a check-in requires: 70, or 50 for parts that adapt to the pupil. Mixed
 * homework gets the weighted average.
 */
export function initShareRate(parts: readonly HomeworkPart[]): number {
  const counts = { ai: 0, plain: 0 };
  for (const part of parts) counts[makeUpOf(part)?.isAIEnabled === 'T' ? 'ai' : 'plain'] += countOf(part);
  if (!counts.ai) return 70;
  return Math.round((50 * counts.ai + 70 * counts.plain) / (counts.ai + counts.plain));
}
