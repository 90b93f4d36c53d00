import { Box, Image, Label, List } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { quicklyAdaptfontSize, t } from '../../kit/fit';
import { RoundButton, Tile } from '../../ui';
import { layRow, showRow, type Mistake } from './row';

const SIDE = 40;
const HEAD = 150;
const FOOT = 190;
const MASCOT = { width: 360, height: 290 };

/** Fills the list with rows of this width. */
export type FillBook = (list: List, width: number) => void;

/** Shows each mistake on a plate: the question, the typed answer and the right one. */
export const mistakeRows =
  (mistakes: readonly Mistake[]): FillBook =>
  (list, width) => {
    const rows = mistakes.map((one) => layRow(one, width));
    list.gap = 24;
    list.rowHeight = (row) => rows[row]!.height;
    list.renderItem = (cell, index) => showRow(cell, rows[index]!, width);
    list.data = rows;
  };

/** The list of mistakes. */
export class GameQwrongView extends Box {
  readonly redoBtn = new Tile({ name: 'redoErrQuesBtn', words: '重做错题', icon: 'redo', look: 'gold', size: 56 });
  readonly closeBtn = new RoundButton({ name: 'qwrongCloseBtn', icon: 'close', y: 28 });
  private readonly card = new Image();
  private readonly title = new Label();
  private readonly comfort = new Label();
  private readonly list = new List();
  /** Stands on the golden bead if the list leaves enough room. */
  private readonly mascot = new Image();

  constructor(
    private readonly fill: FillBook,
    /** Whether the mistakes can be tried again. */
    private readonly canRedo: boolean,
    private readonly words = '错题本',
    /** Whether the mascot is here and not on the card beside the list. */
    private readonly hasMascot = false,
  ) {
    super();
    this.card.skin = 'common/card-cream';
    this.title.set({ font: 'title', x: 56, y: 30, height: 100, valign: 'middle' });
    this.comfort.set({ font: 'title', color: tokens.color.inkSoft, x: 56, height: 140, valign: 'middle' });
    this.list.name = 'qwrongList';
    this.redoBtn.visible = this.comfort.visible = canRedo;
    this.mascot.set({ skin: hasMascot ? 'common/large-mascot-happy' : '', ...MASCOT, mouseEnabled: false });
    this.add(this.card, this.title, this.closeBtn, this.list, this.comfort, this.redoBtn, this.mascot);
  }

  layout(width: number, height: number): void {
    const { card, title, closeBtn, comfort, redoBtn } = this;
    this.set({ width, height });
    card.set({ width, height });
    title.set({ text: t(this.words), fontSize: 64, width: width - 260 });
    quicklyAdaptfontSize(title);
    closeBtn.x = width - 36 - closeBtn.width;
    this.layList(width - 2 * SIDE, height - HEAD - (this.canRedo ? FOOT : SIDE));
    const wide = Math.min(520, width * 0.42);
    redoBtn.set({ x: width - SIDE - wide, y: height - FOOT + 24, width: wide, height: 140 });
    const y = redoBtn.y + 14 - MASCOT.height;
    const isFree = HEAD + this.list.contentLength < y;
    this.mascot.set({ x: redoBtn.x + (wide - MASCOT.width) / 2, y, visible: this.hasMascot && this.canRedo && isFree });
    comfort.set({
      text: t('再想一想，你一定行！'),
      fontSize: 44,
      y: height - FOOT + 18,
      width: width - wide - 56 - SIDE - 24,
    });
    quicklyAdaptfontSize(comfort, { isAcceptCN: true });
  }

  /** Places the list, which only creates the rows that are visible. */
  private layList(width: number, height: number): void {
    const { list } = this;
    // Leaves room for seals that stick out over the edge, and for the scroll bar.
    const inner = width - 16;
    list.set({ x: SIDE, y: HEAD, width, height });
    list.render = { type: 'Box', props: { width: inner, height: 180 } };
    this.fill(list, inner);
  }
}
