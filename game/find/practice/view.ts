import type { Contents } from '../../play/courses';
import { GameStartView, type RoundPlan } from '../../play/calculation-settings';

export interface Practice {
  plan: RoundPlan;
  contents: readonly Contents<unknown>[];
  /** Called after data from the server has loaded. */
  settle?(): void;
  /** Called when the screen is shown, also after a round. */
  shown?(): void;
}

/** The screen with the settings of a practice. It stays unchanged while a round is played. */
export class PracticeView extends GameStartView {
  constructor({ plan, contents, settle, shown }: Practice) {
    super(plan);
    for (const one of contents) {
      one.changed = () => {
        settle?.();
        if (this.onStage) this.update();
      };
      void one.load();
    }
    if (shown) this.on('added', plan, shown);
  }
}
