import { SoundManager } from '../../kit/SoundManager';
import { templateScreen } from './screen';
import { TemplateView } from './template';
import { BigNumber, flashedParts, WrittenQuestion } from '../../question';

const LARGEST = 400;

/** Flashes the terms of a sum one after another, and anything else as a whole. */
export class Light extends TemplateView {
  static override uiView = templateScreen({ keypad: {}, divisible: true });

  protected readonly questionLabelNode = new BigNumber();
  private readonly written = new WrittenQuestion();

  protected override eventInit(): void {
    super.eventInit();
    this.insert(this.questionLabelNode, 0).insert(this.written, 0);
  }

  override layout(): void {
    super.layout();
    this.written.place(this.room);
    if (this.questionLabelNode.visible) this.showItem(this.items[this.current]!);
  }

  /** Font size of short numbers. */
  protected get largest(): number {
    return LARGEST;
  }

  protected override get items(): readonly string[] {
    const { qa } = this.question;
    // Without a time limit the terms would never change, so they are shown together.
    if (this.untimed) return [qa.join(',')];
    return flashedParts(this.question);
  }

  protected override rendering(item: string): void {
    if (this.untimed) {
      this.written.write(this.question);
      this.written.place(this.room);
      return;
    }
    SoundManager.playSound('common/switch');
    this.showItem(item);
  }

  /** Shows an item. All numbers of a question have the same size. */
  protected showItem(item: string): void {
    const { items, wholeRoom: room, largest, questionLabelNode: label } = this;
    if (items.length > 1) label.show(item, room, BigNumber.sizeFor(items, room, largest));
    else label.showLong(item, room, largest);
  }

  protected override clearQuestion(): void {
    this.questionLabelNode.visible = false;
    this.written.clear();
  }
}
