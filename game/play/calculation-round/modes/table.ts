import { t } from '../../../kit/fit';
import type { TypedCells } from '../../../../protocol/messages';
import type { Judgement } from '../../../question';
import { getQuesData } from '../questions';
import { AnswerTable, sumPlan, type TablePlan } from '../../grids';
import type { Mode, ModeHost, RoundQuestion } from '../types';

/** Free pixels above the table for back button and hearts, beside it and below it. */
const TOP = 160;
const SIDE = 30;
const BOTTOM = 40;

/** Shows three sums as one table. The pupil adds up its columns, its rows and everything. */
export class TableMode implements Mode {
  protected readonly table = new AnswerTable(this.look);
  private question?: RoundQuestion;
  readonly marksItself = true;

  constructor(protected readonly host: ModeHost) {
    host.board.insert(this.table.set({ name: 'tableBox' }), 0);
    host.board.on('resize', this, this.layout);
    this.table.on('choose', this, this.onChoose);
  }

  present(questions: readonly RoundQuestion[]): void {
    this.question = questions[0];
    this.table.show(this.plan(questions));
    this.layout();
    this.host.ask();
  }

  type(typed: string): void {
    this.table.type(typed);
  }

  get cells(): TypedCells {
    const { typed, active } = this.table;
    return { texts: Object.fromEntries(typed), active: active?.name };
  }

  fill({ texts, active }: TypedCells): void {
    this.table.fill(texts, active);
  }

  selectNext(step: number): void {
    this.table.selectNext(step);
  }

  check(typed: string): Judgement | undefined {
    const { table } = this;
    table.type(typed);
    if (table.autoSelectNextCell()) return undefined;
    return this.judge();
  }

  protected get look(): ConstructorParameters<typeof AnswerTable>[0] {
    return {};
  }

  protected plan(questions: readonly RoundQuestion[]): TablePlan {
    return sumPlan(getQuesData(questions), t);
  }

  /** Marks the table when all cells are filled. */
  protected judge(): Judgement {
    const { table } = this;
    this.question!.tb = 'table';
    return { right: table.mark(), u: JSON.stringify(Object.fromEntries(table.typed)) };
  }

  /** Passes the text of the chosen cell to the keypad, where the pupil fills or corrects it. */
  protected onChoose(text: string): void {
    this.host.edit(text);
  }

  clear(): void {
    this.table.clear();
  }

  private layout(): void {
    const { width, height } = this.host.board.area(true);
    this.table.place({ x: SIDE, y: TOP, width: width - 2 * SIDE, height: height - TOP - BOTTOM });
  }
}
