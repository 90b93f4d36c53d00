import { clock, stage, type Box, type Input, type Label } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { questionKindOf } from '../../../protocol/kinds';
import { emptyAnswer, paperRules, pressKey, type AnswerRules, type InputOrder } from '../../abacus/answer';
import { arrangeKeys, bindKeys, REPLY_LEAST, REPLY_MARGIN, type KeyName } from '../../abacus/keypad';
import { inputOrder } from '../../abacus/order';
import { playKey } from '../../abacus/sounds';
import { quicklyAdaptfontSize, t } from '../../kit/fit';
import { thousandSeparator } from '../../kit/format';
import { GApi } from '../../kit/GApi';
import { $_configs } from '../../kit/records';
import { isAbout, isRoundingOff, resultNote } from '../../question';
import { isWide, narrowScale, sideEdge, type Option, type Text } from '../../ui';
import type { PaperQuestion, TemplateController } from './controller';
import { EDGES, QuestionCourse } from './course';

/** How soon after OK another one means the same. */
const SECOND_TAP = 1000;
const FIELD_WIDTH = 710;
/** Above the keypad's panel its box is empty. */
const PANEL_TOP = 160;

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

/** A question whose answer is typed on the keypad, in one place or several, or given with one of two buttons. */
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
  /** When the last of several places was left for the next one. */
  private wentOnAt = -Infinity;

  /** What was typed is the answer. */
  abstract confirm(val?: string): void;

  /** The one whose answer is being given. */
  protected get answered(): PaperQuestion {
    return this.question;
  }

  /** The answer as far as it was given. */
  protected get answer(): string {
    return this.replyVal;
  }

  /** The answer is "E" (can be divided) or "N" (can't). */
  get divide4EN(): boolean {
    return !!this.divisible && /^[EN]$/.test(this.answered.a);
  }

  /** The middle of the keypad, or of what stands in its place. */
  protected get beside(): number {
    return stage.width - this.paddingRight / 2;
  }

  override init(exam: TemplateController): void {
    if (this.keyboardReplyNode) this.keyboardReplyNode.fontSize = tokens.type.size.answer;
    super.init(exam);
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
    this.askText?.set({ words: divide4EN ? '够除吗？' : '答案是多少？' });
    for (const choice of [this.divisible, this.indivisible]) choice?.set({ visible: divide4EN, state: 'open' });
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
    // On a small keypad it takes some of the keys' room.
    this.scaleKeyboard();
    quicklyAdaptfontSize(note, { isAcceptCN: true, autoWarp: false });
  }

  private get noteWords(): string {
    const { answered, setting } = this;
    const question = { t: answered.t, q: answered.qa.join(), a: answered.a };
    if (isAbout(question) && !isRoundingOff(question)) return t('(答案保留两位小数)');
    const words = resultNote(question, {}, questionKindOf(setting.group)?.isSpoken);
    return words && `(${words})`;
  }

  protected override eventInit(): void {
    super.eventInit();
    this.places?.on('choose', this, this.onChoose);
    if (this.keyboardNode) bindKeys(this.keyboardNode, this, this.onKeyboardBtnClick);
    if (this.exam.profile.okOn === 'click') {
      const ok = this.keyboardNode?.child('keyboardBtnOkNode');
      ok?.off('press', this).on('click', this, this.onKeyboardBtnClick, 'ok' as const);
    }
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
    const answer = pressKey(this.rules, shown, key, this.replyVal ? this.order : this.getInputOrder());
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

  protected refuseEmpty(): void {
    if (this.exam.profile.emptyAnswer === 'alert') void GApi.post('alert', t('请输入答案'));
    else askForAnswer();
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
    // Phones with round corners are wide: their edges stay free.
    const margin = sideEdge(24);
    const { foot } = this.exam.margins ?? {};
    if (foot && isWide()) {
      const size = stage.height - top - foot;
      arrangeKeys(panel, { x: stage.width - margin - size, y: top, width: size, height: size }, { theme: 'night' });
      this.paddingRight = size + margin + 24;
      return;
    }
    const free = (stage.height - 1080 * scale) / 4;
    panel.set({ scale, right: margin, top: Math.max(free, top - PANEL_TOP * scale) });
    this.paddingRight = Math.round((FIELD_WIDTH + 60) * scale + margin);
  }
}
