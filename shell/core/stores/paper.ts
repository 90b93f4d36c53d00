import { defineStore } from 'pinia';
import { errFailed, errOk, operations, type RequestOf } from '../../../protocol/operations';
import type { PaperSummary } from '../../../protocol/records';
import { delivered, outbox } from '../outbox';
import type { FinishedPaper } from '../paper';
import { useUser } from './user';

/** How a finished paper's way to the server goes. */
export interface PaperResult extends FinishedPaper {
  /** When it ended. */
  timestamp: number;
  /** Whose it is. */
  userId: number;
  state: 'saving' | 'saved' | 'waiting';
  saveTime: number;
  /** What the server made of it, once it is there. */
  summary?: PaperSummary;
}

const SAVE_TIME_MAX = 3;
/** Milliseconds between the first attempts, and between the later ones while the result waits. */
const pause = { short: 1000, long: 5000 };
/** A network that doesn't answer must not hold the pupil any longer: the result is safe. */
const PATIENCE = 8000;
const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

const { path } = operations.savePaper;

function recordOf({ paper, replies, usetime, timestamp }: PaperResult) {
  const { kind, refId, partId, name, templates, questions, earlier, other } = paper;
  return {
    kind,
    refId,
    partId: partId ?? 0,
    name,
    templatesJson: JSON.stringify(templates),
    questionsJson: JSON.stringify(questions),
    resultJson: JSON.stringify(replies),
    otherJson: other && JSON.stringify(other),
    usetime: Math.round(usetime),
    mode: earlier ? 'redo' : '',
    timestamp,
  } satisfies RequestOf<'savePaper'>;
}

type PaperRecord = ReturnType<typeof recordOf>;

/** Papers that the server doesn't have yet, oldest first. */
export const waitingPapers = () => outbox.waiting(path) as unknown as PaperRecord[];

/** The pupil's papers since the app's start. */
export const finishedPapers = () =>
  usePaper().finished.flatMap(({ result, record }) => (result.userId === useUser().userId ? [record] : []));

/** The pupil's papers that the server didn't have yet when it was asked, oldest first. */
export function papersSince(asked: number) {
  const finished = finishedPapers();
  const earlier = waitingPapers().filter((one) => !finished.some(({ timestamp }) => timestamp === one.timestamp));
  return [...earlier, ...finished.filter(({ timestamp }) => (delivered.get(timestamp) ?? Infinity) >= asked)];
}

/** The paper that was finished last. It is on the phone before it is sent, so it can't get lost. */
export const usePaper = defineStore('paper', {
  state: () => ({
    result: null as PaperResult | null,
    /** All since the app's start. */
    finished: [] as { result: PaperResult; record: PaperRecord }[],
  }),
  getters: {
    saving: ({ result }) => result?.state === 'saving',
  },
  actions: {
    finish(paper: FinishedPaper, userId: number) {
      this.result = { ...paper, userId, timestamp: Date.now(), state: 'saving', saveTime: 0 };
      const { result } = this;
      const record = recordOf(result);
      outbox.keep(path, record, userId);
      this.finished.push({ result, record });
      setTimeout(() => result.state === 'saving' && (result.state = 'waiting'), PATIENCE);
      void this.save();
    },

    /** Who comes back to an earlier result sees that one again. */
    recall(timestamp: number) {
      this.result = this.finished.find(({ result }) => result.timestamp === timestamp)?.result ?? this.result;
    },

    /** Three attempts while the pupil waits; after that it goes on quietly as long as the same pupil is here. */
    async save() {
      const { result } = this;
      if (!result) return;
      for (;;) {
        // Another pupil's login must not send it.
        if (useUser().userId !== result.userId) break;
        result.saveTime++;
        try {
          // What was wrong in an earlier one may be right in this one: mistakes are kept in the order in which results come.
          // But one that never gets an answer doesn't hold up the others for ever.
          const isNext = outbox.size <= 1 || (await outbox.flush());
          if (!isNext && result.saveTime % SAVE_TIME_MAX) throw new Error('earlier results come first');
          const reply = (await outbox.send(path, recordOf(result))) as { err: number; paper?: PaperSummary };
          if (reply.err === errOk) {
            result.summary = reply.paper;
            result.state = 'saved';
            return;
          }
          console.warn('[paper save] refused:', reply.err);
          if (reply.err !== errFailed && result.saveTime >= SAVE_TIME_MAX) break;
        } catch (error) {
          console.warn('[paper save]', error);
        }
        if (result.saveTime >= SAVE_TIME_MAX) result.state = 'waiting';
        await sleep(result.state === 'waiting' ? pause.long : pause.short * result.saveTime);
      }
      result.state = 'waiting';
    },
  },
});
