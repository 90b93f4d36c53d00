import { operations } from '../operations';
import type { Outbox, ResultRecord } from '../outbox';
import { recordIn, remember } from '../storage';
import type { ContestReply } from './events';

/** Where a phone keeps its child's answers, in local storage. */
export const answersKey = 'CONTEST_SAVE_ANSWER';
/** Milliseconds for which a reopened page still shows the last result, because the class may be discussing it. */
export const RESULT_KEPT = 600_000;

const readKey = (userId: number | string, roomId: number | string) => `contestRead:${userId}:${roomId}`;

/** Notes that a child has read a round's result, also for the next time that the app is opened. */
export function noteRead(userId: number | string, roomId: number | string, roundId: number): void {
  remember(readKey(userId, roomId), JSON.stringify({ roundId, time: Date.now() }));
}

/** Returns the round whose result this child has just read in this room. */
export function lastRead(userId: number | string, roomId: number | string): number | '' {
  const { roundId, time } = recordIn(localStorage.getItem(readKey(userId, roomId)));
  // Later the id may belong to another round, because a school can begin with new data.
  return Date.now() - Number(time) < RESULT_KEPT ? Number(roundId) : '';
}

/** A child's answers of one round, kept on the phone until the server has them. */
export interface LocalAnswerRecord {
  roundId: number;
  userId: number;
  answers: ContestReply[];
  /** The server holds all of them. */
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

/** What the contest page couldn't send goes to the outbox, which keeps it for its own pupil. */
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
  // More may have been answered since.
  if (upload.pkRoundId === pkRoundId && upload.userId === userId && upload.result === result)
    remember(answersKey, JSON.stringify({ ...record, sent: true }));
}
