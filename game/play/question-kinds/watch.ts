import { stopTweens, timers } from '../../../engine';
import { templateScreen } from './screen';
import { TemplateView } from './template';
import { ScrollWindow, WrittenQuestion } from '../../question';

/** Shows a written calculation. Without a time limit it stands still, otherwise it moves through its window. */
export class Watch extends TemplateView {
  static override uiView = templateScreen({ keypad: {}, divisible: true });

  protected readonly window = new ScrollWindow();
  protected readonly written = new WrittenQuestion();

  protected override eventInit(): void {
    super.eventInit();
    this.window.add(this.written);
    this.insert(this.window, 0);
  }

  override layout(): void {
    super.layout();
    this.window.frame(this.room);
    this.written.place(this.window.inside, !this.untimed);
  }

  /** The pupil may answer before the question has ended. */
  protected override get answersWhileShown(): boolean {
    return true;
  }

  protected override get items(): readonly string[] {
    return [this.question.qa.join(',')];
  }

  protected override rendering(): number | void {
    const { written, window } = this;
    written.write(this.question);
    written.place(window.inside, !this.untimed);
    if (!this.untimed) return window.pass(written, this.time, [written.isHorizontal ? 'x' : 'y', -1]);
  }

  override changeTime(time: number): void {
    super.changeTime(time);
    const isMoving = this.playing && !this.isReplyLocked && !this.isComplete && this.current >= 0;
    if (isMoving) timers.once(this.window.changeTime(time), this, this.renderingAutoNext);
  }

  /** Stops the question when it has been answered. */
  override lockReply(): void {
    super.lockReply();
    stopTweens(this.written);
  }

  protected override clearQuestion(): void {
    stopTweens(this.written);
    this.written.clear();
  }
}
