import { defineStore } from 'pinia';
import { errFailed, errIsLogout, errOk, operations, type RequestOf } from '../../../protocol/operations';
import type { PaperSummary } from '../../../protocol/records';
import { today } from '../dates';
import { outbox, whenDone } from '../outbox';
import { modeOf, type FinishedPaper } from '../paper';
import { useUser } from './user';

/** A finished paper, and whether the server has it yet. */
export interface PaperResult extends FinishedPaper {
  /** When the paper was finished, in milliseconds since 1970. */
  timestamp: number;
  /** The pupil who did the paper. */
  userId: number;
  state: 'saving' | 'saved' | 'waiting' | 'refused';
  saveTime: number;
  /** The server's summary, once the result is saved. */
  summary?: PaperSummary;
}

/** Returns the date of a result: the server's if it is known, because the phone's may be wrong. */
export const dateOf = ({ summary, timestamp }: PaperResult) => summary?.createdate ?? today(new Date(timestamp));

const SAVE_TIME_MAX = 3;
/** Milliseconds between attempts: the first ones, and later ones while the result waits on the phone. */
const pause = { short: 1000, long: 5000 };
/**
 * Milliseconds after which the pupil may continue even if the network doesn't answer. The result is stored on the
 * phone.
 */
const PATIENCE = 8000;
const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

const { path } = operations.savePaper;

function recordOf({ paper, replies, usetime, timestamp }: PaperResult) {
  const { kind, refId, partId, name, templates, questions, other } = paper;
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
    mode: modeOf(paper),
    timestamp,
  } satisfies RequestOf<'savePaper'>;
}

/** Whether the server has refused the result so often that it isn't sent again. */
const isGivenUp = ({ timestamp }: PaperResult) => outbox.outcomes(path).get(timestamp)?.isRefused;

type PaperRecord = ReturnType<typeof recordOf>;

interface FinishedResult {
  result: PaperResult;
  record: PaperRecord;
  /** When the server stored or refused the paper, in milliseconds since 1970. */
  doneAt?: number;
}

/** Returns the papers that the server doesn't have yet, oldest first. */
export const waitingPapers = () => outbox.waiting(path) as unknown as PaperRecord[];

const ownFinished = () => usePaper().finished.filter(({ result }) => result.userId === useUser().userId);

/** Returns the papers that the pupil has finished since the app started. */
export const finishedPapers = () => ownFinished().map(({ record }) => record);

/** Returns the pupil's papers that the server didn't have when it was `asked`, oldest first. */
export function papersSince(asked: number) {
  const finished = ownFinished();
  const earlier = waitingPapers().filter((one) => !finished.some(({ record }) => record.timestamp === one.timestamp));
  const outcomes = outbox.outcomes(path);
  const newer = finished.filter(
    ({ record, doneAt }) => (doneAt ?? outcomes.get(record.timestamp)?.at ?? Infinity) >= asked,
  );
  return [...earlier, ...newer.map(({ record }) => record)];
}

// The outbox only remembers its latest results, and an evening of games is soon longer.
whenDone.push((to, { timestamp }) => {
  const one = to === path && usePaper().finished.find(({ record }) => record.timestamp === timestamp);
  if (one) one.doneAt ??= Date.now();
});

/** The last finished paper. It is stored on the phone before it is sent, so it can't get lost. */
export const usePaper = defineStore('paper', {
  state: () => ({
    result: null as PaperResult | null,
    /** All papers finished since the app started. */
    finished: [] as FinishedResult[],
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

    /** Shows an earlier result again when the pupil returns to it. */
    recall(timestamp: number) {
      this.result = this.finished.find(({ result }) => result.timestamp === timestamp)?.result ?? this.result;
    },

    /**
     * Sends the result. The pupil waits for the first three attempts. Later ones run in the background while the same
     * pupil is logged in.
     */
    async save() {
      const { result } = this;
      if (!result) return;
      for (;;) {
        // Another pupil's login must not be used to send the result.
        if (useUser().userId !== result.userId) break;
        result.saveTime++;
        let isRefused = false;
        try {
          // Earlier results are sent first, because a mistake in one may be corrected in a later one. Every third
          // attempt skips this rule, so that a result that never gets an answer doesn't block the others for ever.
          const isNext = outbox.size <= 1 || (await outbox.flush());
          if (!isNext && result.saveTime % SAVE_TIME_MAX) throw new Error('earlier results come first');
          if (isGivenUp(result)) return void (result.state = 'refused');
          const reply = (await outbox.send(path, recordOf(result))) as { err: number; paper?: PaperSummary };
          if (reply.err === errOk) {
            result.summary = reply.paper;
            result.state = 'saved';
            return;
          }
          console.warn('[paper save] refused:', reply.err);
          if (reply.err === errIsLogout && result.saveTime >= SAVE_TIME_MAX) break;
          isRefused = reply.err !== errFailed;
        } catch (error) {
          console.warn('[paper save]', error);
        }
        if (result.saveTime >= SAVE_TIME_MAX && !isRefused) result.state = 'waiting';
        // A server that refuses the result can be reached, so the pupil soon learns about it.
        await sleep(isRefused ? pause.short : result.state === 'waiting' ? pause.long : pause.short * result.saveTime);
      }
      result.state = 'waiting';
    },
  },
});
