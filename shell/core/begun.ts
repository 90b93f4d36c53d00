import type { LocationQuery } from 'vue-router';
import type { Begun } from '../../protocol/messages';
import type { HomeworkPartResult } from '../../protocol/records';
import { begunPrefix, dropBegunPaper } from '../../protocol/storage';
import type { Paper } from './paper';

/** An unfinished paper, stored on the phone because the app may be closed at any moment. */
export interface BegunPaper extends Begun {
  paper: Paper;
  /** Address of the screen that plays the paper. */
  address?: string;
  /** When it was stored, in milliseconds since 1970. */
  time: number;
  /** When mistakes are redone: the id of the result that they come from. */
  resultId: string;
}

/** The query parameters that identify a paper. Others only say how it was opened. */
const names = ['hwId', 'hwContentId', 'catalogId', 'table', 'testId', 'aitestmode', 'aitestrule', 'mode'];

/** Storage key of a paper. Each pupil's papers are stored separately until they are finished or given up. */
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

/**
 * Returns the unfinished paper, unless it redoes the mistakes of another result. Another phone may have added a newer
 * result.
 */
export function findBegun(key: string, resultId: string): BegunPaper | undefined {
  const begun = read(key);
  const isOther = begun?.resultId && resultId && begun.resultId !== resultId;
  return begun && !isOther ? begun : undefined;
}

/**
 * Returns the id under which a result's mistakes are redone. A redo that began before the server had the result is
 * stored under the result's timestamp.
 */
export const redoOf = (key: string, { id, timestamp }: HomeworkPartResult) =>
  findBegun(key, timestamp)?.resultId || String(id);

/** Returns the text of a paper's start button: "继续" if the paper was begun. */
export const startWords = (userId: number | undefined, path: string, query: LocationQuery, start = '开始') =>
  findBegun(begunKey(userId ?? 0, path, query), '') ? '继续' : start;

export const forgetBegun = (key: string) => localStorage.removeItem(key);

/**
 * Returns a pupil's unfinished papers, newest first. They are needed because the button that led to one may be gone.
 */
export const begunPapers = (userId: number): BegunPaper[] =>
  Object.keys(localStorage)
    .filter((key) => key.startsWith(`${begunPrefix}${userId}:`))
    .flatMap((key) => read(key) ?? [])
    .sort((a, b) => b.time - a.time);
