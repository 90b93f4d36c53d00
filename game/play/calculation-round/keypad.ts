import { corrections } from '../../abacus/corrections';
import { Keyboard, PlainKeyboard } from '../../abacus/keyboard';
import { arrangeKeys } from '../../abacus/keypad';
import { stage } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { Question } from '../../../protocol/records';
import { asksFor, sortOf } from '../../../protocol/sorts';
import { designOf, quicklyAdaptfontSize, t } from '../../kit/fit';
import { isProduct, isRoundingOff, placesOf, resultNote } from '../../question';
import type { GameParams } from './params';
import type { AnswerDevice } from './types';

const EDGE = 15;
const NOTE = 64;
/** Keys in two rows below the answer fields, for screens whose height is at least `ratio` times their width. */
const LOW = { height: 480, reply: 124, ratio: 0.7 };

/** The keypad at the bottom right, with a note when answers have to be rounded. */
export class KeypadDevice implements AnswerDevice {
  readonly node: Keyboard;
  readonly room: number;
  readonly low: number = 0;
  onType?: (typed: string) => void;
  /** Type of the current question. A round may have sums and quotients, whose digits are typed in different orders. */
  private type: string;
  solution = '';
  /** True once `note()` was called. The keypad's own notes are then no longer shown. */
  private isNoted = false;

  constructor(
    private readonly params: GameParams,
    answer: (typed: string) => void,
    /** True for questions that are answered together. Their answer fields need the screen's whole width. */
    private readonly isWide = false,
    /** Whether all questions with decimals have a note, as in level tests. */
    private readonly notesDecimals = false,
  ) {
    // Numbers to remember have no sign, so the plain keypad is enough.
    const node = params.type === 'number' ? new PlainKeyboard() : new Keyboard();
    this.node = node;
    node.set({ name: 'keyboard', right: EDGE, bottom: EDGE, visible: false });
    this.type = params.type;
    // This page's tables are filled from the highest place, whatever the pupil's setting is.
    const isTable = isWide && params.mode === 'table';
    node.questionType = () => (isTable ? '' : this.type);
    node.keyboardBtnOkNode.on('click', this, () => {
      if (corrections.isLate(this.typed, this.solution)) return this.reset();
      node.keyboardBtnOkNode.disabled = true;
      answer(this.typed);
    });
    node.on('typed', this, () => this.onType?.(this.typed));
    this.room = node.width + EDGE;
    node.tipLabel.visible = false;
    // If there is room below the answer fields, the keys go there.
    if (!isWide || stage.height < LOW.ratio * stage.width) return;
    this.room = 0;
    this.low = LOW.height + EDGE;
    node.on('resize', this, () =>
      arrangeKeys(
        node.keyboardNode,
        { x: 0, y: 0, width: node.width, height: node.height },
        { theme: 'night', reply: LOW.reply },
      ),
    );
    node.set({ left: EDGE, height: LOW.height });
  }

  /** The typed answer. A sign or point alone is returned as it is, because the keypad's `val` would make it 0. */
  get typed(): string {
    const { val, keyboardReplyNode } = this.node;
    return /\d/.test(keyboardReplyNode.text) ? val : keyboardReplyNode.text;
  }

  show(question?: Question): void {
    this.type = question?.t || this.type;
    this.solution = (!this.isWide && question?.a) || '';
    // Moves the caret to where the first digit is typed.
    this.node.getInputOrder();
    if (question && !this.isNoted) this.write(this.noteOn(question));
    this.node.visible = true;
  }

  hide(): void {
    this.node.visible = false;
  }

  reset(): void {
    this.node.reset();
  }

  note(text: string): void {
    this.isNoted = true;
    const label = this.node.tipLabel;
    label.set({ font: 'tvhand', y: 30, height: 90, color: tokens.night.text });
    designOf(label).originFontSize = NOTE;
    this.write(text);
  }

  private write(text: string): void {
    const label = this.node.tipLabel;
    label.set({ text, visible: text !== '' });
    quicklyAdaptfontSize(label, { isAcceptCN: true, autoWarp: false });
  }

  edit(typed: string): void {
    this.node.setVal(typed);
  }

  /** Returns a note about the number of decimal places, for answers that may have some. */
  noteOn(question: Question): string {
    const { params } = this;
    const note = resultNote(question, params);
    if (sortOf(question.t)?.isBegun) return note;
    if (note && isRoundingOff(question, params)) {
      const places = String(placesOf(question, params));
      return t('要求保留【-x1-】位小数，以下四舍五入', { customize: [places], returnSelfIfCN: 'always' });
    }
    const hasPlaces = this.notesDecimals ? question.q.includes('.') : isProduct(question.q) && this.hasPlaces;
    return note || hasPlaces ? t('要求保留两位小数，以下四舍五入') : '';
  }

  private get hasPlaces(): boolean {
    const { type, decimal1, decimal2 } = this.params;
    const places = Math.abs(decimal1) + Math.abs(decimal2);
    return (places >= 2 && asksFor(type, 'multiply')) || (places >= 1 && asksFor(type, 'divide'));
  }
}
