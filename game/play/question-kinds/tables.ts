import {
  isTableRight,
  operationTerms,
  tableSums,
  type TabulationQuestion,
  type TableAnswer,
} from '../../../protocol/sums';
import type { Button } from '../../../engine';
import type { KeyName } from '../../abacus/keypad';
import { $_color } from '../../kit/contest';
import { designOf, quicklyAdaptfontSize, t } from '../../kit/fit';
import { thousandSeparator } from '../../kit/format';
import { $_configs } from '../../kit/records';
import { resultNote, writeCalculation } from '../../question';
import { Tile } from '../../ui';
import { AnswerTable, operationPlan, sumPlan, type TablePlan } from '../grids';
import { templateScreen } from './screen';
import { TemplateView } from './template';
import { askForAnswer } from './typed-answer';

const isColour = (text: unknown): text is string => /^#[\da-f]{6}$/i.test(String(text));

/** Shows a table beside the keypad until each of its cells is filled. */
abstract class TableTemplate extends TemplateView {
  static override uiView = templateScreen({ keypad: {} });

  protected override readonly places = new AnswerTable();
  /** True once the table is ready. Changes of its cells then come from the pupil and are stored. */
  private isFilling = false;
  /** Button in place of the typed answer, while no cell is being filled. */
  private readonly nextTable = new Tile({ name: 'nextTable', words: '下一题', look: 'goldNight', visible: false });

  protected abstract plan(): TablePlan;

  /** Tables stay until they are filled, even if the slot has a time limit. */
  override get untimed(): boolean {
    return true;
  }

  protected override eventInit(): void {
    super.eventInit();
    this.insert(this.places.set({ name: 'tableBox' }), 0);
    this.keyboardNode!.add(this.nextTable);
    this.nextTable.on('click', this, () => this.confirm());
  }

  protected override scaleKeyboard(): void {
    super.scaleKeyboard();
    const { x, y, width, height } = this.keyboardReplyNode!;
    this.nextTable.set({ x, y, width, height, size: 60 });
  }

  protected override filled(): void {
    if (!this.exam.profile.asksNextTable) return super.filled();
    this.places.rest();
    this.reply('');
    this.isFull = true;
  }

  private set isFull(isFull: boolean) {
    this.nextTable.visible = isFull;
    this.keyboardNode!.child<Button>('keyboardBtnOkNode')!.disabled = isFull;
  }

  protected override onChoose(text: string): void {
    this.isFull = false;
    super.onChoose(text);
  }

  override onKeyboardBtnClick(key: KeyName): void {
    if (!this.nextTable.visible) return super.onKeyboardBtnClick(key);
    if (this.isOpen()) askForAnswer('请先点击你要填写的位置');
  }

  override lockReply(): void {
    super.lockReply();
    this.isFull = false;
  }

  override handIn(): void {
    if ([...this.places.typed.values()].some(Boolean)) this.confirm(undefined, true);
  }

  override layout(): void {
    super.layout();
    this.places.place(this.room);
  }

  protected override get items(): readonly string[] {
    return [''];
  }

  protected override rendering(): void {
    const kept = this.exam.keptCells?.();
    const { bgColor, fontColor } = $_configs.userset;
    const [ground, digits] = [bgColor?.color, fontColor?.color];
    this.places.show(this.plan(), isColour(ground) && isColour(digits) ? { ground, digits } : undefined);
    if (kept) this.places.fill(kept.texts, kept.active);
    this.isFilling = true;
    const { asksNextTable } = this.exam.profile;
    if (asksNextTable && kept && !kept.active && !this.places.autoSelectNextCell()) this.filled();
  }

  protected override reply(val: string): void {
    super.reply(val);
    const { typed, active } = this.places;
    if (this.isFilling) this.exam.keepCells?.({ texts: Object.fromEntries(typed), active: active?.name });
  }

  protected override clearQuestion(): void {
    this.isFilling = this.isFull = false;
    this.places.clear();
  }

  /** The table stays visible, because it has to be filled. */
  override renderingComplete(): void {
    this.startWriting();
  }

  override get marksItself(): boolean {
    return true;
  }

  protected override markAnswers(): void {
    this.places.mark();
  }

  protected override get questionPlace(): undefined {
    return undefined;
  }

  override solve(isShown: boolean): boolean {
    this.places.solve(isShown);
    return true;
  }
}

/** Shows up to three sums side by side. The pupil adds up the columns, the rows and everything. */
export class Table extends TableTemplate {
  private get columns(): string[][] {
    return this.asked.map(({ qa }) => qa);
  }

  protected override plan(): TablePlan {
    return sumPlan(this.columns, t);
  }

  protected override get answer(): string {
    const a = [...tableSums(this.columns)].map(([name, sum]) => [name, thousandSeparator(sum)]);
    const answer: TableAnswer = { ua: Object.fromEntries(this.places.typed), a: Object.fromEntries(a) };
    return JSON.stringify(answer);
  }

  override isRight(val: string): boolean {
    return isTableRight(this.columns, val);
  }
}

/** Size of the line above the keypad that shows the calculation for the active cell. */
const STEP = { size: 64, height: 90 };

/** Shows a table that combines each number at the left with each number at the top. */
export class Tabulation extends TableTemplate {
  private get table(): TabulationQuestion {
    const { t, row = '', col = '', a } = this.question;
    return { t, row, col, a };
  }

  protected override plan(): TablePlan {
    return operationPlan(this.table);
  }

  protected override get answer(): string {
    return [...this.places.typed.values()].map((text) => text.replaceAll(',', '')).join();
  }

  protected override onChoose(text: string): void {
    super.onChoose(text);
    const { expected, index } = this.places;
    const cell = { t: this.table.t, q: operationTerms(this.table)[index]!, a: expected! };
    const note = this.keepDecimalsNode!;
    note.set({ font: 'tvhand', y: 164 - STEP.height, height: STEP.height, color: $_color.textColor });
    designOf(note).originFontSize = STEP.size;
    note.text = `${writeCalculation(cell)} ${resultNote(cell)}`.trim();
    quicklyAdaptfontSize(note, { isAcceptCN: true, autoWarp: false });
    note.visible = true;
  }
}
