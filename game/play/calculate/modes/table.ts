import { t } from '../../../kit/fit';
import type { Judgement } from '../../../question';
import { getQuesData } from '../questions';
import { AnswerTable, sumPlan } from '../../table';
import type { Mode, ModeHost, RoundQuestion } from '../types';

/** Free for the back button and the hearts above, and beside the table. */
const TOP = 160;
const SIDE = 50;
const BOTTOM = 40;

/** Three sums as one table: the pupil adds up its columns, its rows and everything. */
export class TableMode implements Mode {
  private readonly table = new AnswerTable();
  private question?: RoundQuestion;
  readonly marksItself = true;

  constructor(private readonly host: ModeHost) {
    host.board.insert(this.table.set({ name: 'tableBox' }), 0);
    host.board.on('resize', this, this.layout);
    this.table.on('choose', this, (text: string) => text && host.edit(text));
  }

  present(questions: readonly RoundQuestion[]): void {
    this.question = questions[0];
    this.table.show(sumPlan(getQuesData(questions), t));
    this.layout();
    this.host.ask();
  }

  check(typed: string): Judgement | undefined {
    const { table } = this;
    table.type(typed);
    if (table.next()) return undefined;
    this.question!.tb = 'table';
    return { right: table.mark(), u: JSON.stringify(Object.fromEntries(table.typed)) };
  }

  clear(): void {
    this.table.clear();
  }

  private layout(): void {
    const { width, height } = this.host.board.area(true);
    this.table.place({ x: SIDE, y: TOP, width: width - 2 * SIDE, height: height - TOP - BOTTOM });
  }
}
