import {
  Animation,
  Box,
  Image,
  measureText,
  ProgressBar,
  stage,
  timers,
  View,
  type Node,
  type Picture,
} from '../../../engine';
import type { Sound } from '../../../art/addresses';
import { tokens } from '../../../art/tokens';
import { corrections } from '../../abacus/corrections';
import { Backwards } from '../../kit/Backwards';
import { thousandSeparator } from '../../kit/format';
import { keepSettings, keptSettings } from '../../kit/kept';
import { $_GET } from '../../kit/records';
import { SApi } from '../../kit/SApi';
import { SoundManager } from '../../kit/SoundManager';
import { waitForArt } from '../../kit/waiting';
import { BigNumber, flashAll, flashedParts } from '../../question';
import {
  answersStay,
  Ground,
  leaveRound,
  narrowScale,
  Pill,
  playMark,
  Round,
  RoundButton,
  sideEdge,
  sumsEndArt,
  Text,
  LoadError,
  type LeaveWords,
} from '../../ui';
import { buildRequest, defaultParams, initQuestions, KeypadDevice, type RoundQuestion } from '../calculation-round';
import type { Air } from './air';
import { SettingDialog } from './dialog';
import { CustomOverView } from './over-view';
import { numberLook, restore, thingsInAir, type DrillParams } from './params';
import { drillRecord } from './record';

const { color, night } = tokens;
const MUSIC_VOLUME = 0.5;
/** Milliseconds from an answer until the keypad disappears, and until the next question comes. */
const FEEDBACK = { keypad: 1400, next: 1500 };
const EDGE = 40;

/** A figure that watches the pupil calculate. */
export interface Hero {
  begin(questions: number): void;
  /** Called before each question. */
  rest(): void;
  answer(isRight: boolean): void;
}

/** Pictures, music and figures of a drill's page. */
export interface DrillScene {
  ground: Picture;
  /** Picture that hangs from the upper edge. */
  above?: Picture;
  /** Background and picture of the first screen. */
  welcome: { ground: Picture; picture: Node };
  /** Figure that sits on the list of answers. */
  friend: Picture;
  music: Sound;
  air: Air;
  hero: Node & Hero;
}

/**
 * Flashes numbers while things fly in front of them. Then the pupil types the result. The settings cover the scene.
 */
export class DrillView extends View {
  readonly params: DrillParams = restore(keptSettings());
  questions: RoundQuestion[] = [];
  /** Index of the current question, or -1 before the first one. */
  qIndex = -1;
  round = new Round();

  /** Everything that is drawn smaller on narrow screens. */
  private readonly board = new Box();
  private readonly ground: Ground;
  private readonly above = new Image();
  private readonly numShowLabel = new BigNumber();
  private readonly qseqLabel = new Text();
  private readonly tipLabel = new Text();
  private readonly progressLabel = new Pill('', '', true);
  private readonly answerStayProgress = new ProgressBar();
  private readonly answerStayTip = new Text();
  private readonly resultImage = new Animation();
  private readonly keypad: KeypadDevice;
  private readonly settingBtn = new RoundButton({ name: 'settingBtn', icon: 'set', isNight: true, y: 32 });
  private readonly settingDialog: SettingDialog;
  private readonly trouble = new LoadError(() => void this.load());
  /** Milliseconds left for the answer. */
  private answerTime = 0;

  constructor(private readonly scene: DrillScene) {
    super();
    this.name = 'drill';
    const { ground, above, air, hero, welcome } = scene;
    const { board, params } = this;
    this.ground = new Ground(ground, welcome.ground);
    if (above) this.above.set({ skin: above, anchorX: 0.5, mouseEnabled: false });
    this.keypad = new KeypadDevice(defaultParams(), (typed) => this.onClickNumSure(typed));
    this.numShowLabel.set({ name: 'numShowLabel', zOrder: 2 });
    const words = { font: 'title', align: 'center', valign: 'middle', color: night.text, mouseEnabled: false } as const;
    this.qseqLabel.set({ ...words, name: 'qseqLabel', size: 180, visible: false });
    this.tipLabel.set({ ...words, name: 'tipLabel', words: '正在努力加载中...', size: 70, visible: false });
    this.answerStayTip.set({ ...words, name: 'answerStayTip', words: '写答案', size: 110, visible: false });
    this.answerStayProgress.set({ name: 'answerStayProgress', height: 36, visible: false });
    this.answerStayProgress.set({ color: color.gold, bgColor: night.panel, lineColor: night.line });
    this.resultImage.set({
      name: 'resultImage',
      source: 'common/right',
      anchorX: 0.5,
      anchorY: 0.5,
      visible: false,
      zOrder: 6,
    });
    this.progressLabel.name = 'progressLabel';
    this.keypad.node.zOrder = 5;
    this.settingDialog = new SettingDialog(params, welcome.ground, welcome.picture, () => void this.load());
    this.settingBtn.on('click', this, this.endRound);
    board.add(hero, this.numShowLabel, air, this.qseqLabel, this.tipLabel, this.answerStayTip);
    board.add(this.answerStayProgress, this.keypad.node, this.resultImage);
    this.add(this.ground, this.above, board, this.progressLabel, this.settingBtn);
    this.add(this.settingDialog, this.trouble);
    this.on('resize', this, this.lay);
    this.on('added', this, this.lay);
    this.onClickSetting();
  }

  // ---- settings

  /** Stops the current round and opens the settings. */
  onClickSetting(): void {
    if (this.settingDialog.visible) return;
    this.stopQuestion();
    SoundManager.stopMusic();
    this.round.leave();
    this.round = new Round();
    this.trouble.visible = false;
    this.questions = [];
    this.qIndex = -1;
    this.setProgress();
    this.settingBtn.visible = false;
    this.showScene(false);
    this.settingDialog.open();
  }

  /** The settings hide the scene, so that the first screen doesn't wait for its pictures. */
  private showScene(isShown: boolean): void {
    for (const part of [this.ground, this.above, this.scene.hero]) part.visible = isShown;
  }

  /** Leaves a round for the settings. From the settings, false lets the shell close the page. */
  override onBack(): boolean {
    if (this.settingDialog.visible) return false;
    this.endRound();
    return true;
  }

  /** The settings button leaves a round in the same way as the back button. */
  private endRound(): void {
    void leaveRound(this);
  }

  get isUnderWay(): boolean {
    return this.qIndex >= 0 && !this.round.isOver;
  }

  get leaveWords(): LeaveWords | undefined {
    return answersStay(this.round.marks.length);
  }

  leaveNow(): void {
    SApi.leave_begun_round();
    this.onClickSetting();
  }

  // ---- the round

  /** Loads questions for the current settings and starts a round. */
  async load(): Promise<void> {
    const { params } = this;
    const { type, minBit, maxBit, ncount, interval, stay, qcount } = params;
    keepSettings(params);
    this.settingDialog.close();
    this.settingBtn.visible = true;
    this.showScene(true);
    this.trouble.visible = false;
    this.tipLabel.visible = true;
    const round = new Round({ questions: qcount });
    this.round = round;
    // Forgets the questions of the previous round.
    this.questions = [];
    this.qIndex = -1;
    this.setProgress();
    const request = buildRequest({
      ...defaultParams(),
      type,
      minBit,
      maxBit,
      ncount,
      interval,
      stay,
      qcount,
      // Continuous subtraction has to begin with a large number.
      placeFirst: type === 'continue_minus' ? maxBit : 0,
    });
    const isWanted = () => this.round === round && !round.isOver && !this.destroyed;
    try {
      const questions = await initQuestions(request, isWanted);
      if (!isWanted()) return;
      this.questions = questions;
      this.tipLabel.visible = false;
      this.scene.hero.begin(questions.length);
      this.setProgress();
      Backwards.play(() => {
        round.start();
        this.switchQ(0);
      });
      waitForArt(() => this.leaveNow(), [], sumsEndArt);
    } catch (error) {
      if (!isWanted()) return;
      this.tipLabel.visible = false;
      this.trouble.show(error);
    }
  }

  /** The current question and those that follow. */
  get asked(): readonly RoundQuestion[] {
    return this.questions.slice(Math.max(0, this.qIndex));
  }

  private switchQ(index: number): void {
    this.stopQuestion();
    this.qIndex = index;
    this.do_play();
  }

  /** Stops all movements and sounds of the current question. */
  private stopQuestion(): void {
    Backwards.stop();
    timers.clear(this);
    SoundManager.stopAllSound();
    this.scene.air.hide();
    this.keypad.hide();
    for (const part of [
      this.numShowLabel,
      this.qseqLabel,
      this.tipLabel,
      this.answerStayProgress,
      this.answerStayTip,
      this.resultImage,
    ])
      part.visible = false;
  }

  /** Shows the question's number for a second, then the question. */
  private do_play(): void {
    SoundManager.playMusic(this.scene.music, { volume: MUSIC_VOLUME });
    this.scene.hero.rest();
    this.qseqLabel.set({ words: { text: '第【-x1-】题', values: [this.qIndex + 1] }, visible: true });
    this.setProgress();
    timers.once(1000, this, this.do_play0);
  }

  private do_play0(): void {
    const { scene, questions, qIndex } = this;
    const question = questions[qIndex]!;
    const { q } = question;
    this.qseqLabel.visible = false;
    const terms = flashedParts(question);
    this.adapterNormal(q);
    scene.air.show(thingsInAir(qIndex, questions.length, scene.air.most), this.numberRoom(terms));
    const { showTerm: show, darken: hide, ask: done } = this;
    flashAll(this, terms, { ms: this.params.interval * 1000, show, hide, done });
  }

  /** Sets one font size for all numbers of the question. */
  private adapterNormal(q: string): void {
    const { width, height } = this.board;
    const look = numberLook($_GET.q ?? q);
    const fontSize = Number($_GET.fontSize) || look.fontSize;
    const y = (height - look.height) / 2 - 100;
    this.numShowLabel.set({ ...look, fontSize, x: 0, y, width, color: night.text });
  }

  /** Returns the area that the widest number covers. */
  private numberRoom(terms: readonly string[]) {
    const { numShowLabel, board } = this;
    const { fontSize, y, height } = numShowLabel;
    const width = Math.max(...terms.map((term) => measureText(term, { font: 'tvhand', fontSize }).width));
    return { x: (board.width - width) / 2, y: y + height / 2 - fontSize * 0.55, width, height: fontSize };
  }

  private showTerm(text: string): void {
    SoundManager.playSound('common/switch');
    this.numShowLabel.set({ text, visible: true });
  }

  private darken(): void {
    this.numShowLabel.visible = false;
  }

  // ---- answers

  private ask(): void {
    const { stay } = this.params;
    this.scene.air.hide();
    this.keypad.reset();
    this.keypad.show(this.asked[0]);
    this.answerStayTip.visible = true;
    this.answerStayProgress.set({ visible: stay > 0, value: 1 });
    this.answerTime = stay * 1000;
    if (stay) timers.frame(this, this.runDown);
  }

  private runDown(passed: number): void {
    this.answerTime -= passed;
    this.answerStayProgress.value = Math.max(0, this.answerTime / (this.params.stay * 1000));
    if (this.answerTime > 0) return;
    // A right number counts even without OK. Half a number is no answer.
    const { typed } = this.keypad;
    this.onClickNumSure(typed === this.asked[0]?.a ? typed : '');
  }

  /** Marks the answer exactly as it was typed: 0123 isn't 123. */
  onClickNumSure(typed: string): void {
    const [question] = this.asked;
    if (!question || question.r || this.qIndex < 0) return;
    timers.clear(this, this.runDown);
    const isRight = typed === question.a;
    corrections.answered(isRight, question.a);
    question.u = typed;
    question.r = isRight ? 'T' : 'F';
    this.keypad.node.locked = true;
    this.keypad.node.keyboardBtnOkNode.disabled = true;
    this.answerStayTip.visible = this.answerStayProgress.visible = false;
    this.round.answer(isRight);
    this.keep();
    playMark(isRight);
    this.scene.hero.answer(isRight);
    if (isRight) this.resultImage.set({ visible: true }).play();
    else if (typed) this.keypad.node.markAnswer(false);
    this.placeResult(question);
    this.setProgress();
    timers.once(FEEDBACK.keypad, this, this.clearAnswer);
    timers.once(FEEDBACK.next, this, this.nextQ);
  }

  /**
   * Saves the answers. The last answer completes the round, so a pupil who leaves before the list of answers loses
   * nothing.
   */
  private keep(): void {
    const record = drillRecord(this.round, this.params, this.questions);
    if (!this.round.isOver) return SApi.keep_begun_result(record);
    SApi.add_game_result(record).catch((error: unknown) => console.warn('[DrillView keep]', error));
  }

  /** Places the mark of a right answer, or after a mistake the right number, which is visible until the next question. */
  private placeResult({ r, a }: RoundQuestion): void {
    const { numShowLabel, resultImage, free } = this;
    resultImage.set({ x: free.x + free.width / 2, y: free.y + 210 });
    if (r === 'T') return;
    numShowLabel.set({ padding: '0', color: color.rightBright });
    numShowLabel.showLong(thousandSeparator(a), { ...free, y: free.y + 170, height: free.height - 170 }, 260);
  }

  private clearAnswer(): void {
    this.keypad.hide();
    this.keypad.reset();
    this.resultImage.visible = false;
  }

  private nextQ(): void {
    if (this.qIndex < this.questions.length - 1) this.switchQ(this.qIndex + 1);
    else this.gameOver();
  }

  private gameOver(): void {
    const { questions, round } = this;
    this.stopQuestion();
    this.remove();
    stage.views.add(new CustomOverView(questions, round, this, this.scene));
  }

  /** Returns from the list of answers, either to play again or to change the settings. */
  comeBack(isReplay: boolean): void {
    stage.views.add(this);
    if (isReplay) void this.load();
    else this.onClickSetting();
  }

  // ---- layout

  /** Shows how many questions are done, and how many there are. */
  private setProgress(): void {
    this.progressLabel.words = `${this.round.marks.length}/${this.questions.length}`;
  }

  /** Free area beside the keypad and above the hero. */
  private get free() {
    const { width, height } = this.board;
    return { x: EDGE, y: height * 0.17, width: width - this.keypad.room - 2 * EDGE, height: height * 0.42 };
  }

  private lay(): void {
    if (!this.parent) return;
    const { width, height } = stage;
    const { board, above, scene, settingBtn, progressLabel, qseqLabel, tipLabel } = this;
    const scale = narrowScale();
    const edge = sideEdge(EDGE);
    board.set({ scale, width: width / scale, height: height / scale });
    // Keeps the top of the keypad clear of the settings button.
    this.keypad.node.scale = board.height < 1120 ? 0.96 : 1;
    progressLabel.set({ x: edge + 136, y: 40 });
    settingBtn.x = width - edge - settingBtn.width;
    // Places this picture between the progress, which may be "10/10", and the settings button.
    const [left, right] = [progressLabel.x + 190, settingBtn.x - 20];
    above.set({ x: (left + right) / 2, scale: Math.min(1, (right - left) / 860) });
    scene.hero.set({ x: edge, y: board.height - scene.hero.height - 24 });
    for (const label of [qseqLabel, tipLabel])
      label.set({ x: 0, y: board.height / 2 - 260, width: board.width, height: 260 });
    const [question] = this.asked;
    if (question?.r) this.placeResult(question);
    else if (question) this.adapterNormal(question.q);
    const { free } = this;
    this.answerStayTip.set({ ...free, height: 200 });
    this.answerStayProgress.set({ x: free.x + free.width * 0.12, y: free.y + 230, width: free.width * 0.76 });
  }
}
