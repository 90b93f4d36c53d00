import { thousandSeparator } from '../../kit/format';
import { templateScreen } from './screen';
import { SpokenTemplate, spokenScreen } from './spoken';
import { BigNumber, WrittenQuestion } from '../../question';

/** Below the mascot. */
const LARGEST = 300;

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
  private readonly number = new BigNumber();

  protected override eventInit(): void {
    super.eventInit();
    this.listenNode.add(this.number);
  }

  protected override async rendering(item: string, index: number): Promise<void> {
    const { width, height } = this.listenNode;
    const room = { x: 0, y: 270, width, height: height - 270 };
    const size = BigNumber.sizeFor(this.question.qa.map(thousandSeparator), room, LARGEST);
    this.noteNode.visible = false;
    this.number.show(thousandSeparator(item), room, size);
    await super.rendering(item, index);
  }
}
