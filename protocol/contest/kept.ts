import { operations } from '../operations';
import type { Outbox, ResultRecord } from '../outbox';
import { remember } from '../storage';
import type { ContestReply } from './events';

/** Key in local storage for the child's answers. */
export const answersKey = 'CONTEST_SAVE_ANSWER';
const readKey = (userId: number | string, roomId: number | string) => `contestRead:${userId}:${roomId}`;

/** Stores that a child has read a round's result, so that it isn't shown again after a restart. */
export function noteRead(userId: number | string, roomId: number | string, roundId: number): void {
  remember(readKey(userId, roomId), String(roundId));
}

/** Returns the last round whose result this child has read in this room. */
export function lastRead(userId: number | string, roomId: number | string): number | '' {
  return Number(localStorage.getItem(readKey(userId, roomId))) || '';
}

/** A child's answers in one round. They stay on the phone until the server has them. */
export interface LocalAnswerRecord {
  roundId: number;
  userId: number;
  answers: ContestReply[];
  /** Whether the server has all of them. */
  sent?: boolean;
}

export function readAnswers(storage: Pick<Storage, 'getItem'>): LocalAnswerRecord | undefined {
  try {
    const record = JSON.parse(storage.getItem(answersKey) ?? '') as LocalAnswerRecord | null;
    return Array.isArray(record?.answers) ? record : undefined;
  } catch {
    return undefined;
  }
}

export const uploadOf = ({ roundId, userId, answers }: LocalAnswerRecord) => ({
  pkRoundId: roundId,
  userId,
  result: JSON.stringify(answers),
});

/** Passes answers that the contest page couldn't send to the outbox, which stores them for their pupil. */
export function keepUnsent(storage: Pick<Storage, 'getItem'>, outbox: Pick<Outbox<never>, 'keep'>): void {
  const record = readAnswers(storage);
  const last = record?.answers.at(-1);
  if (record && last && !record.sent)
    outbox.keep(operations.saveAnswerByHttp.path, { ...uploadOf(record), timestamp: last.at }, record.userId);
}

/** Marks the phone's answers as sent once the outbox is done with them, so that the next start doesn't send them again. */
export function noteDone(path: string, { pkRoundId, userId, result }: ResultRecord): void {
  const record = readAnswers(localStorage);
  if (path !== operations.saveAnswerByHttp.path || !record) return;
  const upload = uploadOf(record);
  // There may be newer answers, which haven't been sent yet.
  if (upload.pkRoundId === pkRoundId && upload.userId === userId && upload.result === result)
    remember(answersKey, JSON.stringify({ ...record, sent: true }));
}
