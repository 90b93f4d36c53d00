import type { Node } from '../../engine';
import { timers } from '../../engine/timers';
import { Dispatcher, EventName } from '../kit/events';
import { thousandSeparator } from '../kit/format';
import { arcadeRules, emptyAnswer, pressKey, type AnswerKey } from './answer';
import { playKey } from './sounds';

type Key = Node & { disabled: boolean };
type Digit = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9;

/** The component of an arcade game's package that shows the answer and its keys. */
export interface AnswerBoxUI extends Record<`num_${Digit | 'dot' | 'del' | 'clear' | 'ok' | 'again'}`, Key> {
  visible: boolean;
  keyboardReplyNode: { text: string; font: string; fontSize: number };
  /** Its look: page 0 waits, 1 is glad, 2 comforts. */
  status: { page: number };
  win: { play(): void };
  lose: { play(): void };
}

const DIGITS: readonly Digit[] = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9];

/** Takes the typed answers of the arcade games. */
export class AnswerBoxView {
  val = '0';
  /** From OK until the next question. */
  locked = false;

  private okHandle?: () => void;
  private valHandle?: (value: string) => void;

  constructor(readonly ui: AnswerBoxUI) {}

  /** `valHandle` gets each change of the answer: '' while nothing is typed. */
  initWith(okHandle: () => void, valHandle?: (value: string) => void): void {
    const { ui } = this;
    this.okHandle = okHandle;
    this.valHandle = valHandle;
    for (const digit of DIGITS) ui[`num_${digit}`].on('press', this, this.press, `${digit}` as const);
    ui.num_dot.on('press', this, this.press, '.' as const);
    ui.num_del.on('press', this, this.press, 'del' as const);
    ui.num_clear.on('press', this, this.press, 'clear' as const);
    ui.num_ok.on('click', this, this.onClickOkBtn);
    ui.num_again.on('click', this, this.onClickAgainBtn);
    ui.keyboardReplyNode.font = 'tvhand';
    ui.keyboardReplyNode.fontSize = 80;
    ui.num_ok.disabled = true;
  }

  press(key: AnswerKey): void {
    if (this.locked) return;
    const { reply } = this;
    if (key === 'del' && !reply) return;
    const answer = pressKey(arcadeRules, { val: this.val, reply }, key);
    if (!answer) return;
    this.show(answer);
    playKey();
    this.valHandle?.(this.reply && this.val);
  }

  onClickOkBtn(): void {
    if (this.locked) return;
    this.locked = true;
    if (this.reply) this.okHandle?.();
    // Nothing typed: only the key is heard.
    else timers.once(playKey().duration, this, this.unlock);
  }

  /** The pupil wants to see the question once more; also after the answer. */
  onClickAgainBtn(): void {
    playKey();
    Dispatcher.dispatchEvent(EventName.ANSWERBOX_AGAIN);
  }

  /** For pages that hear a keyboard; the sign can only be typed on one. */
  onKeyDown(event: KeyboardEvent): void {
    if (!this.ui.visible) return;
    const digit = /^(?:Numpad|Digit)(\d)$/.exec(event.code)?.[1];
    const key = digit ?? keys[event.code];
    if (!key) return;
    event.preventDefault();
    event.stopPropagation();
    if (key === 'ok') this.onClickOkBtn();
    else this.press(key as AnswerKey);
  }

  reset(): void {
    timers.clear(this);
    this.locked = false;
    this.show(emptyAnswer(arcadeRules));
  }

  setVal(val: string): void {
    this.show({ val, reply: val === '0' ? '' : thousandSeparator(val) });
  }

  showIdle(): void {
    this.ui.status.page = 0;
  }

  showWin(): void {
    this.ui.status.page = 1;
    this.ui.win.play();
  }

  showLose(): void {
    this.ui.status.page = 2;
    this.ui.lose.play();
  }

  private unlock(): void {
    this.locked = false;
  }

  private get reply(): string {
    return this.ui.keyboardReplyNode.text;
  }

  private show({ val, reply }: { val: string; reply: string }): void {
    this.val = val;
    this.ui.keyboardReplyNode.text = reply;
    this.ui.num_ok.disabled = !reply;
  }
}

const keys: Record<string, AnswerKey | 'ok'> = {
  NumpadDecimal: '.',
  Period: '.',
  Backspace: 'del',
  Delete: 'del',
  Enter: 'ok',
  NumpadEnter: 'ok',
  NumpadSubtract: 'minus',
  Minus: 'minus',
};
