import type { Picture } from '../../../art/addresses';
import { catchAndSendError } from '../../kit/contest';
import { loadUserset } from '../../kit/listening';
import { $_configs } from '../../kit/records';
import { startPage } from '../../kit/start';
import { addBackButton } from '../../ui';
import type { ContestView } from './contest-view';
import { contest } from './session';

/** Starts a contest page: its controller stands before the room's first word comes. */
export function startContest(make: () => ContestView, ground: Picture, background?: string): Promise<unknown> {
  addEventListener('error', ({ error, message }) => catchAndSendError(error ?? message, { method: 'window' }));
  addEventListener('unhandledrejection', ({ reason }) => catchAndSendError(reason, { method: 'promise' }));
  return startPage({
    background,
    preload: [ground, 'bg/contest-room', 'bg/contest-end'],
    design: { width: 1920 },
    async first() {
      const exam = make();
      // In which order answers are typed: a contest doesn't wait for it.
      void loadUserset().then((userset) => ($_configs.userset = userset));
      addBackButton();
      await contest.enter();
      exam.readyRoom.ready();
      return exam;
    },
  });
}
