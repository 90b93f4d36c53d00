import { Box, Image, Label, List } from '../../../../engine';
import { tokens } from '../../../../art/tokens';
import { quicklyAdaptfontSize, t } from '../../../kit/fit';
import { RoundButton, Tile } from '../../../ui/buttons';
import { layRow, showRow } from './row';
import { calculationsOf, type Answered } from './summary';
import { WrongTables } from './tables';

const SIDE = 40;
const HEAD = 150;
const FOOT = 190;

/** The list of mistakes: each question or table with what was typed and what is right. */
export class WrongBook extends Box {
  readonly redoBtn = new Tile({ name: 'redoErrQuesBtn', words: '重做错题', icon: 'redo', look: 'gold', size: 56 });
  readonly closeBtn = new RoundButton({ name: 'qwrongCloseBtn', icon: 'close', y: 28 });
  private readonly card = new Image();
  private readonly title = new Label() as Label & { text: string };
  private readonly comfort = new Label() as Label & { text: string };
  private readonly list = new List();

  constructor(
    private readonly wrong: readonly Answered[],
    private readonly isTable: boolean,
  ) {
    super();
    this.card.skin = 'common/card-cream-on-night';
    this.title.set({ font: 'title', x: 56, y: 30, height: 100, valign: 'middle' });
    this.comfort.set({ font: 'title', color: tokens.color.inkSoft, x: 56, height: 140, valign: 'middle' });
    this.list.name = isTable ? 'tableQwrongList' : 'qwrongList';
    this.add(this.card, this.title, this.closeBtn, this.list, this.comfort, this.redoBtn);
  }

  layout(width: number, height: number): void {
    const { card, title, closeBtn, comfort, redoBtn } = this;
    this.set({ width, height });
    card.set({ width, height });
    title.set({ text: t('错题本'), fontSize: 64, width: width - 260 });
    quicklyAdaptfontSize(title);
    closeBtn.x = width - 36 - closeBtn.width;
    this.layList(width - 2 * SIDE, height - HEAD - FOOT);
    const wide = Math.min(520, width * 0.42);
    redoBtn.set({ x: width - SIDE - wide, y: height - FOOT + 24, width: wide, height: 140 });
    comfort.set({
      text: t('再想一想，你一定行！'),
      fontSize: 44,
      y: height - FOOT + 18,
      width: width - wide - 56 - SIDE - 24,
    });
    quicklyAdaptfontSize(comfort, { isAcceptCN: true });
  }

  /** Only the rows that can be seen exist. */
  private layList(width: number, height: number): void {
    const { list, wrong } = this;
    // Room for seals that stand over the edge, and for the bar.
    const inner = width - 16;
    list.set({ x: SIDE, y: HEAD, width, height });
    list.render = { type: 'Box', props: { width: inner, height: 180 } };
    if (this.isTable) {
      const tables = new WrongTables(wrong);
      list.gap = 20;
      list.rowHeight = (row) => tables.heightOf(row);
      list.renderItem = (cell, index) => tables.show(cell, index, inner);
    } else {
      const rows = wrong.flatMap(({ questions }) => calculationsOf(questions[0]!)).map((one) => layRow(one, inner));
      list.gap = 24;
      list.rowHeight = (row) => rows[row]!.height;
      list.renderItem = (cell, index) => showRow(cell, rows[index]!, inner);
      list.data = rows;
      return;
    }
    list.data = wrong;
  }
}
