import type { Picture } from '../../../art/addresses';
import { startPage } from '../../kit/start';
import { addBackButton } from '../../ui';
import type { ContestView } from './contest-view';
import { contest } from './session';

/** Starts a contest page: its controller stands before the room's first word comes. */
export const startContest = (make: () => ContestView, ground: Picture, background?: string): Promise<unknown> =>
  startPage({
    background,
    preload: [ground, 'bg/contest-room', 'bg/contest-end'],
    design: { width: 1920 },
    async first() {
      const exam = make();
      addBackButton();
      await contest.enter();
      exam.readyRoom.ready();
      return exam;
    },
  });
