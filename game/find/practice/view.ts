import type { Contents } from '../../play/courses';
import { GameStartView, type RoundPlan } from '../../play/calculation-settings';

export interface Practice {
  plan: RoundPlan;
  contents: readonly Contents<unknown>[];
  /** After something has come from the server. */
  settle?(): void;
  /** When the screen is shown, also after a round. */
  shown?(): void;
}

/** Where a practice is put together. It stays as it is while a round is played. */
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
