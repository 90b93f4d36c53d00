import { kindsOf, listOf } from '../../protocol/homework';
import type { HomeworkPart, UserHomework } from '../../protocol/records';
import { today } from './dates';

export { kindsOf, slotsOf } from '../../protocol/homework';

export const partsOf = (homework: UserHomework | null | undefined) => listOf<HomeworkPart>(homework?.hwJsons);

/** What is due next; whoever has missed some goes on with the last of these, not with one of months ago. */
export function nextOf(homeworks: readonly UserHomework[]): UserHomework | undefined {
  const open = homeworks.filter(({ finishStatus }) => !finishStatus);
  const byDeadline = open.sort((a, b) => a.deadline.localeCompare(b.deadline));
  return byDeadline.find(({ deadline }) => deadline.slice(0, 10) >= today()) ?? byDeadline.at(-1);
}

/** A part's make-up: the first entry tells the kind of table and whether the part adapts to the pupil. */
export const makeUpOf = (part: HomeworkPart) =>
  listOf<{ type?: string; isAIEnabled?: 'T' | 'F'; [field: string]: unknown }>(part.qparams)[0];

const signs: Record<string, string> = { plus: '+', minus: '−', multiply: '×', divide: '÷', jiajian: '±' };
/** What a part practises, when that is one kind of calculation. */
export const signOf = (makeUp: { type?: string } | undefined) => signs[makeUp?.type ?? ''];

export const countOf = (part: HomeworkPart) => part.qcounts.reduce((sum, count) => sum + (Number(count) || 0), 0);

/** The teacher may forbid doing a part again. */
export const mayRepeat = (part: HomeworkPart | undefined) => !part || kindsOf(part)[0]?.isRedo !== 'F';

/** Percent of right answers from which a homework can be checked in: 70, and 50 for parts that adapt. */
export function initShareRate(parts: readonly HomeworkPart[]): number {
  const counts = { ai: 0, plain: 0 };
  for (const part of parts) counts[makeUpOf(part)?.isAIEnabled === 'T' ? 'ai' : 'plain'] += countOf(part);
  if (!counts.ai) return 70;
  return Math.round((50 * counts.ai + 70 * counts.plain) / (counts.ai + counts.plain));
}
