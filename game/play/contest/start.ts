import { loader, stage, timers } from '../../../engine';
import { catchAndSendError } from '../../kit/contest';
import { drawn } from '../../kit/start';
import { startGame } from '../../ui';
import { AppTip } from './app-tip';
import type { ContestView } from './contest-view';
import { ReadyRoom } from './ready-room';
import { contest } from './session';
import { wsManager } from './socket';

type Controller = new (readyRoom: ReadyRoom) => ContestView;

const AGAIN = 3000;

/** Loads code, and tries again until there is a network. */
async function patiently<T>(load: () => Promise<T>): Promise<T> {
  let isAwaited = true;
  globalThis.awaitCode?.(() => isAwaited);
  for (;;) {
    try {
      const code = await load();
      isAwaited = false;
      return code;
    } catch (error) {
      console.warn('[contest]', error);
      AppTip.show('网络断开了，正在重新连接…', 'wrong');
      await new Promise<void>((resolve) => timers.once(AGAIN, startContest, () => resolve()));
    }
  }
}

/**
 * Starts a contest page: first the waiting room, then the code for rounds. Until that is loaded, nobody can get ready,
 * and the room's messages about a round are held back.
 */
export async function startContest(
  load: () => Promise<Controller>,
  pictures: readonly string[],
  background?: string,
): Promise<void> {
  addEventListener('error', ({ error, message }) => catchAndSendError(error ?? message, { method: 'window' }));
  addEventListener('unhandledrejection', ({ reason }) => catchAndSendError(reason, { method: 'promise' }));
  // The app is about to remove the page.
  addEventListener('leave', () => wsManager.close());
  let readyRoom!: ReadyRoom;
  await startGame({
    background,
    preload: ['bg/contest-room'],
    design: { width: 1920 },
    async first() {
      readyRoom = new ReadyRoom();
      await contest.enter();
      return readyRoom;
    },
  });
  // Lets the waiting room be drawn first.
  await drawn();
  const rounds = Promise.all([patiently(load), loader.loadLetters()]);
  // Nothing waits for these pictures here, because each round does.
  void loader.load(pictures);
  const [Exam] = await rounds;
  void loader.load(['bg/contest-start', 'bg/contest-end']);
  stage.views.add(new Exam(readyRoom));
  readyRoom.ready();
  contest.begin();
}
