import { SoundManager } from '../../kit/SoundManager';
import { templateScreen } from './screen';
import { TemplateView } from './template';
import { BigNumber, flashedParts, WrittenQuestion } from '../../question';

const LARGEST = 400;

/** The terms of a sum flash one after another, anything else flashes whole. */
export class Light extends TemplateView {
  static override uiView = templateScreen({ keypad: {}, divisible: true });

  protected readonly questionLabelNode = new BigNumber();
  private readonly written = new WrittenQuestion();
  private size = LARGEST;

  protected override eventInit(): void {
    super.eventInit();
    this.insert(this.questionLabelNode, 0).insert(this.written, 0);
  }

  override layout(): void {
    super.layout();
    this.written.place(this.room);
  }

  /** The size of short numbers. */
  protected get largest(): number {
    return LARGEST;
  }

  protected override get items(): readonly string[] {
    const { qa } = this.question;
    // Without a time the terms would never change: they stand together.
    if (this.untimed) return [qa.join(',')];
    return flashedParts(this.question);
  }

  override restart(): void {
    if (!this.untimed) this.size = BigNumber.sizeFor(this.items, this.wholeRoom, this.largest);
    super.restart();
  }

  protected override rendering(item: string): void {
    if (this.untimed) {
      this.written.write(this.question);
      this.written.place(this.room);
      return;
    }
    SoundManager.playSound('common/switch');
    if (this.items.length > 1) this.questionLabelNode.show(item, this.wholeRoom, this.size);
    else this.questionLabelNode.showLong(item, this.wholeRoom, this.largest);
  }

  protected override clearQuestion(): void {
    this.questionLabelNode.visible = false;
    this.written.clear();
  }
}
