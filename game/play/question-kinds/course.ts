import { stage, timers, View, type Box, type Button } from '../../../engine';
import type { QuestionTemplate } from '../../../protocol/records';
import { playKey } from '../../abacus/sounds';
import { replaceTextAll } from '../../kit/fit';
import { flash, type Room } from '../../question';
import type { PaperQuestion, TemplateController } from './controller';
import { speakFrom, type Speech, type Stance } from './speech';

/** Eyes need a moment before the first item that goes by itself. */
const LEAD = 400;
/** Free at the top (back button, title, clock), at the bottom (progress) and at the sides. */
export const EDGES = { top: 160, bottom: 150, side: 64 };
const ASK_WIDTH = 800;
/** Between the button that repeats the question and what the mascot says. */
const AGAIN = 40;

/** A question's course: its items show one after another, then it is the pupil's turn, who may see it again. */
export abstract class QuestionCourse extends View {
  static canAsk({ q, a }: PaperQuestion): boolean {
    return !!q && !!a;
  }

  /** What stands in the question's place once the question is gone. */
  declare askNode?: Box;
  declare btnAgainNode: Button;

  exam!: TemplateController;
  /** From the answer to the next question: no keys, no redo. */
  isReplyLocked = false;
  /** Milliseconds that an item shows; -1 = until it is answered. */
  time = -1;
  /** What the keypad takes of the screen's width. */
  paddingRight = 0;
  /** "last": right and wrong aren't told after each answer. */
  answerMode: string | number = 'default';
  doAgainTime = 0;
  canDoAgain = true;
  /** How often the slot lets the pupil see the question again. */
  canShowAgainTime = 1;
  timeLimit = 1;
  /** The item that shows; -1 before the first. */
  current = -1;
  /** The question's type, such as "multiply". */
  qt = '';
  /** Between `start` and `stop`. */
  playing = false;
  /** All of the question has been shown. */
  isComplete = false;

  /** Shows one item in place of the last one. What moves gives the time that it needs; anything else flashes. */
  protected abstract rendering(item: string, index: number): number | void | Promise<void>;
  /** Takes the question off the screen; also called when there is none. */
  protected abstract clearQuestion(): void;

  /** Shortly before the next item comes. */
  protected darken(): void {
    this.clearQuestion();
  }

  /** The slot's own settings. What a slot doesn't say goes back to the kind's default. */
  protected takeSetting(_setting: QuestionTemplate): void {}

  /** What is shown one after another. */
  protected get items(): readonly string[] {
    return this.question.qa;
  }

  /** Whether keys or board work while the question shows. */
  protected get answersWhileShown(): boolean {
    return this.untimed;
  }

  /** What is used for the answer comes and goes; an answer that was begun is forgotten. */
  protected abstract showAnswerArea(): void;
  protected abstract hideAnswerArea(): void;
  protected abstract clearAnswer(): void;

  get question(): PaperQuestion {
    return this.exam.questions[this.exam.current]!;
  }

  /** All questions that are asked at once. */
  get asked(): readonly PaperQuestion[] {
    const { questions, current, spans } = this.exam;
    return questions.slice(current, current + spans[current]!);
  }

  get setting(): QuestionTemplate {
    return this.exam.templateSettings[this.exam.current]!;
  }

  /** The question stays in view until it is answered. */
  get untimed(): boolean {
    return this.time < 0;
  }

  /** The free part of the screen in which the question stands, beside the keypad if there is one. */
  get room(): Room {
    const { wholeRoom } = this;
    return { ...wholeRoom, width: wholeRoom.width + EDGES.side - Math.max(EDGES.side, this.paddingRight) };
  }

  /** The same while there is no keypad. */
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

  /** Once, after the view has been made. */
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

  /** Also after the screen has changed its size. A question that stands finds its new place. */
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
    this.restart();
  }

  /** Everything as it was before `start`: no timer, sound or picture of the question is left. */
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

  lockReply(): void {
    this.isReplyLocked = true;
  }

  unlockReply(): void {
    this.isReplyLocked = false;
  }

  /** The page's time stands still, and nobody looks at the question meanwhile. */
  pause(): void {
    this.hide();
  }

  /** The question goes on from where it stopped. */
  resume(): void {
    this.show();
  }

  // ---- the mascot on the page's progress

  /** What it does now, and whether it is large. `undefined`: it is away, because numbers come and go. */
  protected get stance(): Stance | undefined {
    return this.untimed || this.isComplete ? ['happy', false] : undefined;
  }

  /** What it says in place of the question. */
  protected get speech(): Speech | undefined {
    return undefined;
  }

  protected placeGuide(): void {
    const { stance, speech, btnAgainNode, room } = this;
    const { guide } = this.exam;
    if (!guide || !this.playing) return;
    if (!stance) return guide.leave();
    guide.stand(...stance);
    if (!speech) return;
    const isRepeatable = btnAgainNode.visible;
    const top = speakFrom(guide, room, speech, isRepeatable ? btnAgainNode.height + AGAIN : 0);
    if (isRepeatable) btnAgainNode.y = top - btnAgainNode.height - AGAIN;
  }

  // ---- the question

  /** Presents the question from its first item. */
  restart(): void {
    this.begin();
    if (this.untimed) this.renderingAutoNext();
    else timers.once(LEAD, this, this.renderingAutoNext);
  }

  /** The screen before the first item. */
  protected begin(): void {
    this.current = -1;
    this.isComplete = false;
    this.hideAnswerArea();
    if (this.answersWhileShown) this.showAnswerArea();
    this.placeGuide();
  }

  /** False when there was no further item. */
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

  /** The question is gone; now it is the pupil's turn. */
  renderingComplete(): void {
    if (!this.playing || this.isReplyLocked) return;
    this.isComplete = true;
    // The time for reading may be up before the last item.
    timers.clear(this);
    this.clearQuestion();
    this.showAnswerArea();
    this.showAgain();
    if (this.askNode) this.askNode.visible = true;
    this.placeGuide();
  }

  /** Offers to see the question again, where that is allowed. */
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
    const { readTimes, writeTimes = -1 } = this.setting;
    if (readTimes !== undefined) {
      this.exam.onendTimer();
      this.exam.onstartTimer(readTimes, writeTimes);
    }
    this.restart();
  }

  /** Whether the pupil may do something about the question. An answer that came too late is logged. */
  protected isOpen(): boolean {
    if (this.isReplyLocked) console.info('[TemplateView] 锁定回答，禁止作答');
    return this.playing && !this.isReplyLocked;
  }
}
