import type { ContestReply } from '../../../protocol/contest/events';
import { answersKey, keepUnsent, readAnswers, uploadOf, type LocalAnswerRecord } from '../../../protocol/contest/kept';
import { outbox, SApi } from '../../kit/SApi';
import { $_RANK, $_USER, ownRow } from './records';

/** Slots that the server has confirmed; a reloaded page sends everything once more. */
const confirmed = new Set<number>();

/** Only when the phone's storage is full. */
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

/** The record of this round and this child. */
function own(): LocalAnswerRecord | undefined {
  const record = read();
  return record?.roundId === $_RANK.roundId && record.userId === $_USER.id ? record : undefined;
}

/** A new round: what an earlier one still has to send goes to the outbox, which keeps it for its own pupil. */
export function beginRound(): void {
  if (own()) return;
  confirmed.clear();
  keepUnsent(localStorage, outbox);
  write({ roundId: $_RANK.roundId, userId: $_USER.id, answers: [] });
}

/** Before it is sent: the line may be cut at any moment. */
export function keepAnswer(answer: ContestReply): void {
  const answers = own()?.answers.filter(({ slot }) => slot !== answer.slot) ?? [];
  write({ roundId: $_RANK.roundId, userId: $_USER.id, answers: [...answers, answer] });
}

/** Own answers of this round that the phone holds, sent or not. */
export const answersKept = (): readonly ContestReply[] => own()?.answers ?? [];

/** Own answers of this round that the server hasn't confirmed. */
export function answersToSend(): { roundId: number; answers: ContestReply[] } {
  const record = own();
  const answers = record && !record.sent ? record.answers : [];
  return { roundId: $_RANK.roundId, answers: answers.filter(({ slot }) => !confirmed.has(slot)) };
}

/** The server has these slots on its disk. */
export function noteSent(roundId: number, slots: readonly number[]): void {
  if (roundId !== $_RANK.roundId) return;
  for (const slot of slots) confirmed.add(slot);
  const record = own();
  if (record?.answers.length && record.answers.every(({ slot }) => confirmed.has(slot)))
    write({ ...record, sent: true });
}

/**
 * At the end of a round that counts: nothing is missing when the server has counted as many answers, unless it has some
 * that the phone has lost. Those would hide as many that only the phone holds.
 */
export function checkLocalAnswer(): void {
  if ($_RANK.viewPoint !== 'student' || $_RANK.mode === 'test') return;
  const record = own();
  const row = ownRow();
  if (!record || !row || row.right + row.wrong !== record.answers.length) return;
  const held = new Set(record.answers.map(({ slot }) => slot));
  if ([...confirmed].every((slot) => held.has(slot))) write({ ...record, sent: true });
}

/** Sends what is missing over HTTP. */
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
