import { Animation, pick, stage, timers, View } from '../../../engine';
import type { Box, Button, Drawing, Image, Label, NumberLabel } from '../../../engine';
import { designOf, quicklyAdaptfontSize, replaceTextAll, t } from '../../kit/fit';
import { formateTime, thousandSeparator } from '../../kit/format';
import { onClickPlaySound } from '../../kit/screen';
import { answerSize, breakable, QuestionSprite, type Area } from '../../question';
import { Progress, type Step } from '../../ui/progress';
import { BAND, playerTree } from './player-tree';

const TIPS = ['新世界的大门即将打开', '妈妈说，心急吃不了热豆腐', '敌军即将抵达战场'];
const TIP_TIME = 2000;
/** Width of the picture. */
const HEART = 100;
/** Height of the largest line of text. */
const LINE = 500;

/** What the player shows: questions in several forms, answers, hearts and clock, and the mascot while the pupil waits. */
export class PlayerScreen extends View {
  static override uiView = playerTree;

  declare scene: Box;
  /** One large line: the question's number, a flashed term. */
  declare numShowLabel: Label & { text: string };
  /** A question on one line that stays. */
  declare qLabel: Label;
  declare answerTipLabel: Label & { text: string };
  declare resultImage: Animation;
  /** The mascot, where a question is heard or has gone. */
  declare thinker: Image;
  declare waitBox: Box;
  declare waiter: Image;
  declare tipLabel: Label;
  declare againBtn: Button;
  declare progressBar: Drawing;
  declare heartHBox: Box;
  declare topRightBox: Box;
  declare pill: Image;
  declare clockIcon: Image;
  declare clockCaption: Label;
  declare progressLabel: NumberLabel;
  /** A question over several lines. */
  readonly questionSprite = new QuestionSprite();
  /** How the questions went so far. It rests while a question needs the whole screen. */
  private readonly steps = new Progress();
  /** What the answer device takes at the right, and whether its note stands where the clock usually is. */
  protected room = 0;
  protected hasNote = false;

  constructor() {
    super();
    const { scene, questionSprite, steps } = this;
    questionSprite.set({ name: 'questionSprite', visible: false, mouseEnabled: false });
    steps.set({ name: 'steps', x: 40, bottom: 64, height: 46, visible: false });
    scene.insert(steps, 0).add(questionSprite);
    replaceTextAll(this);
    onClickPlaySound(this.waitBox);
    this.on('resize', this, this.fit);
  }

  /** Where a question may stand: beside the keypad if it `stays` until it is answered. */
  area(stays = false): Area {
    const { width, height } = this.scene;
    return { width: width - (stays ? this.room : 0), height };
  }

  /** Narrow screens show everything smaller, and are higher in return. */
  private fit(): void {
    const { width, height } = stage;
    const scale = Math.min(1, width / 1920);
    this.scene.set({ scale, width: width / scale, height: height / scale });
    // The shell's back button keeps its size.
    this.heartHBox.x = 176 / scale;
    this.placeClock();
  }

  // ---- while the pupil waits

  /** With a tip that changes now and then. */
  protected waitForStart(): void {
    this.showLoading('正在努力加载中...');
    timers.loop(TIP_TIME, this, this.changeTip);
  }

  private wait(text: string): void {
    this.waitBox.visible = true;
    this.againBtn.visible = false;
    this.waiter.skin = 'common/mascot-happy';
    this.tell(text);
  }

  /** Says what went wrong and offers to try it again. */
  fail(text: string, again: () => void): void {
    timers.clear(this, this.changeTip);
    this.hideQuestion();
    this.wait(text);
    this.waiter.skin = 'common/mascot-oops';
    this.againBtn.visible = true;
    this.againBtn.off('click', this).on('click', this, again);
  }

  /** Shows that something is still on its way; without a text it has come. */
  showLoading(text?: string): void {
    timers.clear(this, this.changeTip);
    if (text) this.wait(text);
    else this.waitBox.visible = false;
  }

  private changeTip(): void {
    this.tell(pick(TIPS));
  }

  private tell(text: string): void {
    this.tipLabel.text = t(text);
  }

  // ---- questions

  showNumber(number: number): void {
    this.showCaption(t('第【-x1-】题', { customize: [number], returnSelfIfCN: 'always' }));
  }

  /** While there is nothing to be seen the mascot listens, too. */
  showListening(): void {
    this.showCaption(t('请听题'));
    const { width, height } = this.scene;
    this.thinker.set({ skin: 'common/mascot-happy', visible: true, x: width / 2, y: height / 2 - 400 });
  }

  /** Words in the middle of the player. */
  showCaption(text: string): void {
    this.showLine(text, 180, 'title');
    quicklyAdaptfontSize(this.numShowLabel);
  }

  /** One line in the middle of the player. */
  showLine(text: string, size: number, font = 'tvhand'): void {
    const { width, height } = this.scene;
    const label = this.numShowLabel;
    designOf(label).originFontSize = size;
    label.set({
      text,
      font,
      fontSize: size,
      width,
      height: LINE,
      x: 0,
      y: (height - LINE) / 2 - 20,
      align: 'center',
      wordWrap: false,
      leading: 0,
      alpha: 1,
      visible: true,
    });
  }

  /** A text too long for a line. */
  showLines(text: string, size: number): void {
    this.showLine(breakable(text), size);
    const { width, height } = this.scene;
    this.numShowLabel.set({
      x: 40,
      width: width - 80,
      height: 750,
      y: (height - 750) / 2 - 50,
      wordWrap: true,
      leading: 25,
    });
  }

  hideQuestion(): void {
    for (const node of [this.numShowLabel, this.qLabel, this.questionSprite]) node.visible = false;
    this.hideAnswer();
  }

  protected setSteps(steps: readonly Step[] | undefined): void {
    this.steps.visible = Boolean(steps);
    if (steps) this.steps.show(steps, this.area(true).width - 80);
  }

  // ---- answers

  private get answerTop(): number {
    return (this.scene.height - 1080) / 2 + 396;
  }

  /** Asks for the answer to a question that has gone. */
  protected showPrompt(text: string): void {
    this.showResultTip(t(text));
    this.thinker.set({
      skin: 'common/mascot-think',
      visible: true,
      x: this.area(true).width / 2,
      y: this.answerTop + 250,
    });
  }

  /** Over the right answer; small and above it all when the question stays to be looked at. */
  protected showMark(right: boolean, stays: boolean): void {
    const { width } = this.area(true);
    const source = right ? 'common/right' : 'common/wrong';
    const place = stays ? { scale: 0.55, x: width * 0.7, y: 84 } : { scale: 1, x: width / 2, y: this.answerTop - 140 };
    this.resultImage.set({ source, visible: true, ...place }).play();
  }

  /** The right answer, or a word to the pupil, beside the keypad. */
  protected showResultTip(text: string): void {
    const isNumber = /^-?\d+(\.\d+)?$/.test(text);
    const shown = isNumber ? thousandSeparator(text) : text;
    const { size, wraps } = isNumber ? answerSize(shown) : { size: 125, wraps: false };
    const label = this.answerTipLabel;
    label.set({
      text: shown,
      font: isNumber ? 'tvhand' : /\d/.test(text) ? 'body' : 'title',
      fontSize: size,
      x: 25,
      width: this.area(true).width - 50,
      y: this.answerTop - (wraps ? 166 : 0),
      height: wraps ? 560 : 288,
      align: 'center',
      wordWrap: wraps,
      leading: wraps ? 25 : 0,
      visible: true,
    });
    if (wraps) return;
    designOf(label).originFontSize = size;
    quicklyAdaptfontSize(label, { isAcceptCN: true });
  }

  protected hideAnswer(): void {
    for (const node of [this.answerTipLabel, this.resultImage, this.thinker]) node.visible = false;
  }

  protected showHearts(left: number): void {
    this.heartHBox.children.forEach((node, i) => {
      const heart = node as Image;
      const skin = i < left ? 'common/heart-on' : 'common/heart-off-night';
      if (heart.skin === 'common/heart-on' && i >= left) this.shakeOff(heart);
      heart.skin = skin;
    });
  }

  /** A lost heart shakes before only its outline is left. */
  private shakeOff(heart: Image): void {
    const lost = new Animation();
    const { x, y } = this.heartHBox;
    lost.set({ source: 'common/heart-lost-night', anchorX: 0.5, anchorY: 0.5, zOrder: 1.5, mouseEnabled: false });
    lost.set({ scale: heart.width / HEART, x: x + heart.x + heart.width / 2, y: y + heart.height / 2 });
    lost.once('complete', this, () => {
      lost.destroy();
      heart.visible = true;
    });
    heart.visible = false;
    this.scene.add(lost);
    lost.play();
  }

  /** Seconds, and the place in the round; the band at the top is for rounds without a clock that runs out. */
  protected showProgress(seconds: number, done: number, total: number, race?: { isHurrying: boolean }): void {
    this.clockCaption.text = t(race ? '倒计时' : '时间');
    this.progressLabel.text = `${formateTime(seconds * 1000, true)} (${total ? done + 1 : 0}/${total})`;
    this.clockIcon.skin = race?.isHurrying ? 'common/clock-hurry' : 'common/clock';
    this.pill.skin = race?.isHurrying ? 'common/pill-night-hurry' : 'common/pill-night';
    const { width } = this.scene;
    const { height, color, rest } = BAND;
    this.progressBar.clear();
    if (!race) {
      this.progressBar.rect(0, 0, width, height, { fill: rest });
      if (done) this.progressBar.rect(0, 0, (width * done) / total, height, { fill: color });
    }
    this.placeClock();
  }

  private placeClock(): void {
    const { clockCaption, progressLabel, pill, topRightBox } = this;
    const left = 98 + clockCaption.textWidth + 20;
    const width = left + progressLabel.textWidth + 34;
    progressLabel.x = left;
    pill.width = width;
    topRightBox.set({ width, x: this.scene.width - (this.hasNote ? this.room : 40) - width });
  }
}
