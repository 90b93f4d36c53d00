import { stage, timers, View } from '../../../engine';
import type { FinishedRound } from '../../play/calculation-round';
import { Ground, showEnd, type EndSettings } from '../../ui';
import { Stall } from './stall';

const LOOK = { won: 2200, lost: 500 };

/** The result screen: the stall with the animals and their lollipops, followed by what to play next. */
export class StallEnd extends View {
  private readonly stall: Stall;

  constructor(
    private readonly finished: FinishedRound,
    served: number,
    private readonly end: EndSettings,
    private readonly goOn: (level: number) => void,
  ) {
    super();
    this.name = 'stallEnd';
    this.stall = new Stall(served);
    this.add(new Ground('bg/game3005'), this.stall);
    this.on('added', this, this.open);
  }

  override onBack(): void {
    this.destroy();
    this.finished.leave();
  }

  private open(): void {
    const { isWon } = this.end;
    if (isWon) this.stall.surprise();
    timers.once(isWon ? LOOK.won : LOOK.lost, this, async () => {
      if (!isWon) this.stall.gather();
      const choice = await showEnd({ ...this.end, posing: this.stall.figures });
      if (choice === 'leave') return this.onBack();
      this.destroy();
      this.goOn(choice);
    });
  }
}

export const showStallEnd = (...settings: ConstructorParameters<typeof StallEnd>): void =>
  void stage.views.add(new StallEnd(...settings));
