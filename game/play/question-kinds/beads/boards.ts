import { stage, type Image, type Label, type Tree } from '../../../../engine';
import type { QuestionTemplate } from '../../../../protocol/records';
import type { AbacusLook } from '../../../abacus/abacus';
import { playKey } from '../../../abacus/sounds';
import { $_color } from '../../../kit/contest';
import { quicklyAdaptfontSize } from '../../../kit/fit';
import { BigNumber, type Room } from '../../../question';
import type { Tile } from '../../../ui';
import { goldButton, templateScreen, nightButton, type TemplateScreen } from '../screen';
import type { TemplateView } from '../template';
import { markInCorner } from './place';
import { BoardRow } from './row';

/** The question takes a column beside the board, as a share of the width, or a strip above a long board. */
const COLUMN = 0.35;
const GUTTER = 40;
const STRIP = 170;
/** The strip is used if it makes the board larger by this factor. */
const GAIN = 1.15;
/** Height of the strip above boards with captions, which only shows the hint. */
const HINT = 80;
const LARGEST = 280;
/** Height of the buttons at the lower edge. */
const BUTTONS = 200;
/** Height of the buttons without the space around them, and their distance from the lower edge. */
const BUTTON = 132;
const BUTTON_EDGE = 46;

/** Returns the screen of a question kind whose answer is set on boards. `hint` tells the pupil what to do with them. */
export const boardScreen = (hint: string, screen: TemplateScreen = {}): Tree =>
  templateScreen({
    ...screen,
    child: [
      ...(screen.child ?? []),
      {
        type: 'Label',
        props: {
          var: 'hintNode',
          name: 'hintNode',
          text: hint,
          font: 'title',
          fontSize: 50,
          get color() {
            return $_color.baseLabelColor;
          },
          alpha: 0.75,
          height: 80,
          align: 'center',
          valign: 'middle',
        },
      },
      { type: 'Image', props: { var: 'hintMascot', skin: 'common/mascot-happy', anchorX: 0.5, anchorY: 1 } },
      nightButton('btnResetNode', '重来', 'replay', { width: 280 }),
      goldButton('btnConfirmNode', '检查', { width: 365 }),
    ],
  });

/* eslint-disable @typescript-eslint/no-explicit-any -- what a mixin's constructor has to look like */
/** Adds boards on which the pupil sets the answer, with a button to check it. */
export function withBoards<K extends abstract new (...args: any[]) => TemplateView>(Base: K) {
  abstract class WithBoards extends Base {
    declare hintNode: Label;
    declare hintMascot: Image;
    declare btnResetNode: Tile;
    declare btnConfirmNode: Tile;

    readonly row = new BoardRow();
    protected readonly questionTextNode = new BigNumber();
    protected shownNumber = '';
    /** Background of the boards. */
    protected readonly ground?: AbacusLook['ground'];
    /** True if the question is shown in a strip above the board. */
    private isStrip = false;
    private questionRoom: Room = { x: 0, y: 0, width: 0, height: 0 };

    /** The right answers, one for each board. */
    protected get boardAnswers(): readonly string[] {
      return this.question.a.split(',');
    }

    /** Texts above the boards. */
    protected get captions(): readonly string[] | undefined {
      return undefined;
    }

    override get room(): Room {
      return this.questionRoom;
    }

    protected override eventInit(): void {
      super.eventInit();
      this.insert(this.row, 0).insert(this.questionTextNode, 1);
      this.row.on('change', this, this.onBoardChange);
      this.btnConfirmNode.on('click', this, this.onBtnConfirmClick);
      this.btnResetNode.on('press', this, this.onBtnResetClick);
    }

    protected override takeSetting(setting: QuestionTemplate): void {
      super.takeSetting(setting);
      this.row.show(this.boardAnswers, { color: this.exam.beadColor, ground: this.ground }, this.captions);
      this.layout();
      this.showReady();
    }

    override stop(): void {
      super.stop();
      this.row.empty();
    }

    override solve(isShown: boolean): boolean {
      this.row.solve(isShown ? this.boardAnswers : []);
      return true;
    }

    override lockReply(): void {
      super.lockReply();
      this.row.lock();
      this.btnConfirmNode.disabled = this.btnResetNode.disabled = true;
    }

    protected override showAnswerArea(): void {
      super.showAnswerArea();
      this.showBoards(true);
    }

    protected override hideAnswerArea(): void {
      super.hideAnswerArea();
      this.showBoards(false);
    }

    protected override showMark(right: boolean): void {
      this.hintMascot.visible = this.hintNode.visible = false;
      // Makes room for the mark and the mascot.
      if (this.isStrip) this.btnConfirmNode.visible = this.btnResetNode.visible = false;
      super.showMark(right);
    }

    protected override markPlace() {
      const { x, y, width } = this.questionRoom;
      return this.isStrip ? markInCorner() : { x: x + width / 2, y: y + 90, scale: 0.75 };
    }

    /** The buttons make room, so that the number and the boards stay visible. */
    override clearAnswerPlace(): Room | undefined {
      this.btnConfirmNode.visible = this.btnResetNode.visible = false;
      return this.buttonPlace;
    }

    /** Place of the buttons, to the right of the paper's progress, on narrow screens too. */
    protected get buttonPlace(): Room {
      const width = Math.min(680, stage.width * 0.37);
      const x = stage.width - 64 - width;
      const { foot } = this.exam.margins ?? {};
      if (foot) return { x, y: stage.height - foot - BUTTON, width, height: BUTTON };
      return { x, y: stage.height - BUTTONS + 10, width, height: BUTTONS - 20 };
    }

    /** No second mascot is needed while the hint has one beside it. */
    protected override get stance() {
      return this.hintMascot.visible && !this.isStrip ? undefined : super.stance;
    }

    protected override get questionPlace() {
      const { questionRoom: room, isStrip } = this;
      return isStrip ? { ...room, height: room.height - 20 } : { ...room, y: room.y + 170, height: 260 };
    }

    /** Shows a number in the place of the question. Without a text, removes it. */
    protected showNumber(text = ''): void {
      this.shownNumber = text;
      this.placeQuestion();
    }

    override layout(): void {
      this.placeBoards();
      super.layout();
      this.placeQuestion();
      this.placeButtons();
    }

    /** Divides the screen between the question and the boards. */
    protected placeBoards(): void {
      const { x, y, width } = this.wholeRoom;
      const buttons = this.buttonPlace;
      const whole = { x, y, width, height: buttons.y - 10 - y };
      const column = width * COLUMN;
      const beside = { ...whole, x: x + column + GUTTER, width: width - column - GUTTER };
      // Above a foot there is less height, so the hint is beside the buttons.
      const hasHintBelow = !!this.captions && !!this.exam.margins?.foot;
      const strip = hasHintBelow ? 0 : this.captions ? HINT : STRIP;
      const below = { ...whole, y: y + strip, height: whole.height - strip };
      this.isStrip = !!this.captions || this.row.scaleIn(below) > GAIN * this.row.scaleIn(beside);
      this.questionRoom = this.isStrip ? { ...whole, height: strip } : { ...whole, width: column };
      if (hasHintBelow) this.questionRoom = { x, y: buttons.y, width: buttons.x - x - GUTTER, height: BUTTON + 20 };
      this.row.frame(this.isStrip ? below : beside);
    }

    protected placeQuestion(): void {
      const { shownNumber, isStrip, questionTextNode, hintNode, btnAgainNode } = this;
      const { x, y, width, height } = this.questionRoom;
      const middle = x + width / 2;
      questionTextNode.visible = !!shownNumber;
      // A number that is shown because its sound failed leaves room for the button that plays it again.
      const isBoth = !!shownNumber && btnAgainNode.visible;
      if (isStrip) {
        if (shownNumber)
          questionTextNode.showLong(
            shownNumber,
            { x, y, width: isBoth ? width / 2 : width, height: height - 20 },
            LARGEST,
          );
        hintNode.set({
          x,
          y: y + (height - 100) / 2,
          width: this.captions ? width : width / 2,
          alpha: shownNumber ? 0 : 1,
        });
        btnAgainNode.set({ x: x + width * 0.75, y: y + 17 });
      } else {
        if (shownNumber)
          questionTextNode.showLong(shownNumber, { x, y: y + 170, width, height: isBoth ? 150 : 260 }, LARGEST);
        hintNode.set({ x, y: y + 90, width, alpha: 1 });
        btnAgainNode.set({ x: middle, y: y + (isBoth ? 325 : 240) });
      }
      quicklyAdaptfontSize(hintNode);
      this.hintMascot.set({ x: middle, y: y + height + 20, alpha: isStrip ? 0 : 1 });
    }

    protected placeButtons(): void {
      const { btnConfirmNode, btnResetNode } = this;
      const { x, width } = this.buttonPlace;
      btnConfirmNode.width = width * 0.51;
      btnResetNode.width = width * 0.46;
      btnConfirmNode.x = x + width - btnConfirmNode.width / 2;
      btnResetNode.x = x + btnResetNode.width / 2;
      btnConfirmNode.bottom = this.exam.margins?.foot ?? BUTTON_EDGE;
      btnResetNode.bottom = btnConfirmNode.bottom + 10;
    }

    private showBoards(visible: boolean): void {
      for (const node of [this.row, this.hintNode, this.hintMascot]) node.visible = visible;
      for (const button of [this.btnResetNode, this.btnConfirmNode]) button.visible = visible && !this.exam.watches;
    }

    private showReady(): void {
      this.btnConfirmNode.disabled = !this.row.isTouched && !this.row.isReady;
      this.btnResetNode.disabled = !this.row.isTouched;
    }

    private onBoardChange(val: string): void {
      this.replyVal = val;
      this.showReady();
    }

    private onBtnConfirmClick(): void {
      if (!this.isOpen()) return;
      playKey();
      if (this.row.isReady) this.confirm(this.row.val);
      else this.row.pointOut();
    }

    private onBtnResetClick(): void {
      if (!this.isOpen()) return;
      playKey();
      this.row.reset();
    }
  }
  return WithBoards;
}

export type BoardView = InstanceType<ReturnType<typeof withBoards<typeof TemplateView>>>;
