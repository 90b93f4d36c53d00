import { ResultCard, Tile, type ResultSettings } from '../../ui';

/** Contents of a result sheet. */
export interface Summary extends Pick<ResultSettings, 'title' | 'mascot' | 'note' | 'stars' | 'facts'> {
  /** Texts of the two buttons. Default: the usual ones. */
  replay?: string;
  mistakes?: string;
  /** Title of the list of mistakes. */
  book?: string;
}

/** Card that sums up a round. Beside the list of mistakes it is narrow, and only keeps the button for a new round. */
export class SummarySheet extends ResultCard {
  readonly replayBtn: Tile;
  /** The golden button. It leads to the mistakes, or back if there are none. */
  readonly mainBtn: Tile;

  constructor(summary: Summary, hasMistakes: boolean) {
    const replay = new Tile({ name: 'replayBtn', words: summary.replay ?? '再玩一次', icon: 'replay' });
    const [name, words] = hasMistakes ? ['qwrongBtn', summary.mistakes ?? '看错题'] : ['backBtn', '返回'];
    const main = new Tile({ name, words, look: 'gold', size: 56 });
    super({ ...summary, buttons: [replay, main] });
    this.replayBtn = replay;
    this.mainBtn = main;
  }

  layout(width: number, height: number, isNarrow: boolean): void {
    this.mainBtn.visible = !isNarrow;
    this.set({ width, height });
    this.lay();
  }
}
