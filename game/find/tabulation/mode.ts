import type { TabulationQuestion } from '../../../protocol/sums';
import { operationTerms } from '../../../protocol/sums';
import { TableMode, type RoundQuestion } from '../../play/calculation-round';
import { operationPlan, type TablePlan } from '../../play/grids';
import { resultNote, writeCalculation, type Judgement } from '../../question';

/**
 * A table that combines each number on the left with each number at the top. The current calculation is shown above the
 * keypad.
 */
export class TabulationMode extends TableMode {
  private asked!: TabulationQuestion;

  protected override get look() {
    return { rowHeight: 165, fontSize: 76 };
  }

  protected override plan([question]: readonly RoundQuestion[]): TablePlan {
    const { t, row = '', col = '', a } = question!;
    this.asked = { t, row, col, a };
    return operationPlan(this.asked);
  }

  protected override judge(): Judgement {
    const typed = [...this.table.typed.values()].map((text) => text.replaceAll(',', ''));
    return { right: this.table.mark(), u: typed.join() };
  }

  protected override onChoose(text: string): void {
    super.onChoose(text);
    const { index, expected } = this.table;
    const cell = { t: this.asked.t, q: operationTerms(this.asked)[index]!, a: expected! };
    this.host.note?.(`${writeCalculation(cell)} ${resultNote(cell)}`.trim());
  }
}
