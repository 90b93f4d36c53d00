import type { ContestReply } from '../../../protocol/contest/events';
import { answersKey, keepUnsent, readAnswers, uploadOf, type LocalAnswerRecord } from '../../../protocol/contest/kept';
import { outbox, SApi } from '../../kit/SApi';
import { $_RANK, $_USER, ownRow } from './records';

/** Slots that the server has confirmed. Empty after a reload, so the page then sends all answers once more. */
const confirmed = new Set<number>();

/** The record, but only while the phone's storage is full. */
let held: LocalAnswerRecord | undefined;

const read = (): LocalAnswerRecord | undefined => held ?? readAnswers(localStorage);

function write(record: LocalAnswerRecord): void {
  held = undefined;
  try {
    localStorage.setItem(answersKey, JSON.stringify(record));
  } catch (error) {
    held = record;
    console.error('[contest answers]', error);
  }
}

/** Returns the record of this round and this child. */
function own(): LocalAnswerRecord | undefined {
  const record = read();
  return record?.roundId === $_RANK.roundId && record.userId === $_USER.id ? record : undefined;
}

/**
 * Begins the record of a new round. Unsent answers of an earlier round go to the outbox, which keeps them for their own
 * pupil.
 */
export function beginRound(): void {
  if (own()) return;
  confirmed.clear();
  keepUnsent(localStorage, outbox);
  write({ roundId: $_RANK.roundId, userId: $_USER.id, answers: [] });
}

/** Stores an answer on the phone before it is sent, because the connection may break at any moment. */
export function keepAnswer(answer: ContestReply): void {
  const answers = own()?.answers.filter(({ slot }) => slot !== answer.slot) ?? [];
  write({ roundId: $_RANK.roundId, userId: $_USER.id, answers: [...answers, answer] });
}

/** Returns this child's answers in this round, sent or not. */
export const answersKept = (): readonly ContestReply[] => own()?.answers ?? [];

/** Returns this child's answers in this round that the server hasn't confirmed. */
export function answersToSend(): { roundId: number; answers: ContestReply[] } {
  const record = own();
  const answers = record && !record.sent ? record.answers : [];
  return { roundId: $_RANK.roundId, answers: answers.filter(({ slot }) => !confirmed.has(slot)) };
}

/** Notes that the server has stored these slots. */
export function noteSent(roundId: number, slots: readonly number[]): void {
  if (roundId !== $_RANK.roundId) return;
  for (const slot of slots) confirmed.add(slot);
  const record = own();
  if (record?.answers.length && record.answers.every(({ slot }) => confirmed.has(slot)))
    write({ ...record, sent: true });
}

/**
 * Marks all answers as sent if the server has counted as many as the phone has stored. The confirmed slots are checked,
 * too, because the server may have answers that the phone has lost.
 */
export function checkLocalAnswer(): void {
  if ($_RANK.viewPoint !== 'student' || $_RANK.mode === 'test') return;
  const record = own();
  const row = ownRow();
  if (!record || !row || row.right + row.wrong !== record.answers.length) return;
  const held = new Set(record.answers.map(({ slot }) => slot));
  if ([...confirmed].every((slot) => held.has(slot))) write({ ...record, sent: true });
}

/** Sends missing answers over HTTP. */
export async function checkAndSendLocalAnswer(): Promise<void> {
  const record = read();
  if (!record?.answers.length || record.sent || record.userId !== $_USER.id) return;
  try {
    await SApi.saveAnswerByHttp(uploadOf(record));
    const now = read();
    // Another round may have begun meanwhile.
    if (now?.roundId === record.roundId && now.answers.length === record.answers.length) write({ ...now, sent: true });
  } catch (error) {
    console.warn('[contest answers]', error);
  }
}
