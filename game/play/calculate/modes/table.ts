import { t } from '../../../kit/fit';
import { thousandSeparator } from '../../../kit/format';
import type { Judgement } from '../../../question';
import { getQuesData } from '../questions';
import { CellGrid, FillOrder, longestOf, sumNames, tablePlan, tableTexts, type Cell } from '../table';
import type { Mode, ModeHost, RoundQuestion } from '../types';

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
  private question?: RoundQuestion;
  readonly marksItself = true;

  constructor(private readonly host: ModeHost) {
    host.board.on('resize', this, this.layout);
  }

  present(questions: readonly RoundQuestion[]): void {
    const columns = getQuesData(questions);
    const { terms, sums } = tableTexts(columns);
    this.question = questions[0];
    this.sums = sums;
    this.longest = longestOf([...terms.values(), ...sums.values()]);
    const table = this.build(columns[0]!.length);
    table.write(terms);
    this.order.clear();
    this.order.next();
    this.layout();
    table.set({ visible: true, mouseEnabled: undefined });
    this.host.ask();
  }

  check(typed: string): Judgement | undefined {
    if (this.order.next(thousandSeparator(typed))) return undefined;
    const { cells } = this.order;
    const isRight = (cell: Cell) => cell.text === this.sums.get(cell.name);
    for (const cell of cells) cell.state = isRight(cell) ? 'right' : 'wrong';
    this.table!.mouseEnabled = false;
    this.question!.tb = 'table';
    return {
      right: cells.every(isRight),
      u: JSON.stringify(Object.fromEntries(cells.map(({ name, text }) => [name, text]))),
    };
  }

  clear(): void {
    if (this.table) this.table.visible = false;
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
      (text) => this.host.edit(text.replaceAll(',', '')),
    );
    this.host.board.insert(table, 0);
    return table;
  }

  private layout(): void {
    const { table } = this;
    if (!table) return;
    const { width, height } = this.host.board.area(true);
    const room = height - TOP - BOTTOM;
    table.layout(width - 2 * SIDE, room, this.longest);
    table.set({ x: (width - table.width) / 2, y: TOP + (room - table.height) / 2 });
  }
}
