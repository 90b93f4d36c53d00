import { Box } from '../../engine';
import { Tile } from '../ui';

const GAP = 10;

/** Two boxes that show or hide the ranking and a child's question, on a teacher's page with a map. Emits 'modes'. */
export class ModeCheckBox extends Box {
  isRankShown = true;
  isQuestionShown = true;
  private readonly rankCheckBox = new Tile({ name: 'rankCheckBox', words: '显示排行榜', size: 32 });
  private readonly queCheckBox = new Tile({ name: 'queCheckBox', words: '显示题目', size: 32 });

  /** `width` and `height`: size of each box. `isColumn`: one below the other instead of side by side. */
  constructor(width: number, height: number, isColumn = false) {
    super();
    const { rankCheckBox, queCheckBox } = this;
    rankCheckBox.set({ width, height });
    queCheckBox.set({ width, height, ...(isColumn ? { y: height + GAP } : { x: width + GAP }) });
    rankCheckBox.on('click', this, () => this.change('isRankShown'));
    queCheckBox.on('click', this, () => this.change('isQuestionShown'));
    this.add(rankCheckBox, queCheckBox);
    this.set({ name: 'modeCheckBox', width: queCheckBox.x + width, height: queCheckBox.y + height });
    this.hasChosen = false;
    this.show();
  }

  /** Whether a child or a team is chosen. Without one there is no question to show. */
  set hasChosen(hasChosen: boolean) {
    this.queCheckBox.disabled = !hasChosen;
  }

  private change(mode: 'isRankShown' | 'isQuestionShown'): void {
    this[mode] = !this[mode];
    this.show();
    this.emit('modes');
  }

  private show(): void {
    this.rankCheckBox.icon = this.isRankShown ? 'common/check-on' : 'common/check-off';
    this.queCheckBox.icon = this.isQuestionShown ? 'common/check-on' : 'common/check-off';
  }
}
