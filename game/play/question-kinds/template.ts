import { timers, type Animation, type Image } from '../../../engine';
import { comparedAs } from '../../../protocol/kinds';
import { isRight } from '../../../protocol/marking';
import { SoundManager } from '../../kit/SoundManager';
import { endFlash } from '../../question';
import { playMark, type Balloon } from '../../ui';
import type { Speech, Stance } from './speech';
import { TypedAnswer } from './typed-answer';

/** How long mark and mascot show before the next question. */
const FEEDBACK = 1300;
/** The same when right and wrong are told only at the end of the paper. */
const NEUTRAL_FEEDBACK = 600;
/** What a mark takes of the reply field. */
const MARK = 130;

/** Where a mark is. */
export interface Place {
  x: number;
  y: number;
  scale?: number;
}

/**
 * A question kind: shows one question, takes its answer, tells right from wrong. The page makes one view of each kind
 * and starts it for every slot of that kind:
 *
 *   start -> restart -> rendering for each of `items` -> renderingComplete -> (answer) -> confirm -> feedback
 *     -> the page's confirmDone -> stop
 *
 * A kind gives `rendering` and `clearQuestion`, and its screen as `uiView` (see `screen.ts`). An item with a time goes by
 * itself; one without stays, and the answer is taken while it shows. How a question shows and is seen again is in
 * `course.ts`, typing in `typed-answer.ts`; here it is marked.
 */
export abstract class TemplateView extends TypedAnswer {
  declare resultRightNode: Animation;
  declare resultWrongNode: Animation;
  declare askBalloon?: Balloon;
  declare askMascot?: Image;

  protected override get stance(): Stance | undefined {
    return this.askNode?.visible ? ['think', !!this.speech] : super.stance;
  }

  protected override get speech(): Speech | undefined {
    const { askNode: box, askBalloon: balloon, askText: words, askMascot: mascot } = this;
    return box?.visible && balloon && words && mascot ? { box, balloon, words, mascot } : undefined;
  }

  isRight(val: string, question = this.question): boolean {
    return isRight(question.a, val, comparedAs(this.setting.group));
  }

  /** The answer to each of the questions that are asked at once. */
  mark(val: string): { u: string; right: boolean }[] {
    const right = this.isRight(val);
    return this.asked.map(() => ({ u: val, right }));
  }

  /** Each answer shows by itself whether it was right: a seal elsewhere would stand beside the wrong one. */
  get marksItself(): boolean {
    return this.divide4EN;
  }

  /** Of two choices the right one is shown, and the one that was tapped; other kinds have answers of their own. */
  protected markAnswers(): void {
    if (!this.divide4EN) return;
    for (const [choice, kind] of [[this.divisible, 'E'] as const, [this.indivisible, 'N'] as const]) {
      if (this.isRight(kind)) choice!.state = 'right';
      else if (kind === this.replyVal) choice!.state = 'wrong';
    }
  }

  override stop(): void {
    super.stop();
    for (const mark of [this.resultRightNode, this.resultWrongNode]) {
      mark.stop();
      mark.visible = false;
    }
  }

  /** Hands the answer to the page, which marks it, and shows how it was. Any further answer is too late. */
  override confirm(val = this.answer): void {
    if (this.isReplyLocked || !this.playing) return;
    this.lockReply();
    timers.clear(this, this.renderingAutoNext);
    endFlash(this);
    this.btnAgainNode.visible = false;
    if (this.askNode) this.askNode.visible = false;
    const { r } = this.exam.confirm(val, this);
    if (!this.exam.profile.feedback) {
      this.markAnswers();
      return this.exam.confirmDone(this);
    }
    if (this.answerMode === 'last') {
      SoundManager.playSound('common/switch');
      timers.once(NEUTRAL_FEEDBACK, this, this.feedbackDone);
      return;
    }
    const right = r === 'T';
    playMark(right);
    this.showMark(right);
    timers.once(FEEDBACK, this, this.feedbackDone);
  }

  /** The time of the whole part is up. Half a number is no answer; one that is right is whole. */
  handIn(): void {
    const marks = this.mark(this.answer);
    if (marks.some(({ right }) => right)) this.confirm(marks.map(({ u, right }) => (right ? u : '')).join());
  }

  private feedbackDone(): void {
    this.exam.confirmDone(this);
  }

  protected showMark(right: boolean): void {
    this.markAnswers();
    if (!this.marksItself) {
      const mark = right ? this.resultRightNode : this.resultWrongNode;
      mark.set({ scale: 1, ...this.markPlace(), visible: true });
      mark.play();
    }
    this.exam.guide?.answered(right);
  }

  /** On the free end of the reply field, where the answer makes room for it, or above the two buttons. */
  protected markPlace(): Place {
    const { keyboardNode: panel, keyboardReplyNode: field } = this;
    if (!field || !panel?.visible) return { x: this.beside, y: this.room.y + 70, scale: 0.8 };
    this.fitReply(MARK);
    const at = field.toStage(field.align === 'right' ? 80 : field.width - 80, field.height / 2);
    return { ...this.fromStage(at.x, at.y), scale: 0.8 * panel.scale };
  }
}
