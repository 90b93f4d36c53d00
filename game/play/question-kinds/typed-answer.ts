import { clock, stage, type Box, type Input, type Label } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { questionKindOf } from '../../../protocol/kinds';
import type { QuestionTemplate } from '../../../protocol/records';
import { emptyAnswer, paperRules, pressKey, type AnswerRules, type InputOrder } from '../../abacus/answer';
import { corrections } from '../../abacus/corrections';
import { arrangeKeys, bindKeys, REPLY_LEAST, REPLY_MARGIN, type KeyName } from '../../abacus/keypad';
import { inputOrder } from '../../abacus/order';
import { playKey } from '../../abacus/sounds';
import { quicklyAdaptfontSize, t } from '../../kit/fit';
import { thousandSeparator } from '../../kit/format';
import { GApi } from '../../kit/GApi';
import { $_configs } from '../../kit/records';
import { isApproximate, isRoundingOff, resultNote } from '../../question';
import { narrowScale, sideEdge, type Option, type Text } from '../../ui';
import type { PaperQuestion, TemplateController } from './controller';
import { EDGES, QuestionCourse } from './course';

/** Milliseconds after OK in which a second tap on it is ignored. */
export const SECOND_TAP = 1000;
const FIELD_WIDTH = 710;
/** Height of the empty part above the keypad's panel. */
const PANEL_TOP = 160;

/**
 * Fields for an answer with several parts, which the keypad fills one after another. Emits 'choose' with the text of
 * each field that becomes active.
 */
export interface AnswerPlaces extends Box {
  type(text: string): void;
  /** Activates the first empty field. Returns false if there is none. */
  autoSelectNextCell(): boolean;
  /** Activates the next field, or the previous one with -1. After the last field comes the first. */
  selectNext(step: number): void;
}

type Request = '请输入答案' | '请先选答案' | '请先点击你要填写的位置';

/** Lets the app tell a pupil who hasn't given an answer yet, or hasn't chosen a field. */
export function askForAnswer(words: Request = '请输入答案'): void {
  const message = { type: 'error', message: t(words), duration: 3000, showClose: true };
  void GApi.post('message', JSON.stringify(message));
}

/** A question whose answer is typed into one or several fields, or given with one of two buttons. */
export abstract class TypedAnswer extends QuestionCourse {
  declare keyboardNode?: Box;
  declare keyboardReplyNode?: Input;
  declare keepDecimalsNode?: Label;
  declare askText?: Text;
  declare divisible?: Option;
  declare indivisible?: Option;

  replyVal = '';
  protected readonly rules: AnswerRules = paperRules;
  protected readonly places?: AnswerPlaces;
  private order: InputOrder = 'left';
  /** When the keypad went on to the next field. */
  private wentOnAt = -Infinity;

  /** Hands in the answer. Default: what was typed. */
  abstract confirm(val?: string): void;

  /** The question whose answer is being given. */
  protected get answered(): PaperQuestion {
    return this.question;
  }

  /** The answer as far as it has been given. */
  protected get answer(): string {
    return this.replyVal;
  }

  /** True if the answer is "E" (can be divided) or "N" (can't). */
  get divide4EN(): boolean {
    return !!this.divisible && /^[EN]$/.test(this.answered.a);
  }

  /** Horizontal centre of the keypad, or of the buttons in its place. */
  protected get beside(): number {
    return stage.width - this.paddingRight / 2;
  }

  override init(exam: TemplateController): void {
    if (this.keyboardReplyNode) this.keyboardReplyNode.fontSize = tokens.type.size.answer;
    super.init(exam);
  }

  override start(setting: QuestionTemplate, index?: number): void {
    for (const choice of [this.divisible, this.indivisible]) choice?.set({ state: 'open' });
    super.start(setting, index);
    // Keys count immediately. Everything else can be tapped by mistake, for example to correct the last answer.
    for (const node of this.keyboardNode ? [this.divisible, this.indivisible] : [this]) node?.renew();
  }

  override layout(): void {
    this.scaleKeyboard();
    super.layout();
    const { beside, room } = this;
    this.divisible?.set({ x: beside, y: room.y + 230 });
    this.indivisible?.set({ x: beside, y: room.y + 390 });
  }

  override lockReply(): void {
    super.lockReply();
    this.keyboardReplyNode?.blur();
  }

  protected override clearAnswer(): void {
    this.reply('');
  }

  protected override showAnswerArea(): void {
    const { divide4EN } = this;
    if (this.keyboardNode) this.keyboardNode.visible = !divide4EN;
    if (!divide4EN) this.keyboardReplyNode?.focus();
    this.getInputOrder();
    this.showNote();
    this.askText?.set({ words: divide4EN ? '能整除吗？' : '答案是多少？' });
    for (const choice of [this.divisible, this.indivisible]) choice?.set({ visible: divide4EN });
  }

  /** Removes a number that was begun, because the pupil types it anew. Beads on boards stay. */
  override onBtnAgainClick(): void {
    if (this.keyboardNode && !this.isReplyLocked) this.clearAnswer();
    super.onBtnAgainClick();
  }

  protected override hideAnswerArea(): void {
    this.keyboardReplyNode?.blur();
    for (const node of [this.keyboardNode, this.divisible, this.indivisible, this.askNode, this.btnAgainNode])
      if (node) node.visible = false;
  }

  private showNote(): void {
    const { keepDecimalsNode: note, noteWords } = this;
    if (!note) return;
    note.set({ text: noteWords, visible: noteWords !== '' });
    // On a small keypad the note takes some of the keys' height.
    this.scaleKeyboard();
    quicklyAdaptfontSize(note, { isAcceptCN: true, autoWarp: false, max_width: note.width });
  }

  private get noteWords(): string {
    const { answered, setting } = this;
    const question = { t: answered.t, q: answered.qa.join(), a: answered.a };
    if (isApproximate(question) && !isRoundingOff(question)) return t('(答案保留两位小数)');
    const words = resultNote(question, {}, questionKindOf(setting.group)?.isSpoken);
    return words && `(${words})`;
  }

  protected override eventInit(): void {
    super.eventInit();
    this.places?.on('choose', this, this.onChoose);
    if (this.keyboardNode) bindKeys(this.keyboardNode, this, this.onKeyboardBtnClick);
    this.keyboardNode?.on('tab', this, (step: number) => this.isOpen() && this.places?.selectNext(step));
    if (this.exam.profile.okOn === 'click') {
      const ok = this.keyboardNode?.child('keyboardBtnOkNode');
      ok?.off('press', this).on('click', this, this.onKeyboardBtnClick, 'ok' as const);
    }
    // A field that another finger has just pressed is chosen first.
    for (const choice of [this.divisible, this.indivisible]) choice?.on('press', stage, stage.completeTaps);
    this.divisible?.on('press', this, this.divisibleClick, 'E' as const);
    this.indivisible?.on('press', this, this.divisibleClick, 'N' as const);
  }

  onKeyboardBtnClick(key: KeyName): void {
    if (corrections.takes(key, this.isReplyLocked) || !this.isOpen()) return;
    playKey();
    if (key === 'ok') {
      if (!this.places && corrections.isLate(this.replyVal, this.answered.a)) this.clearAnswer();
      else if (!/^[-.]*$/.test(this.replyVal)) this.enter();
      // A quick second tap was meant for the previous field.
      else if (clock.now() - this.wentOnAt > SECOND_TAP) this.refuseEmpty();
      return;
    }
    const shown = { val: this.replyVal, reply: thousandSeparator(this.replyVal) };
    // Keeps the order in which the answer was begun, even if the pupil's settings arrive only now.
    const answer = pressKey(this.rules, shown, key, this.replyVal ? this.order : this.getInputOrder());
    if (answer) this.reply(answer.val);
  }

  /** Goes on to the next empty field, or ends the answer if there is none. */
  private enter(): void {
    if (this.places?.autoSelectNextCell()) this.wentOnAt = clock.now();
    else this.filled();
  }

  /** Called when all fields are filled. */
  protected filled(): void {
    this.confirm();
  }

  /** Loads the text of a chosen field, so that the pupil can correct it. */
  protected onChoose(text: string): void {
    this.reply(text);
  }

  /** Returns the order in which the digits are typed. Also moves the reply to the side where they appear. */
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
    // If two questions are asked together, a double tap mustn't answer both.
    (kind === 'E' ? this.divisible : this.indivisible)?.renew();
  }

  protected refuseEmpty(words: Request = '请输入答案'): void {
    if (this.exam.profile.emptyAnswer === 'alert') GApi.alert(t(words));
    else askForAnswer(words);
  }

  /** Sets the answer typed so far. */
  protected reply(val: string): void {
    this.replyVal = val || emptyAnswer(this.rules).val;
    this.places?.type(val);
    const field = this.keyboardReplyNode;
    if (!field) return;
    field.text = thousandSeparator(val);
    this.fitReply();
  }

  protected fitReply(taken = 0): void {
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
    // Wide phones have round corners, so their edges stay free.
    const margin = sideEdge(24);
    const { foot } = this.exam.margins ?? {};
    if (foot) {
      const height = stage.height - top - foot;
      const width = Math.min(height, (FIELD_WIDTH + 60) * narrowScale());
      arrangeKeys(panel, { x: stage.width - margin - width, y: top, width, height }, { theme: 'night' });
      this.paddingRight = width + margin + 24;
      return;
    }
    const free = (stage.height - 1080 * scale) / 4;
    panel.set({ scale, right: margin, top: Math.max(free, top - PANEL_TOP * scale) });
    this.paddingRight = Math.round((panel.width + 22) * scale + margin);
  }
}
