import type { LocationQuery } from 'vue-router';
import type { Begun } from '../../protocol/messages';
import type { HomeworkPartResult } from '../../protocol/records';
import { begunPrefix, dropBegunPaper } from '../../protocol/storage';
import type { Paper } from './paper';

/** A paper in the middle, as the phone keeps it: an app may be closed at any moment. */
export interface BegunPaper extends Begun {
  paper: Paper;
  /** Where it is played. */
  address?: string;
  /** When it was kept, by the date. */
  time: number;
  /** Where mistakes are done again: the result that they come from. */
  resultId: string;
}

/** What tells one paper from another: not how often it was done, nor where the pupil came from. */
const names = ['hwId', 'hwContentId', 'catalogId', 'table', 'testId', 'aitestmode', 'aitestrule', 'mode'];

/** Each of a pupil's papers has a place of its own until it is finished or given up. */
export const begunKey = (userId: number, path: string, query: LocationQuery) =>
  begunPrefix + [userId, path, ...names.map((name) => query[name] ?? '')].join(':');

const read = (key: string) => {
  try {
    return JSON.parse(localStorage.getItem(key) ?? 'null') as BegunPaper | null;
  } catch {
    return null;
  }
};

export function keepBegun(key: string, begun: Omit<BegunPaper, 'time'>) {
  const text = JSON.stringify({ ...begun, time: Date.now() } satisfies BegunPaper);
  for (;;) {
    try {
      return localStorage.setItem(key, text);
    } catch (error) {
      if (!dropBegunPaper(key)) return console.warn('[begun]', error);
    }
  }
}

/** A redo counts for its own result: another phone may have brought a newer one since. */
export function findBegun(key: string, resultId: string): BegunPaper | undefined {
  const begun = read(key);
  const isOther = begun?.resultId && resultId && begun.resultId !== resultId;
  return begun && !isOther ? begun : undefined;
}

/**
 * The number under which a result's mistakes are done again. Those that were begun before the server had the result stay
 * under its time.
 */
export const redoOf = (key: string, { id, timestamp }: HomeworkPartResult) =>
  findBegun(key, timestamp)?.resultId || String(id);

/** What the button of a paper says: one that was begun goes on where it was. */
export const startWords = (userId: number | undefined, path: string, query: LocationQuery, start = '开始') =>
  findBegun(begunKey(userId ?? 0, path, query), '') ? '继续' : start;

export const forgetBegun = (key: string) => localStorage.removeItem(key);

/** What a pupil has begun, the newest first: the button that led there may be gone. */
export const begunPapers = (userId: number): BegunPaper[] =>
  Object.keys(localStorage)
    .filter((key) => key.startsWith(`${begunPrefix}${userId}:`))
    .flatMap((key) => read(key) ?? [])
    .sort((a, b) => b.time - a.time);
