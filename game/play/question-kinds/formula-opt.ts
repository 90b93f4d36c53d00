import { stage, type Box, type Button, type Label, type Tree } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { choicesOf } from '../../../protocol/marking';
import { formulaList } from '../../../protocol/rhymes';
import type { QuestionTemplate } from '../../../protocol/records';
import { playKey } from '../../abacus/sounds';
import { $_color } from '../../kit/contest';
import { quicklyAdaptfontSize, t } from '../../kit/fit';
import { BigNumber, writeLine } from '../../question';
import { DoubleTap, narrowScale } from '../../ui';
import { goldButton, templateScreen } from './screen';
import { TemplateView, type Place } from './template';
import { sealFor, wrongSheet } from './wrong-sheet';

const { color, night } = tokens;
const LABEL_SIZE = 84;
/** Size of the question with its choices. */
const WIDTH = 1280;
const HEIGHT = 740;

const option = (index: number): Tree => ({
  type: 'Button',
  props: {
    name: `answer_${index}`,
    width: 620,
    height: 160,
    x: (index % 2) * 660,
    y: Math.floor(index / 2) * 200,
    skin: 'common/plate-night-normal',
    selectedSkin: 'common/option-night-selected',
    labelFont: 'title',
    labelSize: LABEL_SIZE,
    labelColors: [night.text, night.text, night.text, night.text].join(),
    labelPadding: '0,24,0,24',
  },
});

/** Free pixels at each side of the question, for mascot and mark. */
const BESIDE = 390;

/**
 * Shows four choices, of which any number may be right. They are the rhymes for a step, or sums with a given result.
 */
export class FormulaOpt extends TemplateView {
  static override uiView = templateScreen({
    child: [
      {
        type: 'Box',
        props: { var: 'questionBox', name: 'questionBox', width: WIDTH, height: 280 },
      },
      {
        type: 'Box',
        props: { var: 'sheets', width: WIDTH, height: 360, mouseEnabled: false },
      },
      {
        type: 'Box',
        props: { var: 'answerBox', name: 'answerBox', width: WIDTH, height: 360 },
        child: [0, 1, 2, 3].map(option),
      },
      {
        type: 'Box',
        props: { var: 'seals', width: WIDTH, height: 360, mouseEnabled: false },
      },
      goldButton('btnConfirm', { text: '确定', short: true }, { width: 320, bottom: 40, right: 64 }),
      {
        type: 'Label',
        props: {
          var: 'tisText',
          name: 'tisText',
          text: '(不定项选择题)',
          fontSize: 34,
          get color() {
            return $_color.baseLabelColor;
          },
          alpha: 0.75,
          width: 900,
          height: 50,
          align: 'center',
        },
      },
    ],
  });

  declare questionBox: Box;
  /** Dashed sheets below the choices. */
  declare sheets: Box;
  declare answerBox: Box;
  /** Ticks and crosses above the choices. */
  declare seals: Box;
  declare btnConfirm: Button;
  declare tisText: Label;

  protected override readonly hasOwnMarks = true;
  /** "formula" if the choices are rhymes. */
  modeType: string | number = '';
  readonly formulaList = formulaList;
  /** Values of the choices: types of rhymes, or sums. */
  private choices: string[] = [];
  private readonly taps = new DoubleTap();
  private readonly quesText = new BigNumber();

  protected override eventInit(): void {
    super.eventInit();
    this.questionBox.add(this.quesText);
    this.options.forEach((button, i) => button.on('press', this, this.onClickMusicAnswerOption, i));
    this.btnConfirm.on('click', this, this.onClickMusicConfirmAnswer);
  }

  override layout(): void {
    super.layout();
    const { x, y, width, height } = this.wholeRoom;
    const scale = Math.min(1, width / WIDTH, height / HEIGHT);
    const { questionBox, sheets, answerBox, seals, tisText } = this;
    questionBox.set({ y: y + 10 * scale });
    for (const box of [sheets, answerBox, seals]) box.y = y + 320 * scale;
    tisText.y = y + 686 * scale;
    for (const box of [questionBox, sheets, answerBox, seals, tisText])
      box.set({ scale, x: x + (width - box.width * scale) / 2 });
  }

  protected override takeSetting({ modeType = '' }: QuestionTemplate): void {
    this.modeType = modeType;
    this.btnConfirm.visible = !this.exam.watches;
    // The question stays until it is answered, even if the slot has a time limit.
    this.time = -1;
  }

  protected override markPlace(): Place {
    return { x: stage.width - 260 * narrowScale(), y: 310, scale: narrowScale() };
  }

  protected override get items(): readonly string[] {
    return [this.question.qa.join(',')];
  }

  protected override rendering(item: string): void {
    const { width: whole, height } = this.questionBox;
    const width = Math.min(whole, stage.width - 2 * BESIDE);
    this.quesText.showLong(this.formatQuesText(item), { x: (whole - width) / 2, y: 0, width, height }, 220);
    this.choices = choicesOf(this.question.o);
    this.setAnswerBoxText(this.choices.map((choice) => this.nameOf(choice)));
  }

  protected override clearQuestion(): void {
    this.sheets.destroyChildren();
    this.seals.destroyChildren();
    for (const button of this.options)
      button.set({
        selected: false,
        disabled: false,
        skin: 'common/plate-night-normal',
        labelColors: colors(night.text),
      });
  }

  protected override get questionPlace() {
    const { x, y, width, height, scale } = this.questionBox;
    return { x, y, width: width * scale, height: height * scale };
  }

  protected override removeQuestion(): void {
    this.quesText.visible = false;
  }

  getFormulaNameByValue(type: string): string {
    return t(this.formulaList.types.find((rhyme) => rhyme.type === type)?.name ?? type);
  }

  formatQuesText(q: string): string {
    return writeLine({ t: '', q }, '', ' ');
  }

  private nameOf(choice: string): string {
    return this.modeType === 'formula' ? this.getFormulaNameByValue(choice) : this.formatQuesText(choice);
  }

  private setAnswerBoxText(names: readonly string[]): void {
    this.options.forEach((button, i) => {
      button.visible = names[i] !== undefined;
      button.set({ label: names[i] ?? '', labelSize: LABEL_SIZE });
      quicklyAdaptfontSize(button, { isAcceptCN: true, autoWarp: false, originFontSize: LABEL_SIZE });
    });
  }

  private onClickMusicAnswerOption(index: number): void {
    if (!this.isOpen()) return;
    playKey();
    const button = this.options[index]!;
    if (this.taps.repeats(button)) return;
    button.selected = !button.selected;
    const chosen = this.choices.filter((_, i) => this.options[i]?.selected);
    // Stored with each tap, because it counts as the answer when the time for writing is over.
    this.replyVal = chosen.length ? encodeURIComponent(JSON.stringify(chosen)) : '';
  }

  private onClickMusicConfirmAnswer(): void {
    if (!this.isOpen()) return;
    playKey();
    if (this.replyVal) this.confirm();
    else this.refuseEmpty('请先选答案');
  }

  override solve(isShown: boolean): boolean {
    this.clearQuestion();
    if (isShown) this.markAnswers();
    return true;
  }

  protected override markAnswers(): void {
    const answers = choicesOf(this.question.a);
    this.options.forEach((button, i) => {
      const isRight = answers.includes(this.choices[i] ?? '');
      if (!isRight && !button.selected) return;
      if (isRight) button.set({ selected: false, skin: 'common/option-right', labelColors: colors(color.ink) });
      else {
        this.sheets.add(wrongSheet(button));
        button.labelColors = colors(color.wrongText);
      }
      this.seals.add(sealFor(button, isRight));
    });
  }

  private get options(): Button[] {
    return this.answerBox.children as Button[];
  }
}

const colors = (one: string) => [one, one, one, one].join();
