import { clock } from '../../../engine/clock';
import type { ContestAnswer } from '../../../protocol/contest/events';
import { operations } from '../../../protocol/operations';
import { outbox, SApi } from '../../kit/SApi';
import { $_RANK, $_USER, ownRow } from './records';

const KEY = 'CONTEST_SAVE_ANSWER';

/** A child's answers of one round, kept on the phone until the server has them. */
interface LocalAnswerRecord {
  roundId: number;
  userId: number;
  answers: ContestAnswer[];
  /** The server holds all of them. */
  sent?: boolean;
}

/** Slots that the server has confirmed; a reloaded page sends everything once more. */
const confirmed = new Set<number>();

function read(): LocalAnswerRecord | undefined {
  try {
    const record = JSON.parse(localStorage.getItem(KEY) ?? '') as LocalAnswerRecord | null;
    return Array.isArray(record?.answers) ? record! : undefined;
  } catch {
    return undefined;
  }
}

function write(record: LocalAnswerRecord): void {
  try {
    localStorage.setItem(KEY, JSON.stringify(record));
  } catch (error) {
    console.error('[contest answers]', error);
  }
}

/** The record of this round and this child. */
function own(): LocalAnswerRecord | undefined {
  const record = read();
  return record?.roundId === $_RANK.roundId && record.userId === $_USER.id ? record : undefined;
}

const upload = ({ roundId, userId, answers }: LocalAnswerRecord) => ({
  pkRoundId: roundId,
  userId,
  result: JSON.stringify(answers),
});

/** A new round: what an earlier one still has to send goes to the outbox, which keeps it for its own pupil. */
export function beginRound(): void {
  if (own()) return;
  const record = read();
  confirmed.clear();
  if (record?.answers.length && !record.sent)
    outbox.keep(operations.saveAnswerByHttp.path, { ...upload(record), timestamp: clock.wall() }, record.userId);
  write({ roundId: $_RANK.roundId, userId: $_USER.id, answers: [] });
}

/** Before it is sent: the line may be cut at any moment. */
export function keepAnswer(answer: ContestAnswer): void {
  const answers = own()?.answers.filter(({ slot }) => slot !== answer.slot) ?? [];
  write({ roundId: $_RANK.roundId, userId: $_USER.id, answers: [...answers, answer] });
}

/** Own answers of this round that the phone holds, sent or not. */
export const answersKept = (): readonly ContestAnswer[] => own()?.answers ?? [];

/** Own answers of this round that the server hasn't confirmed. */
export function answersToSend(): { roundId: number; answers: ContestAnswer[] } {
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

/** At the end of a round that counts: nothing is missing when the server has counted as many answers. */
export function checkLocalAnswer(): void {
  if ($_RANK.viewPoint !== 'student' || $_RANK.mode === 'test') return;
  const record = own();
  const row = ownRow();
  if (record && row && row.right + row.wrong === record.answers.length) write({ ...record, sent: true });
}

/** Sends what is missing over HTTP. */
export async function checkAndSendLocalAnswer(): Promise<void> {
  const record = read();
  if (!record?.answers.length || record.sent || record.userId !== $_USER.id) return;
  try {
    const { err } = await SApi.saveAnswerByHttp(upload(record));
    const now = read();
    // Another round may have begun meanwhile.
    if (err === 0 && now?.roundId === record.roundId && now.answers.length === record.answers.length)
      write({ ...now, sent: true });
  } catch (error) {
    console.warn('[contest answers]', error);
  }
}
