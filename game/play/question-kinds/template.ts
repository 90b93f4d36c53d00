import { Animation, Button, clock, stage, timers, View, type Box, type Input, type Label } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { isRight } from '../../../protocol/marking';
import type { QuestionTemplate } from '../../../protocol/records';
import { emptyAnswer, paperRules, pressKey, type InputOrder } from '../../abacus/answer';
import { bindKeys, REPLY_LEAST, REPLY_MARGIN, type KeyName } from '../../abacus/keypad';
import { inputOrder } from '../../abacus/order';
import { playKey } from '../../abacus/sounds';
import { quicklyAdaptfontSize, replaceTextAll, t } from '../../kit/fit';
import { thousandSeparator } from '../../kit/format';
import { GApi } from '../../kit/GApi';
import { $_configs } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { narrowScale, playMark, sideEdge } from '../../ui';
import { isRounded, type Room } from '../../question';
import type { PaperQuestion, TemplateController } from './controller';

/** How long mark and mascot show before the next question. */
const FEEDBACK = 1300;
/** The same when right and wrong are told only at the end of the paper. */
const NEUTRAL_FEEDBACK = 600;
/** Eyes need a moment before the first item that goes by itself. */
const LEAD = 400;
/** How soon after OK another one means the same. */
const SECOND_TAP = 1000;
/** Free at the top (back button, title, clock), at the bottom (progress) and at the sides. */
const EDGES = { top: 160, bottom: 150, side: 64 };
const FIELD_WIDTH = 710;
const ASK_WIDTH = 800;
/** Above the keypad's panel its box is empty. */
const PANEL_TOP = 160;
/** What the edge hides of the mascot that looks over it. */
const LEGS = 78;
/** What a mark takes of the reply field. */
const MARK = 130;

export type { Room };

/** Where a mark or the mascot stands. */
export interface Place {
  x: number;
  y: number;
  scale?: number;
  zOrder?: number;
}

/** Where an answer has several parts: the keypad fills one after another. Tells of every `choose` with the part's text. */
export interface AnswerPlaces extends Box {
  type(text: string): void;
  /** Goes on to the first empty one. False when none is left. */
  autoSelectNextCell(): boolean;
}

/** The app tells a pupil who has typed nothing yet, or not where. */
export function askForAnswer(words: '请输入答案' | '请先点击你要填写的位置' = '请输入答案'): void {
  const message = { type: 'error', message: t(words), duration: 3000, showClose: true };
  void GApi.post('message', JSON.stringify(message));
}

/**
 * A question kind: shows one question, takes its answer, tells right from wrong. The page makes one view of each kind
 * and starts it for every slot of that kind:
 *
 *   start -> restart -> rendering for each of `items` -> renderingComplete -> (answer) -> confirm -> feedback
 *     -> the page's confirmDone -> stop
 *
 * A kind gives `rendering` and `clearQuestion`, and its screen as `uiView` (see `screen.ts`). An item with a time goes by
 * itself; one without stays, and the answer is taken while it shows.
 */
export abstract class TemplateView extends View {
  static canAsk({ q, a }: PaperQuestion): boolean {
    return !!q && !!a;
  }

  declare keyboardNode?: Box;
  declare keyboardReplyNode?: Input;
  declare keepDecimalsNode?: Label;
  /** What stands in the question's place once the question is gone. */
  declare askNode?: Box;
  declare btnAgainNode: Button;
  declare divisible?: Button;
  declare indivisible?: Button;
  declare resultRightNode: Animation;
  declare resultWrongNode: Animation;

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
  replyVal = '';
  /** The question's type, such as "multiply". */
  qt = '';
  /** Between `start` and `stop`. */
  playing = false;
  protected readonly places?: AnswerPlaces;
  private order: InputOrder = 'left';
  /** When the last of several places was left for the next one. */
  private wentOnAt = -Infinity;

  private readonly fairyHappy = new Animation();
  private readonly fairySad = new Animation();

  /** Shows one item in place of the last one. May give the time that it needs, where that isn't `time`. */
  protected abstract rendering(item: string, index: number): number | void | Promise<void>;
  /** Takes the question off the screen; also called when there is none. */
  protected abstract clearQuestion(): void;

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

  isRight(val: string, question = this.question): boolean {
    return isRight(question.a, val, this.setting.group);
  }

  /** The answer to each of the questions that are asked at once. */
  mark(val: string): { u: string; right: boolean }[] {
    const right = this.isRight(val);
    return this.asked.map(() => ({ u: val, right }));
  }

  get question(): PaperQuestion {
    return this.exam.questions[this.exam.current]!;
  }

  /** All questions that are asked at once. */
  get asked(): readonly PaperQuestion[] {
    const { questions, current, spans } = this.exam;
    return questions.slice(current, current + spans[current]!);
  }

  /** The one whose answer is being given. */
  protected get answered(): PaperQuestion {
    return this.question;
  }

  /** The answer as far as it was given. */
  protected get answer(): string {
    return this.replyVal;
  }

  get setting(): QuestionTemplate {
    return this.exam.templateSettings[this.exam.current]!;
  }

  /** The question stays in view until it is answered. */
  get untimed(): boolean {
    return this.time < 0;
  }

  /** What was chosen shows by itself whether it was right: no seal is needed. */
  get marksItself(): boolean {
    return false;
  }

  /** The answer is "E" (can be divided) or "N" (can't). */
  get divide4EN(): boolean {
    return !!this.divisible && /^[EN]$/.test(this.answered.a);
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

  private get margins(): { left: number; top: number; bottom: number } {
    const { left = 0, top = 0, bottom = 0 } = this.exam.margins ?? {};
    return {
      left: Math.max(EDGES.side, left),
      top: Math.max(EDGES.top, top),
      bottom: Math.max(EDGES.bottom, bottom),
    };
  }

  /** The middle of the keypad, or of what stands in its place. */
  private get beside(): number {
    return stage.width - this.paddingRight / 2;
  }

  // ---- called by the page

  /** Once, after the view has been made. */
  init(exam: TemplateController): void {
    this.exam = exam;
    this.set({ left: 0, right: 0, top: 0, bottom: 0, visible: false, mouseThrough: true });
    this.fairyHappy.source = 'common/cheer';
    this.fairySad.source = 'common/oops';
    if (this.keyboardReplyNode) this.keyboardReplyNode.fontSize = tokens.type.size.answer;
    replaceTextAll(this);
    this.eventInit();
    this.layout();
  }

  /** Also after the screen has changed its size. A question that stands finds its new place. */
  layout(): void {
    this.scaleKeyboard();
    const { x, y, width, height } = this.room;
    this.askNode?.set({ x: x + width / 2, y, width: Math.min(ASK_WIDTH, width) });
    this.btnAgainNode.set({ x: x + width / 2, y: y + height - 140 });
    const { beside } = this;
    this.divisible?.set({ x: beside, y: y + 230 });
    this.indivisible?.set({ x: beside, y: y + 390 });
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
    this.reply('');
    this.show();
    this.restart();
  }

  /** Everything as it was before `start`: no timer, sound or picture of the question is left. */
  stop(): void {
    this.playing = false;
    timers.clear(this);
    this.clearQuestion();
    this.hideAnswerArea();
    for (const mark of [this.resultRightNode, this.resultWrongNode]) {
      mark.stop();
      mark.visible = false;
    }
    for (const fairy of [this.fairyHappy, this.fairySad]) {
      fairy.stop();
      fairy.remove();
    }
    this.reply('');
    this.doAgainTime = 0;
    this.canDoAgain = true;
    this.unlockReply();
    this.hide();
  }

  override destroy(): void {
    // They lie in the view only while they show.
    this.fairyHappy.destroy();
    this.fairySad.destroy();
    super.destroy();
  }

  show(): void {
    this.visible = true;
  }

  hide(): void {
    this.visible = false;
  }

  lockReply(): void {
    this.isReplyLocked = true;
    this.keyboardReplyNode?.blur();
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
    this.hideAnswerArea();
    if (this.answersWhileShown) this.showAnswerArea();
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
    const { interval = 0 } = this.setting;
    if (!next || !interval || this.untimed) this.renderItem(item);
    else {
      this.clearQuestion();
      timers.once(interval, this, this.renderItem, item);
    }
    return true;
  }

  private renderItem(item: string): void {
    const time = this.rendering(item, this.current);
    if (!this.untimed) timers.once(typeof time === 'number' ? time : this.time, this, this.renderingAutoNext);
  }

  /** The question is gone; now it is the pupil's turn. */
  renderingComplete(): void {
    if (!this.playing || this.isReplyLocked) return;
    this.clearQuestion();
    this.showAnswerArea();
    this.showAgain();
    if (this.askNode) this.askNode.visible = true;
  }

  protected showAnswerArea(): void {
    const { divide4EN } = this;
    if (this.keyboardNode) this.keyboardNode.visible = !divide4EN;
    if (!divide4EN) this.keyboardReplyNode?.focus();
    this.getInputOrder();
    if (this.keepDecimalsNode) this.keepDecimalsNode.visible = isRounded(this.answered.qa, this.answered.a);
    if (this.divisible) this.divisible.visible = divide4EN;
    if (this.indivisible) this.indivisible.visible = divide4EN;
  }

  protected hideAnswerArea(): void {
    this.keyboardReplyNode?.blur();
    for (const node of [this.keyboardNode, this.divisible, this.indivisible, this.askNode, this.btnAgainNode])
      if (node) node.visible = false;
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
    this.exam.doAgain(this);
    const { readTimes, writeTimes = -1 } = this.setting;
    if (readTimes !== undefined) {
      this.exam.onendTimer();
      this.exam.onstartTimer(readTimes, writeTimes);
    }
    this.restart();
  }

  // ---- the answer

  /** Whether the pupil may do something about the question. An answer that came too late is logged. */
  protected isOpen(): boolean {
    if (this.isReplyLocked) console.info('[TemplateView] 锁定回答，禁止作答');
    return this.playing && !this.isReplyLocked;
  }

  protected eventInit(): void {
    this.places?.on('choose', this, this.onChoose);
    if (this.keyboardNode) bindKeys(this.keyboardNode, this, this.onKeyboardBtnClick);
    if (this.exam.profile.okOn === 'click') {
      const ok = this.keyboardNode?.child('keyboardBtnOkNode');
      ok?.off('press', this).on('click', this, this.onKeyboardBtnClick, 'ok' as const);
    }
    this.btnAgainNode.on('press', this, this.onBtnAgainClick);
    this.divisible?.on('press', this, this.divisibleClick, 'E' as const);
    this.indivisible?.on('press', this, this.divisibleClick, 'N' as const);
  }

  onKeyboardBtnClick(key: KeyName): void {
    if (!this.isOpen()) return;
    playKey();
    if (key === 'ok') {
      if (!/^[-.]*$/.test(this.replyVal)) this.enter();
      // A second tap was meant for the place before.
      else if (clock.now() - this.wentOnAt > SECOND_TAP) this.refuseEmpty();
      return;
    }
    const shown = { val: this.replyVal, reply: thousandSeparator(this.replyVal) };
    // An answer goes on as it was begun, also when the pupil's settings come only now.
    const answer = pressKey(paperRules, shown, key, this.replyVal ? this.order : this.getInputOrder());
    if (answer) this.reply(answer.val);
  }

  /** What was typed is meant so: it is the answer, or there is more to fill in. */
  private enter(): void {
    if (this.places?.autoSelectNextCell()) this.wentOnAt = clock.now();
    else this.filled();
  }

  /** Nothing is left to fill in. */
  protected filled(): void {
    this.confirm();
  }

  /** The time of the whole part is up. Half a number is no answer, but a kind may have more to hand in. */
  handIn(): void {}

  /** Whatever a chosen place holds can be corrected. */
  protected onChoose(text: string): void {
    this.reply(text);
  }

  /** Also moves the reply to the side where the digits go in. */
  getInputOrder(): InputOrder {
    this.order = inputOrder(this.qt, $_configs.userset.inputOrder);
    if (this.keyboardReplyNode) this.keyboardReplyNode.align = this.order;
    return this.order;
  }

  divisibleClick(kind: 'E' | 'N'): void {
    if (!this.isOpen()) return;
    playKey();
    this.reply(kind);
    this.enter();
  }

  /** Hands the answer to the page, which marks it, and shows how it was. Any further answer is too late. */
  confirm(val = this.answer): void {
    if (this.isReplyLocked || !this.playing) return;
    this.lockReply();
    timers.clear(this, this.renderingAutoNext);
    this.btnAgainNode.visible = false;
    const { r } = this.exam.confirm(val, this);
    if (!this.exam.profile.feedback) return this.exam.confirmDone(this);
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

  private feedbackDone(): void {
    this.exam.confirmDone(this);
  }

  protected showMark(right: boolean): void {
    const mark = right ? this.resultRightNode : this.resultWrongNode;
    mark.set({ scale: 1, ...this.markPlace(), visible: true });
    mark.play();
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

  protected refuseEmpty(): void {
    if (this.exam.profile.emptyAnswer === 'alert') void GApi.post('alert', t('请输入答案'));
    else askForAnswer();
  }

  /** Sets the answer typed so far. */
  protected reply(val: string): void {
    this.replyVal = val || emptyAnswer(paperRules).val;
    this.places?.type(val);
    const field = this.keyboardReplyNode;
    if (!field) return;
    field.text = thousandSeparator(val);
    this.fitReply();
  }

  private fitReply(taken = 0): void {
    const field = this.keyboardReplyNode;
    if (!field) return;
    const room = field.width - 2 * REPLY_MARGIN - taken;
    const least = taken ? undefined : REPLY_LEAST;
    quicklyAdaptfontSize(field, { isAcceptCN: true, autoWarp: false, max_width: room, min_size: least });
  }

  protected scaleKeyboard(): void {
    const panel = this.keyboardNode;
    if (!panel) return;
    const top = Math.max(EDGES.top, this.exam.margins?.keys ?? this.margins.top);
    const scale = Math.min(narrowScale(), (stage.height - top) / (1080 - PANEL_TOP));
    // Phones with round corners are wide: their edges stay free.
    const margin = sideEdge(24);
    const free = (stage.height - 1080 * scale) / 4;
    panel.set({ scale, right: margin, top: Math.max(free, top - PANEL_TOP * scale) });
    this.paddingRight = Math.round((FIELD_WIDTH + 60) * scale + margin);
  }
}
