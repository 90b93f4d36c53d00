import { TemplateView } from '../template';
import { boardScreen, withBoards } from './boards';

/** Shows a written number, which the pupil sets on a board. A number with a time limit disappears meanwhile. */
export class DigitDrawBead extends withBoards(TemplateView) {
  static override uiView = boardScreen('请拨出这个数');

  protected override get answersWhileShown(): boolean {
    return true;
  }

  protected override rendering(item: string): void {
    this.showNumber(item);
  }

  protected override clearQuestion(): void {
    this.showNumber();
  }
}
