import { templateScreen } from './screen';
import { BigNumber } from '../../question';
import { TemplateView } from './template';

const LARGEST = 400;

/** Shows a number for a moment. The pupil types it from memory. */
export class Memory extends TemplateView {
  static override uiView = templateScreen({ keypad: { note: false } });

  private readonly questionTextNode = new BigNumber();

  protected override eventInit(): void {
    super.eventInit();
    this.insert(this.questionTextNode, 0);
  }

  override layout(): void {
    super.layout();
    if (this.questionTextNode.visible) this.rendering(this.items[this.current]!);
  }

  protected override rendering(item: string): void {
    this.questionTextNode.showLong(item, this.untimed ? this.room : this.wholeRoom, LARGEST);
  }

  protected override clearQuestion(): void {
    this.questionTextNode.visible = false;
  }
}
