import { SApi } from '../../kit/SApi';
import { ExampleView, type Example, type SlideUp } from '../../play/worked-examples';
import { RoundButton, type Words } from '../../ui';

/** Shows on the abacus how a segment of the chain is calculated, starting from the total before it. */
export class ExampleMainView extends ExampleView {
  /** Sends a separate result, because the drill's round continues afterwards. */
  protected override readonly send = SApi.add_aside_result;
  protected readonly way = { words: '返回', icon: 'back' } as const;

  constructor(
    title: Words,
    private readonly gone: () => void,
  ) {
    super(title);
    // Replaces the app's own back button, which is hidden meanwhile.
    const backBtn = new RoundButton({ name: 'backBtn', icon: 'back', x: 40, y: 32 });
    backBtn.on('click', this, this.leave);
    this.add(backBtn);
  }

  playExample(question: Example): void {
    this.playExamples([question]);
  }

  protected leave(): void {
    this.halt();
    this.shown.stopExample();
    this.gone();
  }

  override onBack(): void {
    const dialog = this.child<SlideUp>('settingDialog');
    if (dialog) dialog.close();
    else this.leave();
  }
}
