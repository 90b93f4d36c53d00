import {
  clock,
  pick,
  stage,
  timers,
  View,
  type Animation,
  type Box,
  type Button,
  type Drawing,
  type Image,
  type Label,
  type NumberLabel,
} from '../../../engine';
import type { Keyboard } from '../../abacus/keyboard';
import { Backwards } from '../../kit/Backwards';
import { designOf, quicklyAdaptfontSize, replaceTextAll, t } from '../../kit/fit';
import { formateTime, thousandSeparator } from '../../kit/format';
import { GApi } from '../../kit/GApi';
import { $_configs, type InputOrder } from '../../kit/records';
import { SApi } from '../../kit/SApi';
import { onClickPlaySound } from '../../kit/screen';
import { SoundManager } from '../../kit/SoundManager';
import { judge } from './exact';
import { KeypadDevice } from './keypad';
import type { Area } from './layout';
import { findMode, type ModeKind } from './modes';
import { GameParams } from './params';
import { QuestionSprite } from './question-sprite';
import { getQuestions } from './questions';
import { roundRecord } from './record';
import { buildRequest, groupOf, type QuestionRequest } from './request';
import { showResult } from './result';
import { BAND, playerScreen } from './screen';
import { answerSize, breakable } from './text';
import type { AnswerDevice, FinishedRound, Mode, RoundOptions, RoundQuestion } from './types';

const TIPS = ['新世界的大门即将打开', '妈妈说，心急吃不了热豆腐', '敌军即将抵达战场'];
const TIP_TIME = 2000;
const HEARTS = 3;
const FEEDBACK = 1500;
const HIGH: InputOrder = {
  plusMinusName: 'Enter from the high position',
  multiplyName: 'Enter from the high position',
  divideName: 'Enter from the high position',
};

const rightSounds = ['common/right-1', 'common/right-2', 'common/right-3'] as const;
const wrongSounds = ['common/wrong-1', 'common/wrong-2'] as const;

/**
 * Plays one round of calculations: fetches the questions, counts down, lets the mode present each one, takes and marks
 * the answers. It ends once, by `gameOver` or by `leave`, and nothing of it moves or sounds afterwards.
 */
export class GameMainView extends View {
  static override uiView = playerScreen;

  declare scene: Box;
  /** One large line: the question's number, a flashed term. */
  declare numShowLabel: Label & { text: string };
  /** A question on one line that stays. */
  declare qLabel: Label;
  declare answerTipLabel: Label & { text: string };
  declare resultImage: Animation;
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

  readonly params = GameParams;
  /** False once the round is over or left. */
  isDoing = true;
  questions?: RoundQuestion[];
  /** The question being played, the first one of a table. */
  qIndex = 0;
  heart = HEARTS;
  score = 0;
  qright = 0;
  qwrong = 0;
  /** Seconds played; in a race seconds left. */
  usetime = 0;

  readonly device: AnswerDevice;
  private readonly kind: ModeKind;
  private readonly mode: Mode;
  private readonly group: number;
  private readonly request: QuestionRequest;
  private readonly starttime = clock.now();
  private pending = 0;
  private usetimeStart?: number;
  private pausedAt?: number;
  private ticking = false;
  /** An answer is expected. */
  private asking = false;

  constructor(private readonly options: RoundOptions = {}) {
    super();
    const { params, scene, questionSprite } = this;
    this.name = 'gameMainView';
    this.zOrder = 999;
    questionSprite.set({ name: 'questionSprite', visible: false, mouseEnabled: false });
    scene.add(questionSprite);
    replaceTextAll(this);

    // Only there a power or root has its sign.
    if (/pow|sqrt/.test(params.type)) params.mode = 'watch';
    const kind = findMode(params.mode);
    if (!kind) throw new Error('请选择练习模式 !');
    this.kind = kind;
    this.group = groupOf(params.mode);
    this.request = buildRequest(params);
    if (options.questions) this.request.qcount = options.questions.length;
    // Rounding is always written in a line.
    if (params.from === 'round') params.isScroll = 2;

    const answer = (typed: string) => this.onClickCheckBtn(typed);
    this.device = options.profile?.device?.(answer) ?? new KeypadDevice(params, answer);
    scene.add(this.device.node);
    this.on('resize', this, this.fit);
    this.againBtn.on('click', this, this.load);
    onClickPlaySound(this.waitBox);
    this.mode = new kind.Mode(this);
  }

  /** The keypad, for modes with answer fields of their own. */
  get keyboard(): Keyboard {
    return (this.device as KeypadDevice).node;
  }

  /** The question being played. */
  get question(): RoundQuestion {
    return this.questions![this.qIndex]!;
  }

  /** Where a question may stand: beside the keypad if it `stays` until it is answered. */
  area(stays = false): Area {
    const { width, height } = this.scene;
    return { width: width - (stays ? this.device.room : 0), height };
  }

  // ---- from the start to the first question

  play(): void {
    void GApi.post('antiAddictionStop');
    void GApi.post('setBtnBackStyle', JSON.stringify({ color: '#ffffff' }));
    this.fit();
    this.device.reset();
    this.heartHBox.visible = this.params.study === 'pass';
    void this.getUserSet();
    void this.load();
  }

  private async load(): Promise<void> {
    this.wait('正在努力加载中...');
    timers.loop(TIP_TIME, this, this.changeTip);
    try {
      const { questions } = this.options;
      // Kept when only the sounds didn't come.
      this.questions ??= questions
        ? questions.map(({ id, t, q, a }) => ({ id, t, q, a }))
        : await getQuestions(
            this.request,
            (request) => SApi.questionsReply(request),
            () => this.isDoing,
          );
      if (!this.isDoing) return;
      this.setProgress();
      await this.mode.prepare?.();
      if (this.isDoing) this.begin();
    } catch (error) {
      if (this.isDoing) this.fail((error as Error).message, this.load);
    }
  }

  private begin(): void {
    timers.clear(this, this.changeTip);
    this.waitBox.visible = false;
    this.pending = Math.round(clock.now() - this.starttime);
    const start = () => {
      this.startClock();
      this.mode.present();
    };
    if (this.options.profile?.noCountdown || (this.kind.startsAtOnce && !this.params.isSports)) start();
    else Backwards.play(start);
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
    if (text) this.wait(text);
    else this.waitBox.visible = false;
  }

  private changeTip(): void {
    this.tell(pick(TIPS));
  }

  private tell(text: string): void {
    this.tipLabel.text = t(text);
  }

  /** In which order the keypad takes the digits: the pupil's own setting, for all games. */
  private async getUserSet(): Promise<void> {
    $_configs.userset = { inputOrder: HIGH };
    try {
      const { val } = await SApi.get_shared_val({ key: 'user-listen-config' });
      const userset: unknown = val && JSON.parse(val);
      if (!userset || typeof userset !== 'object' || !this.isDoing) return;
      // Tables are always filled from the highest place.
      $_configs.userset = this.group > 1 ? { ...userset, inputOrder: HIGH } : userset;
    } catch (error) {
      console.warn('[GameMainView getUserSet]', error);
    }
  }

  // ---- what the modes present with

  /** Shows the question's number for a second, then goes on; a race goes on at once unless the number is `always` shown. */
  announce(number: number, next: () => void, always = false): void {
    this.hideQuestion();
    this.device.hide();
    this.showNumber(number);
    timers.once(this.params.isSports && !always ? 1 : 1000, this, this.proceed, next);
  }

  private proceed(next: () => void): void {
    next();
  }

  showNumber(number: number): void {
    this.showCaption(t('第【-x1-】题', { customize: [number], returnSelfIfCN: 'always' }));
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
      height: 350,
      x: 0,
      y: (height - 350) / 2 - 20,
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
      align: 'left',
      wordWrap: true,
      leading: 25,
    });
  }

  hideQuestion(): void {
    for (const node of [this.numShowLabel, this.qLabel, this.questionSprite]) node.visible = false;
    this.hideAnswer();
  }

  /** The pupil may answer now. `prompt` tells so where the question has gone. */
  ask(prompt = ''): void {
    if (!this.isDoing) return;
    if (prompt) {
      this.showResultTip(t(prompt));
      this.thinker.set({ visible: true, x: this.area(true).width / 2, y: this.answerTop + 250 });
    }
    this.asking = true;
    this.device.show(this.question);
  }

  // ---- answers

  private onClickCheckBtn(typed: string): void {
    if (!this.asking || !this.isDoing) return;
    const { question } = this;
    const judged = this.mode.check ? this.mode.check(typed) : judge(question.a, typed);
    if (!judged) return this.device.reset();
    this.asking = false;
    question.u = judged.u;
    question.r = judged.right ? 'T' : 'F';
    if (judged.right) {
      this.score++;
      this.qright++;
    } else {
      this.qwrong++;
      this.loseHeart();
    }
    this.showFeedback(judged.right);
    if (this.params.study === 'practice') this.heart = HEARTS;
    this.goOn(judged.right);
  }

  private loseHeart(): void {
    if (this.heart > 0) this.heart--;
    this.heartHBox.children.forEach((node, i) => {
      (node as Image).skin =
        i < this.heart || this.params.study === 'practice' ? 'common/heart-on' : 'common/heart-off-night';
    });
  }

  private showFeedback(right: boolean): void {
    this.mode.clear?.();
    this.hideQuestion();
    if (this.group === 1) this.showResultTip(this.question.a);
    SoundManager.playSound(pick(right ? rightSounds : wrongSounds));
    const image = this.resultImage;
    const x = this.area(true).width / 2;
    image.set({ source: right ? 'common/right' : 'common/wrong', visible: true, x, y: this.answerTop - 140 });
    image.play();
  }

  private goOn(right: boolean): void {
    const { qIndex, group, questions } = this;
    const isRace = this.params.isSports;
    if (this.heart === 0) return timers.once(FEEDBACK, this, this.gameOver, false);
    if (qIndex + group >= questions!.length) {
      this.stopClock();
      return this.checkNextAddition(right, true);
    }
    this.qIndex += group;
    if (isRace) this.turnPage(right);
    else timers.once(FEEDBACK, this, this.turnPage, right);
  }

  private turnPage(right: boolean): void {
    this.setProgress();
    this.device.hide();
    this.device.reset();
    this.hideAnswer();
    this.checkNextAddition(right, false);
  }

  /** Pages with an answer device of their own may put something between two questions. */
  private checkNextAddition(right: boolean, isLast: boolean): void {
    const next = (bonus = true) => {
      if (!this.isDoing) return;
      if (!bonus) this.loseHeart();
      this.onNextQuestion(isLast);
    };
    if (this.device.afterCheck) this.device.afterCheck(right, next);
    else next();
  }

  private onNextQuestion(isLast: boolean): void {
    if (this.heart === 0) timers.once(FEEDBACK, this, this.gameOver, false);
    else if (isLast) timers.once(this.params.isSports ? 200 : 1000, this, this.gameOver, true);
    else this.mode.present();
  }

  private get answerTop(): number {
    return (this.scene.height - 1080) / 2 + 396;
  }

  /** The right answer, or a word to the pupil, beside the keypad. */
  private showResultTip(text: string): void {
    const isNumber = /^\d+$/.test(text);
    const shown = isNumber ? thousandSeparator(text) : text;
    const { size, wraps } = isNumber ? answerSize(shown) : { size: 125, wraps: false };
    const label = this.answerTipLabel;
    label.set({
      text: shown,
      font: isNumber ? 'tvhand' : 'body',
      fontSize: size,
      x: 25,
      width: this.area(true).width - 50,
      y: this.answerTop - (wraps ? 166 : 0),
      height: wraps ? 560 : 288,
      align: wraps ? 'left' : 'center',
      wordWrap: wraps,
      leading: wraps ? 25 : 0,
      visible: true,
    });
    if (wraps) return;
    designOf(label).originFontSize = size;
    quicklyAdaptfontSize(label, { isAcceptCN: true });
  }

  private hideAnswer(): void {
    for (const node of [this.answerTipLabel, this.resultImage, this.thinker]) node.visible = false;
  }

  // ---- the clock

  private startClock(): void {
    const { params } = this;
    this.usetimeStart = clock.now();
    if (params.isSports) {
      params.time_sp = Math.max(1, params.time_sp);
      this.usetime = params.time_sp * 60;
      this.setProgress();
    }
    this.ticking = true;
    if (this.pausedAt === undefined) timers.loop(1000, this, this.onTimerLoop);
  }

  private stopClock(): void {
    this.ticking = false;
    timers.clear(this, this.onTimerLoop);
  }

  private onTimerLoop(): void {
    if (this.params.isSports) {
      this.usetime--;
      this.setProgress();
      if (this.usetime <= 0 || this.device.tick?.() === false) this.gameOver(false);
    } else {
      this.usetime++;
      this.setProgress();
    }
  }

  override onPause(): void {
    this.pausedAt ??= clock.now();
    timers.clear(this, this.onTimerLoop);
  }

  override onResume(): void {
    if (this.pausedAt === undefined) return;
    const { pausedAt } = this;
    this.pausedAt = undefined;
    if (this.usetimeStart !== undefined) this.usetimeStart += clock.now() - Math.max(pausedAt, this.usetimeStart);
    if (this.ticking) timers.loop(1000, this, this.onTimerLoop);
  }

  /** Time and place in the round. */
  private setProgress(): void {
    const { usetime, qIndex, group, questions, params } = this;
    const total = (questions?.length ?? 0) / group;
    const done = qIndex / group;
    this.progressLabel.text = `${formateTime(usetime * 1000, true)} (${questions ? done + 1 : 0}/${total})`;
    const { width } = this.scene;
    const { height, color, rest } = BAND;
    this.progressBar.clear();
    if (params.isSports) {
      if (this.ticking && usetime <= 10) this.clockIcon.skin = 'common/clock-hurry';
      if (this.ticking && usetime <= 10) this.pill.skin = 'common/pill-night-hurry';
    } else {
      this.progressBar.rect(0, 0, width, height, { fill: rest });
      if (done) this.progressBar.rect(0, 0, (width * done) / total, height, { fill: color });
    }
    this.placeClock();
  }

  private placeClock(): void {
    const { clockCaption, progressLabel, pill, topRightBox, device } = this;
    const left = 98 + clockCaption.textWidth + 20;
    const width = left + progressLabel.textWidth + 34;
    progressLabel.x = left;
    pill.width = width;
    // The keypad's note stands where the clock usually is.
    const right = device instanceof KeypadDevice && device.hasNote ? device.room : 40;
    topRightBox.set({ width, x: this.scene.width - right - width });
  }

  /** Narrow screens show everything smaller, and are higher in return. */
  private fit(): void {
    const { width, height } = stage;
    const scale = Math.min(1, width / 1920);
    this.scene.set({ scale, width: width / scale, height: height / scale });
    // The shell's back button keeps its size.
    this.heartHBox.x = 176 / scale;
    this.clockCaption.text = t(this.params.isSports ? '倒计时' : '时间');
    this.setProgress();
  }

  // ---- the end

  private gameOver(isSuccess: boolean): void {
    if (!this.isDoing) return;
    const { params, options, questions = [], request } = this;
    const now = clock.now();
    const start = this.usetimeStart ?? now;
    const record = roundRecord(
      {
        questions,
        qparamsJson: JSON.stringify(request),
        isSuccess,
        qright: this.qright,
        qwrong: this.qwrong,
        score: this.score,
        usetime: params.isSports ? (params.time_sp * 60 - this.usetime) * 1000 : now - start,
        pending: this.pending,
        totalUsetime: Math.round(now - this.starttime),
        name: options.profile?.name ?? '计算练习',
      },
      params,
    );
    this.endRound();
    // A result that can't be sent waits on the phone.
    SApi.add_game_result(record).catch((error: unknown) => console.warn('[GameMainView gameOver]', error));
    const { questions: _, ...same } = options;
    const finished: FinishedRound = {
      record,
      questions,
      params: { ...params },
      replay: () => void startRound(same),
      redo: (wrong) => void startRound({ ...same, questions: wrong }),
      leave: () => goHome(options),
    };
    (options.profile?.showResult ?? showResult)(finished);
  }

  override onBack(): void {
    if (!this.isDoing) return;
    this.endRound();
    SoundManager.stopAllSound();
    goHome(this.options);
  }

  /** Whatever the round was doing ends here. Right and wrong may ring out. */
  private endRound(): void {
    this.isDoing = false;
    timers.clear(this);
    Backwards.stop();
    this.mode.stop?.();
    this.device.stop?.();
    void GApi.post('setBtnBackStyle', JSON.stringify({ color: '#000000' }));
    this.destroy();
  }
}

function goHome({ home }: RoundOptions): void {
  void GApi.post('antiAddictionStart');
  if (home) stage.views.add(home);
  else void GApi.post('back');
}

/** Plays a round with the page's settings. */
export function startRound(options: RoundOptions = {}): GameMainView {
  const player = new GameMainView(options);
  options.home?.remove();
  stage.views.add(player);
  player.play();
  return player;
}
