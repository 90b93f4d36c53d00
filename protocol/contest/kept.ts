import { operations } from '../operations';
import type { Outbox } from '../outbox';
import type { ContestReply } from './events';

/** Where a phone keeps its child's answers, in local storage. */
export const answersKey = 'CONTEST_SAVE_ANSWER';
/** Where a window keeps which round's result was read, in session storage. */
export const seenKey = (roomId: number | string) => `contestSeen${roomId}`;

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
