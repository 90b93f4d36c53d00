import type { QuestionTemplate } from '../../../../protocol/records';
import { thousandSeparator } from '../../../kit/format';
import { TemplateView } from '../template';
import { boardScreen, withBoards } from './boards';

/** Shows a calculation. The pupil sets the total after each term on a board of its own. */
export class FormsDrawBead extends withBoards(TemplateView) {
  static override uiView = boardScreen('每算一步，拨出得数');
  protected override readonly hasOwnMarks = true;

  protected override takeSetting(setting: QuestionTemplate): void {
    super.takeSetting(setting);
    // The terms are written above the boards, so they stay until the answer is given.
    this.time = -1;
  }

  protected override get items(): readonly string[] {
    return [this.question.q];
  }

  protected override get captions(): readonly string[] {
    return this.question.qa.map((term, i) => (i && !/^[+-]/.test(term) ? '+' : '') + thousandSeparator(term));
  }

  protected override markAnswers(): void {
    // Papers only show the usual mark.
    if (this.marksItself) this.row.mark(this.boardAnswers);
  }

  protected override rendering(): void {}
  protected override clearQuestion(): void {}
}
