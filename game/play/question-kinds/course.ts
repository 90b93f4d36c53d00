import { stage, timers, View, type Box, type Button } from '../../../engine';
import type { QuestionTemplate } from '../../../protocol/records';
import { playKey } from '../../abacus/sounds';
import { replaceTextAll } from '../../kit/fit';
import { flash, type Room } from '../../question';
import type { PaperQuestion, TemplateController } from './controller';
import { speakFrom, type Speech, type Stance } from './speech';

/** Milliseconds before the first item that disappears by itself, because eyes need a moment. */
const LEAD = 400;
/** Free pixels at the top (back button, title, clock), at the bottom (progress) and at the sides. */
export const EDGES = { top: 160, bottom: 150, side: 64 };
const ASK_WIDTH = 800;
/** Pixels between the button that repeats the question and the mascot's speech. */
const AGAIN = 40;

/**
 * Presents a question. Its items are shown one after another, then the pupil answers. The pupil may also see it again.
 */
export abstract class QuestionCourse extends View {
  /** Shown in place of the question once it has disappeared. */
  declare askNode?: Box;
  declare btnAgainNode: Button;

  exam!: TemplateController;
  /** True from the answer to the next question. Neither keys nor the repeat button work then. */
  isReplyLocked = false;
  /** Milliseconds for which an item is shown, or -1 until the question is answered. */
  time = -1;
  /** Width in pixels that the keypad takes. */
  paddingRight = 0;
  /** "last": the pupil isn't told after each answer whether it was right. */
  answerMode: string | number = 'default';
  doAgainTime = 0;
  canDoAgain = true;
  /** How many times the slot lets the pupil see the question again. */
  canShowAgainTime = 1;
  timeLimit = 1;
  /** Index of the visible item, or -1 before the first one. */
  current = -1;
  /** The question's type, such as "multiply". */
  qt = '';
  /** True between `start` and `stop`. */
  playing = false;
  /** True once the whole question has been shown. */
  isComplete = false;

  /**
   * Shows one item in place of the previous one. Items that move return the milliseconds that they need. All others
   * flash.
   */
  protected abstract rendering(item: string, index: number): number | void | Promise<void>;
  /** Removes the question from the screen. Also called when there is none. */
  protected abstract clearQuestion(): void;

  /** Hides an item shortly before the next one comes. */
  protected darken(): void {
    this.clearQuestion();
  }

  /** Reads the slot's own settings. Those that it doesn't have go back to the kind's default. */
  protected takeSetting(_setting: QuestionTemplate): void {}

  /** Parts of the question that are shown one after another. */
  protected get items(): readonly string[] {
    return this.question.qa;
  }

  /** Whether the pupil can answer while the question is shown. */
  protected get answersWhileShown(): boolean {
    return this.untimed;
  }

  /** Show and hide the controls for the answer, and forget an answer that was begun. */
  protected abstract showAnswerArea(): void;
  protected abstract hideAnswerArea(): void;
  protected abstract clearAnswer(): void;

  get question(): PaperQuestion {
    return this.exam.questions[this.exam.current]!;
  }

  /** All questions that are asked together. */
  get asked(): readonly PaperQuestion[] {
    const { questions, current, spans } = this.exam;
    return questions.slice(current, current + spans[current]!);
  }

  get setting(): QuestionTemplate {
    return this.exam.templateSettings[this.exam.current]!;
  }

  /** True if the question stays visible until it is answered. */
  get untimed(): boolean {
    return this.time < 0;
  }

  /** Free part of the screen for the question, beside the keypad if there is one. */
  get room(): Room {
    const { wholeRoom } = this;
    return { ...wholeRoom, width: wholeRoom.width + EDGES.side - Math.max(EDGES.side, this.paddingRight) };
  }

  /** The same free part without a keypad. */
  get wholeRoom(): Room {
    const { side } = EDGES;
    const { left, top, bottom } = this.margins;
    return { x: left, y: top, width: stage.width - left - side, height: stage.height - top - bottom };
  }

  protected get margins(): { left: number; top: number; bottom: number } {
    const { left = 0, top = 0, bottom = 0 } = this.exam.margins ?? {};
    return {
      left: Math.max(EDGES.side, left),
      top: Math.max(EDGES.top, top),
      bottom: Math.max(EDGES.bottom, bottom),
    };
  }

  // ---- called by the page

  /** Called once, after the view has been created. */
  init(exam: TemplateController): void {
    this.exam = exam;
    this.set({ left: 0, right: 0, top: 0, bottom: 0, visible: false, mouseThrough: true });
    replaceTextAll(this);
    this.eventInit();
    this.layout();
  }

  protected eventInit(): void {
    this.btnAgainNode.on('press', this, this.onBtnAgainClick);
  }

  /** Places everything. Called again when the screen changes its size, also while a question is shown. */
  layout(): void {
    const { x, y, width, height } = this.room;
    this.askNode?.set({ x: x + width / 2, y, width: Math.min(ASK_WIDTH, width) });
    this.btnAgainNode.set({ x: x + width / 2, y: y + height - 140 });
    if (this.speech) this.placeGuide();
  }

  start(setting: QuestionTemplate, index = this.exam.current): void {
    this.exam.current = index;
    this.time = Number(setting.time) || -1;
    this.answerMode = setting.answerMode ?? 'default';
    this.canShowAgainTime = setting.showAgainTime ?? 1;
    this.timeLimit = setting.timeLimit ?? 1;
    this.qt = this.question.t;
    this.takeSetting(setting);
    this.playing = true;
    this.clearAnswer();
    this.show();
    this.startLimits();
    this.restart();
  }

  /** Resets everything to the state before `start`. No timer, sound or picture of the question is left. */
  stop(): void {
    this.playing = false;
    timers.clear(this);
    this.clearQuestion();
    this.hideAnswerArea();
    this.clearAnswer();
    this.doAgainTime = 0;
    this.canDoAgain = true;
    this.unlockReply();
    this.hide();
  }

  show(): void {
    this.visible = true;
  }

  hide(): void {
    this.visible = false;
  }

  /** Changes how long an item is shown. Numbers that flash change from the next one on. */
  changeTime(time: number): void {
    this.time = time;
  }

  lockReply(): void {
    this.isReplyLocked = true;
  }

  unlockReply(): void {
    this.isReplyLocked = false;
  }

  /** Hides the question while the page's time stands still. */
  pause(): void {
    this.hide();
  }

  /** Shows the question again, where it stopped. */
  resume(): void {
    this.show();
  }

  // ---- the mascot on the page's progress

  /** The mascot's mood, and whether it is large. `undefined` hides the mascot, because numbers come and go. */
  protected get stance(): Stance | undefined {
    return this.untimed || this.isComplete ? ['happy', false] : undefined;
  }

  /** Words of the mascot, in place of the question. */
  protected get speech(): Speech | undefined {
    return undefined;
  }

  protected placeGuide(): void {
    const { stance, speech, btnAgainNode } = this;
    const { guide } = this.exam;
    if (!guide || !this.playing) return;
    if (!stance) return guide.leave();
    guide.stand(...stance);
    if (!speech) return;
    const isRepeatable = btnAgainNode.visible;
    const room = guide.isAlone ? this.wholeRoom : this.room;
    const top = speakFrom(guide, room, speech, isRepeatable ? btnAgainNode.height + AGAIN : 0);
    if (isRepeatable) btnAgainNode.y = top - btnAgainNode.height - AGAIN;
  }

  // ---- the question

  /** Presents the question from its first item. */
  restart(): void {
    this.begin();
    if (this.untimed) this.renderingAutoNext();
    else timers.once((!this.doAgainTime && this.exam.lead) || LEAD, this, this.renderingAutoNext);
  }

  /** Prepares the screen for the first item. */
  protected begin(): void {
    this.current = -1;
    this.isComplete = false;
    this.hideAnswerArea();
    if (this.answersWhileShown) this.showAnswerArea();
    this.placeGuide();
  }

  /** Shows the next item. Returns false if there is none. */
  renderingAutoNext(): boolean {
    if (!this.playing) return false;
    const next = this.current + 1;
    const item = this.items[next];
    if (item === undefined) {
      this.renderingComplete();
      return false;
    }
    this.current = next;
    this.renderItem(item);
    return true;
  }

  protected renderItem(item: string): void {
    const time = this.rendering(item, this.current);
    if (this.untimed) return;
    if (typeof time === 'number') return timers.once(time, this, this.renderingAutoNext);
    const turn = { ms: this.time, pause: this.setting.interval, index: this.current, count: this.items.length };
    flash(this, turn, this.darken, this.renderingAutoNext);
  }

  /** Starts the slot's time for reading. A question that stays visible may have a time for writing instead. */
  protected startLimits(staysVisible = this.untimed): void {
    const { readTimes = -1, writeTimes = -1 } = this.setting;
    this.exam.onstartTimer(readTimes, staysVisible ? writeTimes : -1);
  }

  /** Starts the slot's time for writing, because the question is over. */
  protected startWriting(): void {
    this.exam.onstartTimer(-1, this.setting.writeTimes ?? -1);
  }

  /** Removes the question, so that the pupil can answer. */
  renderingComplete(): void {
    if (!this.playing || this.isReplyLocked) return;
    this.isComplete = true;
    // Stops the remaining items, because the time for reading may have ended before the last one.
    timers.clear(this);
    this.startWriting();
    this.clearQuestion();
    this.showAnswerArea();
    this.showAgain();
    if (this.askNode) this.askNode.visible = true;
    this.placeGuide();
  }

  /** Shows the button that repeats the question, if repeating is allowed. */
  protected showAgain(): void {
    this.btnAgainNode.visible =
      !this.isReplyLocked &&
      this.exam.canDoAgain &&
      this.exam.profile.mayRepeat() &&
      this.canDoAgain &&
      this.canShowAgainTime > this.doAgainTime;
  }

  onBtnAgainClick(): void {
    if (!this.isOpen()) return;
    playKey();
    this.doAgainTime++;
    this.exam.doAgain();
    this.startLimits();
    this.restart();
  }

  /** Whether the pupil can still do something about the question. Answers that come too late are logged. */
  protected isOpen(): boolean {
    if (this.isReplyLocked) console.info('[TemplateView] 锁定回答，禁止作答');
    return this.playing && !this.isReplyLocked;
  }
}
