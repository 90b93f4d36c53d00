import { thousandSeparator } from '../../kit/format';
import { templateScreen } from './screen';
import { SpokenTemplate, spokenScreen } from './spoken';
import { WrittenQuestion } from './written';

/** A calculation is read aloud. */
export class Listen extends SpokenTemplate {
  static override uiView = templateScreen({
    keypad: {},
    again: '再听一次',
    divisible: true,
    child: spokenScreen(),
  });

  protected readonly written = new WrittenQuestion();

  protected override eventInit(): void {
    super.eventInit();
    this.insert(this.written, 0);
  }

  override layout(): void {
    super.layout();
    this.written.place(this.room);
  }

  protected override showWritten(): void {
    super.showWritten();
    this.written.write(this.question, this.exam.qparams.type);
    this.written.place(this.room);
  }

  protected override clearQuestion(): void {
    super.clearQuestion();
    this.written.clear();
  }
}

/** Each number also shows while it is read. */
export class ListenLight extends Listen {
  protected override async rendering(item: string, index: number): Promise<void> {
    this.noteNode.text = thousandSeparator(item);
    await super.rendering(item, index);
  }
}
