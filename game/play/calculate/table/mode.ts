import { t } from '../../../kit/fit';
import { thousandSeparator } from '../../../kit/format';
import type { GameMainView } from '../player';
import { getQuesData } from '../questions';
import type { Judgement } from '../../../question';
import type { Mode } from '../types';
import type { Cell } from './cell';
import { FillOrder } from './fill';
import { CellGrid, longestOf } from './grid';
import { COLUMNS, sumNames, tablePlan, tableTexts } from './sums';

/** Free for the back button and the hearts above, and beside the table. */
const TOP = 160;
const SIDE = 50;
const BOTTOM = 40;

/** Three sums as one table: the pupil adds up its columns, its rows and everything. */
export class TableMode implements Mode {
  private table?: CellGrid;
  private order!: FillOrder;
  private terms = 0;
  private sums = new Map<string, string>();
  private longest = '';

  constructor(private readonly player: GameMainView) {
    player.on('resize', this, () => this.layout());
  }

  present(): void {
    if (this.table) this.table.visible = false;
    this.player.announce(this.player.qIndex / COLUMNS + 1, () => this.show());
  }

  check(typed: string): Judgement | undefined {
    if (this.order.next(thousandSeparator(typed))) return undefined;
    const { cells } = this.order;
    const isRight = (cell: Cell) => cell.text === this.sums.get(cell.name);
    for (const cell of cells) cell.state = isRight(cell) ? 'right' : 'wrong';
    this.table!.mouseEnabled = false;
    this.player.question.tb = 'table';
    return {
      right: cells.every(isRight),
      u: JSON.stringify(Object.fromEntries(cells.map(({ name, text }) => [name, text]))),
    };
  }

  private show(): void {
    const { player } = this;
    const columns = getQuesData(player.questions!.slice(player.qIndex, player.qIndex + COLUMNS));
    const { terms, sums } = tableTexts(columns);
    this.sums = sums;
    this.longest = longestOf([...terms.values(), ...sums.values()]);
    const table = this.build(columns[0]!.length);
    table.write(terms);
    this.order.clear();
    this.order.next();
    this.layout();
    player.hideQuestion();
    table.set({ visible: true, mouseEnabled: undefined });
    player.ask();
  }

  /** All tables of a round have the same size. */
  private build(terms: number): CellGrid {
    if (this.table && this.terms === terms) return this.table;
    this.table?.destroy();
    this.terms = terms;
    const table = new CellGrid(tablePlan(terms, t), { theme: 'night', framed: true, fontSize: 52 });
    table.name = 'tableBox';
    this.table = table;
    this.order = new FillOrder(
      sumNames(terms).map((name) => table.cell(name)!),
      (text) => this.player.device.edit?.(text.replaceAll(',', '')),
    );
    this.player.scene.insert(table, 0);
    return table;
  }

  private layout(): void {
    const { table, player } = this;
    if (!table) return;
    const { width, height } = player.area(true);
    const room = height - TOP - BOTTOM;
    table.layout(width - 2 * SIDE, room, this.longest);
    table.set({ x: (width - table.width) / 2, y: TOP + (room - table.height) / 2 });
  }
}
