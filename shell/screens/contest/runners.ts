import { Api, succeeded } from '../../core/api';
import { useClassPK } from '../../core/stores/classPK';

export type ContestRunner = 'LiveContestExam' | 'ClassPkExam';

interface Runner {
  /** The page that plays. */
  page: string;
  home: string;
  /** Result screen: the one way out that needs no question. */
  finish?: string;
  load?: (roomId: number, isWanted: () => boolean) => Promise<void>;
  /** Before every opening of the page. */
  handOver?: (param: { roomId: number; userId?: number; role?: string }) => void;
  /** At every attempt to leave. */
  leaving?: () => void;
}

const liveParam = 'paperlessGameParam';
const PAUSE = 2000;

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
    // A reload in a live room may have left it: the page would go there.
    handOver: () => sessionStorage.removeItem(liveParam),
  },
};

/** What the room plays; a line that is down is waited for. */
async function loadQuestionInfo(roomId: number, isWanted: () => boolean): Promise<void> {
  const store = useClassPK();
  if (store.questionInfo?.id === roomId) return console.info('[ClassPkExam] the room is known');
  while (isWanted()) {
    const reply = await Api.start({ roomId }).catch(() => undefined);
    if (reply) return store.set({ roomId, questionInfo: (await succeeded(Promise.resolve(reply))).room });
    await new Promise((resolve) => setTimeout(resolve, PAUSE));
  }
}
