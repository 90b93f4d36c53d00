import { Api, succeeded } from '../../core/api';
import { useClassPK } from '../../core/stores/classPK';

export type ContestRunner = 'LiveContestExam' | 'ClassPkExam';

interface Runner {
  /** The page that plays the contest. */
  page: string;
  home: string;
  /** Address of the result screen, which may be opened without a question. */
  finish?: string;
  /** Loads what the page needs. Calls `pause` after each failed attempt, and gives up when the screen has closed. */
  load?: (roomId: number, isWanted: () => boolean, pause: () => Promise<unknown>) => Promise<void>;
  /** Runs each time before the page is loaded. */
  handOver?: (param: { roomId: number; userId?: number; role?: string }) => void;
  /** Runs each time the pupil tries to leave. */
  leaving?: () => void;
}

const liveParam = 'paperlessGameParam';

export const runners: Record<ContestRunner, Runner> = {
  LiveContestExam: {
    page: 'paperlessExam',
    home: '/paperless/',
    handOver: (param) => sessionStorage.setItem(liveParam, JSON.stringify(param)),
    leaving: () => sessionStorage.removeItem(liveParam),
  },
  ClassPkExam: {
    page: 'classpk',
    home: '/classpk/',
    finish: '/classpk/finishedRank/',
    load: loadQuestionInfo,
    // Removes the room of a previous visit, because the page would open it again.
    handOver: () => sessionStorage.removeItem(liveParam),
  },
};

/** Loads what the room plays. Retries while the server can't be reached. */
async function loadQuestionInfo(roomId: number, isWanted: () => boolean, pause: () => Promise<unknown>): Promise<void> {
  const store = useClassPK();
  if (store.questionInfo?.id === roomId) return console.info('[ClassPkExam] the room is known');
  while (isWanted()) {
    const reply = await Api.start({ roomId }).catch(() => undefined);
    if (reply) return store.set({ roomId, questionInfo: (await succeeded(Promise.resolve(reply))).room });
    await pause();
  }
}
