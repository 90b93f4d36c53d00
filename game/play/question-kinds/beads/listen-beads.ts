/*
 * Two ways to answer a number that is read aloud: setting it on a board on the screen, or setting
 * it on a real abacus and reporting the result with two buttons. Both classes take the course of
 * the question from `SpokenTemplate` and override its hooks. In the second, everything for the
 * answer sits in `pluckNode`, whose one label holds first the instruction and later the written
 * number. The visibility of that box and its mascot also decides whether the page's own mascot may
 * appear.
 */
import type { Box, Button, Image, Label } from '../../../../engine';
import { playKey } from '../../../abacus/sounds';
import { $_color } from '../../../kit/contest';
import { quicklyAdaptfontSize, t } from '../../../kit/fit';
import { templateScreen, nightButton } from '../screen';
import { SpokenTemplate, spokenScreen } from '../spoken';
import { boardScreen, withBoards } from './boards';

/** Reads a number aloud, which the pupil sets on a board. */
export class ListenDrawBead extends withBoards(SpokenTemplate) {
  static override uiView = boardScreen('请拨出听到的数', { again: '再听一次', child: spokenScreen() });

  protected override isPlayed(index: number): boolean {
    return index === 0;
  }

  protected override showWritten(): void {
    this.showNumber(this.question.q);
  }

  protected override clearQuestion(): void {
    super.clearQuestion();
    this.showNumber();
  }
}

/** Reads a number aloud. The pupil sets it on a real abacus and says whether it was right. */
export class ListenPluckBead extends SpokenTemplate {
  static override uiView = templateScreen({
    again: '再听一次',
    child: [
      ...spokenScreen(),
      {
        type: 'Box',
        props: { var: 'pluckNode', name: 'pluckNode', centerX: 0, y: 170, width: 1300, height: 760, visible: false },
        child: [
          { type: 'Image', props: { var: 'pluckMascot', skin: 'common/mascot-think', anchorX: 0.5, x: 650 } },
          {
            type: 'Label',
            props: {
              var: 'questionNoteNode',
              name: 'questionNoteNode',
              text: '听数字，在您的算盘上拨珠',
              font: 'title',
              fontSize: 70,
              // A getter reads the colour when the property is asked for, not when this object is
              // created.
              get color() {
                return $_color.textColor;
              },
              width: 1300,
              height: 110,
              y: 300,
              align: 'center',
              valign: 'middle',
            },
          },
          nightButton('btnWrong', '我拨错了', 'close', { width: 440, x: 400, y: 610 }),
          nightButton('btnRight', '我拨对了', 'check', { width: 440, x: 900, y: 610 }),
        ],
      },
    ],
  });

  declare pluckNode: Box;
  declare pluckMascot: Image;
  declare questionNoteNode: Label;
  declare btnWrong: Button;
  declare btnRight: Button;

  protected override isPlayed(index: number): boolean {
    return index === 0;
  }

  protected override eventInit(): void {
    super.eventInit();
    this.btnWrong.on('click', this, this.onClickAnswer, false);
    this.btnRight.on('click', this, this.onClickAnswer, true);
  }

  /**
   * The base class places the repeat button first, then its height is replaced. At 440 it starts
   * below the note, which ends at 300 + 110 = 410 in the box.
   */
  override layout(): void {
    super.layout();
    this.btnAgainNode.y = this.pluckNode.y + 440;
  }

  /** The mark takes the place of the two buttons. */
  protected override markPlace() {
    return { x: this.pluckNode.x + 650, y: this.pluckNode.y + 600 };
  }

  /**
   * Undefined makes `placeGuide` send the page's mascot away, so that it doesn't stand beside the
   * one in the box.
   */
  protected override get stance() {
    return this.pluckNode.visible && this.pluckMascot.visible ? undefined : super.stance;
  }

  protected override showAnswerArea(): void {
    super.showAnswerArea();
    this.showQuestion(t('听数字，在您的算盘上拨珠'));
  }

  protected override hideAnswerArea(): void {
    super.hideAnswerArea();
    this.pluckNode.visible = false;
  }

  protected override showWritten(): void {
    this.showQuestion(this.question.q);
  }

  /**
   * The picture goes first, because `stance` stays undefined as long as it is visible.
   */
  protected override showMark(right: boolean): void {
    this.pluckMascot.visible = false;
    super.showMark(right);
  }

  /**
   * The note's position is relative to the box, so the box's own is added: 170 + 300 = 470 from
   * the top.
   */
  protected override get questionPlace() {
    const { pluckNode: box, questionNoteNode: note } = this;
    return { x: box.x, y: box.y + note.y, width: box.width, height: note.height };
  }

  protected override removeQuestion(): void {
    this.questionNoteNode.text = '';
  }

  /**
   * Sets the visibility of all four nodes again, because `showMark` and `onClickAnswer` hide some
   * of them separately from the box.
   */
  private showQuestion(text: string): void {
    this.questionNoteNode.text = text;
    quicklyAdaptfontSize(this.questionNoteNode);
    for (const node of [this.pluckNode, this.pluckMascot, this.btnWrong, this.btnRight]) node.visible = true;
  }

  private onClickAnswer(isRight: boolean): void {
    if (!this.isOpen()) return;
    playKey();
    this.btnWrong.visible = this.btnRight.visible = false;
    // The page marks a text, not a yes or no, so a pupil who was right hands in the question's own
    // answer.
    this.confirm(isRight ? this.question.a : '');
  }
}
