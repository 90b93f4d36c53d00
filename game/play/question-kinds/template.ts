import { Animation, stage, timers } from '../../../engine';
import { comparedAs } from '../../../protocol/kinds';
import { isRight } from '../../../protocol/marking';
import { SoundManager } from '../../kit/SoundManager';
import { endFlash } from '../../question';
import { narrowScale, playMark } from '../../ui';
import type { TemplateController } from './controller';
import { TypedAnswer } from './typed-answer';

/** How long mark and mascot show before the next question. */
const FEEDBACK = 1300;
/** The same when right and wrong are told only at the end of the paper. */
const NEUTRAL_FEEDBACK = 600;
/** What the edge hides of the mascot that looks over it. */
const LEGS = 78;
/** What a mark takes of the reply field. */
const MARK = 130;

/** Where a mark or the mascot stands. */
export interface Place {
  x: number;
  y: number;
  scale?: number;
  zOrder?: number;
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

  private readonly fairyHappy = new Animation();
  private readonly fairySad = new Animation();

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

  override init(exam: TemplateController): void {
    this.fairyHappy.source = 'common/cheer';
    this.fairySad.source = 'common/oops';
    super.init(exam);
  }

  override stop(): void {
    super.stop();
    for (const mark of [this.resultRightNode, this.resultWrongNode]) {
      mark.stop();
      mark.visible = false;
    }
    for (const fairy of [this.fairyHappy, this.fairySad]) {
      fairy.stop();
      fairy.remove();
    }
  }

  override destroy(): void {
    // They lie in the view only while they show.
    this.fairyHappy.destroy();
    this.fairySad.destroy();
    super.destroy();
  }

  /** Hands the answer to the page, which marks it, and shows how it was. Any further answer is too late. */
  override confirm(val = this.answer): void {
    if (this.isReplyLocked || !this.playing) return;
    this.lockReply();
    timers.clear(this, this.renderingAutoNext);
    endFlash(this);
    this.btnAgainNode.visible = false;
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
    const fairy = right ? this.fairyHappy : this.fairySad;
    this.add(fairy.set({ scale: 1, zOrder: 98, ...this.fairyPlace(fairy) }));
    // The mascot never comes twice, and the note makes room for it.
    for (const node of [this.askNode, this.keepDecimalsNode]) if (node) node.visible = false;
    fairy.play();
  }

  /** On the free end of the reply field, where the answer makes room for it, or above the two buttons. */
  protected markPlace(): Place {
    const { keyboardNode: panel, keyboardReplyNode: field } = this;
    if (!field || !panel?.visible) return { x: this.beside, y: this.room.y + 70, scale: 0.8 };
    this.fitReply(MARK);
    const at = field.toStage(field.align === 'right' ? 80 : field.width - 80, field.height / 2);
    return { ...this.fromStage(at.x, at.y), scale: 0.8 * panel.scale };
  }

  /** The mascot takes the place where it asked; beside a question that stands it looks over the keypad's edge. */
  protected fairyPlace(fairy: Animation): Place {
    const { x, y, width } = this.room;
    if (this.askNode?.visible) return { x: x + (width - fairy.width) / 2, y: y + 100 };
    const scale = narrowScale();
    const panel = this.keyboardNode?.visible && this.keyboardNode.child('keyboardBg');
    if (panel) {
      const edge = panel.toStage(panel.width / 2, 0);
      const size = 0.7 * scale;
      const { x, y } = this.fromStage(edge.x, edge.y);
      return { x: x - (fairy.width * size) / 2, y: y - (fairy.height - LEGS) * size, scale: size, zOrder: -1 };
    }
    const ground = stage.height - 80 * scale;
    return { x: this.beside - (fairy.width * scale) / 2, y: ground - fairy.height * scale, scale };
  }
}
