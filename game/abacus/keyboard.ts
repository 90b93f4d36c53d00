import { Animation, Input, View, type Button, type Image, type Label } from '../../engine';
import { quicklyAdaptfontSize, replaceTextAll } from '../kit/fit';
import { thousandSeparator } from '../kit/format';
import { $_configs, $_params } from '../kit/records';
import { emptyAnswer, gameRules, pressKey, type Answer, type AnswerRules, type InputOrder } from './answer';
import { corrections } from './corrections';
import { bindKeys, gameKeypad, makeRoomForWords, REPLY_LEAST, REPLY_MARGIN, type KeyName } from './keypad';
import { inputOrder } from './order';
import { playKey } from './sounds';

/** Place of the seal at the free end of the reply field. */
const SEAL = { edge: 80, scale: 0.6 };

/**
 * Keypad of the pages with calculations, practice and level tests. It doesn't mark answers. The page listens to the
 * click of the OK key, reads `val`, and calls `reset` before the next question.
 */
export class Keyboard extends View {
  static override uiView = gameKeypad();

  declare keyboardNode: View;
  declare keyboardBg: Image;
  declare tipLabel: Label;
  /** Field that shows the answer. A page with several fields sets this to the one that is being filled. */
  declare keyboardReplyNode: (Input | Label) & { text: string };
  declare keyboardBtnOkNode: Button;

  /** The answer without separators, or "0" while nothing has been typed. */
  val = '0';
  private seal?: Animation;
  /** True from OK until `reset`. */
  locked = false;
  /** Rules for what the keys do. Each key that has changed the answer emits 'typed'. */
  protected readonly rules: AnswerRules = gameRules;
  /** Returns the question's type, which decides the input order. */
  questionType: () => unknown = () => $_params.type;

  constructor() {
    super();
    makeRoomForWords(this.keyboardNode);
    replaceTextAll(this);
    bindKeys(this.keyboardNode, this, this.press);
    this.keyboardBtnOkNode.on('click', this, this.onClickOkBtn).disabled = true;
  }

  reset(): void {
    this.locked = false;
    if (this.seal) this.seal.visible = false;
    this.display(emptyAnswer(this.rules));
  }

  /** Continues with an answer that was typed before. */
  setVal(val: string): void {
    this.getInputOrder();
    this.display(val ? { val, reply: thousandSeparator(val) } : emptyAnswer(this.rules));
  }

  /** Returns the order in which the digits are typed. Also moves the reply to the side where they appear. */
  getInputOrder(): InputOrder {
    const order = inputOrder(this.questionType(), $_configs.userset.inputOrder);
    const reply = this.keyboardReplyNode;
    reply.align = order;
    return order;
  }

  press(key: KeyName): void {
    // OK counts when the finger is lifted, at the same moment as for the page.
    if (corrections.takes(key, this.locked) || this.locked || key === 'ok') return;
    const reply = this.keyboardReplyNode;
    // Keeps the order in which the answer was begun, even if the pupil's settings arrive only now.
    const order = reply.text ? (reply.align === 'right' ? 'right' : 'left') : this.getInputOrder();
    const answer = pressKey(this.rules, { val: this.val, reply: String(reply.text) }, key, order);
    if (!answer) return;
    this.display(answer);
    this.emit('typed');
    playKey();
  }

  /** Puts a seal on the typed answer itself, because the right one may be shown elsewhere. `reset` removes the seal. */
  markAnswer(isRight: boolean): void {
    const field = this.keyboardReplyNode;
    const seal = (this.seal ??= new Animation());
    if (!seal.parent) this.add(seal.set({ name: 'seal', anchorX: 0.5, anchorY: 0.5, scale: SEAL.scale }));
    const { x, y } = field.toStage(field.align === 'right' ? SEAL.edge : field.width - SEAL.edge, field.height / 2);
    seal.set({ source: isRight ? 'common/right' : 'common/wrong', visible: true, ...this.fromStage(x, y) });
    seal.play();
  }

  private onClickOkBtn(): void {
    // All other answers have the sounds of right and wrong.
    if (this.val === '0') playKey();
    this.locked = true;
  }

  protected display({ val, reply }: Answer): void {
    this.val = val;
    const field = this.keyboardReplyNode;
    field.text = reply;
    const room = { max_width: field.width - 2 * REPLY_MARGIN, min_size: REPLY_LEAST };
    quicklyAdaptfontSize(field, { isAcceptCN: true, autoWarp: false, ...room });
    // Any touch removes the caret, so it is set again.
    if (field instanceof Input) field.focus();
    // A sign or a point alone is no answer.
    this.keyboardBtnOkNode.disabled = !/\d/.test(reply);
  }
}

/** A keypad for numbers without a sign. */
export class PlainKeyboard extends Keyboard {
  static override uiView = gameKeypad({ sign: false });
}
