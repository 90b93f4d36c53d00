import { TemplateView } from '../template';
import { boardScreen, withBoards } from './boards';

/** A written number is set on a board. One with a time goes away meanwhile. */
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
