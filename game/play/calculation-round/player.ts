import { clock, stage, timers, type Image } from '../../../engine';
import { partOf, type RoundRecord } from '../../../protocol/rounds';
import { asksFor } from '../../../protocol/sorts';
import { corrections } from '../../abacus/corrections';
import { Backwards } from '../../kit/Backwards';
import { GApi } from '../../kit/GApi';
import { reasonOf } from '../../kit/http';
import { rounds } from '../../kit/rest';
import { SApi } from '../../kit/SApi';
import { SoundManager } from '../../kit/SoundManager';
import { waitForArt } from '../../kit/waiting';
import { answersStay, leaveRound, playMark, Round, sumsEndArt, type LeaveWords, type Step } from '../../ui';
import { judge } from '../../question';
import { isPassed, starsWon } from '../report/facts';
import { dropTables, keepTables } from './begun';
import { KeypadDevice } from './keypad';
import { findMode } from './modes';
import type { GameParams } from './params';
import { PlayerScreen } from './player-screen';
import { initQuestions } from './questions';
import { roundRecord, type RoundEnd } from './record';
import { buildRequest, groupOf, type QuestionRequest } from './request';
import { showResult, summaryOf } from './result';
import type {
  AnswerDevice,
  FinishedRound,
  Mode,
  ModeHost,
  ModeKind,
  PageProfile,
  RoundOptions,
  RoundQuestion,
  ResultParams,
} from './types';

export const HEARTS = 3;
const FEEDBACK = 1500;
/** Shorter delay in milliseconds before the round ends, for answer devices that have already shown the result. */
const BREATH = 500;

/** Profile for practising the mistakes of a test. It brings no stars, because it doesn't change how the test went. */
const practice: PageProfile = {
  isPart: true,
  summary: (round) => ({ ...summaryOf(round), stars: undefined, replay: '再测一次' }),
};

/**
 * Plays one round of calculations. It loads the questions, counts down, lets the mode present each one, then takes and
 * marks the answer.
 *
 * A round ends only once, by `gameOver` or by `leaveNow`. Nothing of it runs on afterwards.
 */
export class GameMainView extends PlayerScreen implements ModeHost {
  /** The round's own copy, so that the settings it was started with don't change. */
  readonly params: GameParams;
  /** False once the round is over or left. */
  isDoing = true;
  questions?: RoundQuestion[];
  /** Index of the current question. For a table, the index of its first question. */
  qIndex = 0;
  /** Clock, hearts and score. */
  readonly round: Round;
  readonly device: AnswerDevice;
  private readonly kind: ModeKind;
  private readonly mode: Mode;
  private readonly group: number;
  /** True for tests, in which the pupil isn't told whether an answer was right. */
  private readonly isTest: boolean;
  private readonly request: QuestionRequest;
  /** Request for a whole round of new questions. `request` counts only the questions that this round already has. */
  private readonly wholeRequest: QuestionRequest;
  /** When the round was requested, by the clock that doesn't stop in pauses. */
  private readonly starttime = clock.always();
  private pending = 0;
  /** True while an answer is expected. */
  private asking = false;
  private awaySince?: number;
  /** Time of the last answer on the round's clock, in milliseconds. */
  private answeredAt = 0;
  private hasBegun = false;

  constructor(private readonly options: RoundOptions) {
    super();
    const params = { ...options.params };
    this.params = params;
    this.name = 'gameMainView';
    this.zOrder = 999;
    // Only this mode can write the sign of a power or root.
    if (asksFor(params.type, 'sqrt')) params.mode = 'watch';
    const { begun } = options;
    const { device, ground, limitUsetime, modes, request = buildRequest } = options.profile ?? {};
    const kind = modes?.[params.mode] ?? findMode(params.mode);
    if (!kind) throw new Error('请选择练习模式 !');
    this.kind = kind;
    this.group = kind.group ?? groupOf(params.mode);
    this.isTest = limitUsetime !== undefined;
    this.wholeRequest = begun?.request ?? options.request ?? request(params);
    const { given } = this;
    this.answeredAt = begun?.doneTime ?? 0;
    this.qIndex = this.done.length;
    this.request = given ? { ...this.wholeRequest, qcount: given.length } : this.wholeRequest;
    // Rounding questions are always written on one line.
    if (params.from === 'round') params.isScroll = 2;
    this.round = new Round({
      hearts: params.study === 'pass' && !this.isTest ? (begun?.hearts ?? HEARTS) : undefined,
      used: this.answeredAt + (begun?.used ?? 0),
      marks: this.done.filter((_, i) => i % this.group === 0).map(({ r }) => r === 'T'),
      isTest: this.isTest,
      limit: params.isSports ? Math.max(1, params.time_sp) * 60_000 : limitUsetime && limitUsetime * 1000,
    });
    this.round.on('change', this, this.showRound).on('timeUp', this, this.onTimeUp).on('over', this, this.onOver);
    this.on('resize', this, () => {
      this.showRound();
      this.showSteps(this.board.trail.visible);
      this.answers.placeAgain();
    });

    const answer = (typed: string) => this.onClickCheckBtn(typed);
    const keypad = device ? undefined : new KeypadDevice(params, answer, this.group > 1, this.isTest);
    this.device = keypad ?? device!(answer, this);
    if (ground) this.child<Image>('bg')!.skin = ground;
    this.board.taken = this.device.room;
    this.board.low = this.device.low ?? 0;
    this.hasNote = kind.hasNote ?? false;
    this.board.add(this.device.node);
    this.mode = new kind.Mode(this);
    if (!keypad) return;
    keypad.onType = (typed) => {
      this.mode.type?.(typed);
      if (this.asking) this.keepTable();
    };
    keypad.node.keyboardNode.on('tab', this, (step: number) => this.asking && this.mode.selectNext?.(step));
  }

  /** Questions answered before the app was closed. */
  private get done(): readonly RoundQuestion[] {
    return this.options.begun?.done ?? [];
  }

  /** Questions that the round already has, so that it needn't request them. */
  private get given(): readonly RoundQuestion[] | undefined {
    const { begun, redo, questions } = this.options;
    return begun?.questions ?? redo ?? questions;
  }

  /** The current question, or all questions of the current table. */
  private get asked(): readonly RoundQuestion[] {
    return this.questions!.slice(this.qIndex, this.qIndex + this.group);
  }

  // ---- from the start to the first question

  play(): void {
    GApi.styleBack({ color: '#ffffff' });
    this.showRound();
    this.device.reset();
    void this.load();
  }

  private async load(): Promise<void> {
    this.waitForStart();
    try {
      const { given } = this;
      // Keeps the questions on a retry, when only the sounds had failed to load.
      this.questions ??= given
        ? [...this.done, ...given.map(({ id, t, q, a, row, col }) => ({ id, t, q, a, row, col }))]
        : await initQuestions(this.request, () => this.isDoing);
      if (!this.isDoing) return;
      const { device } = this;
      if (device instanceof KeypadDevice) this.hasNote ||= this.questions.some((question) => device.noteOn(question));
      this.showRound();
      await this.mode.prepare?.(this.questions);
      if (this.isDoing) this.begin();
    } catch (error) {
      if (!this.isDoing) return;
      console.warn('[GameMainView load]', error);
      this.fail(reasonOf(error), this.load);
    }
  }

  private begin(): void {
    this.wait();
    this.pending = Math.round(clock.always() - this.starttime);
    const start = () => {
      this.hasBegun = true;
      this.round.start();
      this.present();
    };
    if (this.options.profile?.noCountdown || (this.kind.startsAtOnce && !this.isFast)) start();
    else Backwards.play(start);
    waitForArt(() => this.leaveNow(), [], sumsEndArt);
  }

  // ---- questions

  /** Shows the question's number for a second, then the question. */
  private present(): void {
    this.hideQuestion();
    this.device.hide();
    if (!(this.kind.showsNumber ?? !this.isFast)) return this.presentNow();
    this.showSteps(true);
    this.board.showNumber(this.number);
    timers.once(1000, this, this.presentNow);
  }

  private presentNow(): void {
    this.board.hide();
    this.showSteps(this.mode.isSmall ?? false);
    this.mode.present(this.asked, this.number);
    const { cells } = this.options.begun ?? {};
    if (cells && this.qIndex === this.done.length) this.mode.fill?.(cells);
  }

  /** True for races and tests, in which the next question follows immediately. */
  private get isFast(): boolean {
    return this.params.isSports || this.isTest;
  }

  /** Number of the current question, counted from 1. */
  private get number(): number {
    return this.qIndex / this.group + 1;
  }

  ask(prompt = '', again?: () => void): void {
    if (!this.isDoing) return;
    if (prompt) {
      this.showSteps(true);
      if (!this.device.asks) this.board.say(prompt, 'think');
    }
    this.asking = true;
    this.device.show(this.asked[0]!);
    if (!again) return;
    this.offerAgain(() => {
      this.asking = false;
      this.device.hide();
      again();
    });
  }

  edit(typed: string): void {
    this.device.edit?.(typed);
  }

  note(text: string): void {
    this.device.note?.(text);
  }

  // ---- answers

  private onClickCheckBtn(typed: string): void {
    if (!this.asking || !this.isDoing) return;
    const question = this.asked[0]!;
    const judged = this.mode.check ? this.mode.check(typed) : judge(question.a, typed);
    if (!judged) {
      this.keepTable();
      return this.device.reset();
    }
    this.asking = false;
    const marks = [judged].flat();
    marks.forEach(({ u, right }, i) => {
      const one = this.asked[i]!;
      one.u = u;
      one.r = right ? 'T' : 'F';
    });
    const right = marks.every((one) => one.right);
    // Tests don't show mistakes, so nobody corrects them.
    corrections.answered(right || this.isTest, this.device.solution);
    this.round.answer(right);
    this.keepBegun();
    this.answeredAt = this.round.clock.used;
    this.keepTable(this.qIndex + this.group);
    if (this.isTest) this.hideQuestion();
    else if (!this.device.marks) this.showFeedback(right);
    if (!this.round.isOver) this.goOn(right);
  }

  /** Stores the unfinished tables from this one on. Races aren't stored, because they end with the page. */
  private keepTable(from = this.qIndex): void {
    const { mode, options, round, params, wholeRequest: request } = this;
    if (!options.keepsTables || !mode.cells || round.rules.limit) return;
    const questions = this.questions!.slice(from);
    if (!questions.length || round.isOver) return dropTables();
    const cells = from === this.qIndex ? mode.cells : undefined;
    const used = Math.round(round.clock.used - this.answeredAt);
    const [done, doneTime] = [this.questions!.slice(0, from), this.answeredAt];
    keepTables({ params, request, questions, cells, used, done, doneTime, hearts: round.hearts || undefined });
  }

  private showFeedback(right: boolean): void {
    playMark(right);
    this.hideQuestion();
    if (this.mode.marksItself) return;
    this.mode.clear?.();
    const { u, a } = this.asked[0]!;
    this.showSteps(true);
    this.answers.show(right, u!, a);
  }

  private goOn(right: boolean): void {
    const { qIndex, group, questions, device } = this;
    const isLast = qIndex + group >= questions!.length;
    if (isLast && !device.afterCheck) {
      this.round.clock.stop();
      return this.onNextQuestion(true);
    }
    if (this.isFast || device.marks) this.turnPage(right, isLast);
    else timers.once(FEEDBACK, this, this.turnPage, right, isLast);
  }

  private turnPage(right: boolean, isLast: boolean): void {
    this.device.hide();
    this.device.reset();
    this.hideQuestion();
    this.mode.clear?.();
    this.checkNextAddition(right, isLast);
  }

  /**
   * Continues, but first lets the page's answer device show something between two questions, such as a bonus question.
   */
  private checkNextAddition(right: boolean, isLast: boolean): void {
    let isOpen = true;
    const next = (bonus = true) => {
      if (!this.isDoing || !isOpen) return;
      isOpen = false;
      if (!bonus) this.round.loseHeart();
      if (!this.round.isOver) this.onNextQuestion(isLast);
    };
    if (this.device.afterCheck) this.device.afterCheck(right, next, () => this.gameOver(false));
    else next();
  }

  settle(isRight: boolean): void {
    const isLast = this.qIndex + this.group >= this.questions!.length;
    if (!isLast || (!isRight && this.round.isLastHeart)) return;
    this.round.decide(true);
    this.keepBegun();
  }

  /**
   * Goes on to the next question, or ends the round. A question counts as done only now, because a bonus question after
   * it belongs to it.
   */
  private onNextQuestion(isLast: boolean): void {
    if (!isLast) {
      this.qIndex += this.group;
      this.showRound();
      return this.present();
    }
    this.round.decide(true);
    this.keepBegun();
    timers.once(this.isFast || this.device.marks ? 200 : 1000, this, this.gameOver, true);
  }

  // ---- hearts and clock

  /** Counts a right number that was typed without OK. Half a number is no answer. */
  private onTimeUp(): void {
    const { typed } = this.device;
    if (!this.asking || !typed || this.mode.check || !judge(this.asked[0]!.a, typed).right) return;
    const isLast = this.qIndex + this.group >= this.questions!.length;
    this.onClickCheckBtn(typed);
    if (isLast) this.round.decide(true);
  }

  /** Called when the last heart is lost or the time is up. */
  private onOver(): void {
    this.keepBegun();
    if (this.round.clock.left > 0) timers.once(this.device.marks ? BREATH : FEEDBACK, this, this.gameOver, false);
    else this.gameOver(false);
  }

  override onPause(): void {
    this.awaySince ??= clock.wall() - clock.always();
    // The phone may close the app, and the time to think counts too.
    if (this.asking) this.keepTable();
    if (!this.isTest) this.round.pause();
    this.device.pause?.(true);
  }

  override onResume(): void {
    // While a phone sleeps, only the wall clock goes on.
    const slept = clock.wall() - clock.always() - (this.awaySince ?? Infinity);
    this.awaySince = undefined;
    if (!this.isTest) this.round.resume();
    else if (!this.isWaiting) this.round.clock.pass(slept);
    this.device.pause?.(false);
  }

  /** Stops the clock while something is loading, in tests too, because the pupil can't answer yet. */
  override wait(text?: string): void {
    super.wait(text);
    if (text) this.round.pause('wait');
    else this.round.resume('wait');
  }

  override fail(text: string, again: () => void): void {
    super.fail(text, again);
    this.round.pause('wait');
  }

  private showRound(): void {
    const { round, qIndex, group, questions = [] } = this;
    this.showProgress(round, qIndex / group, Math.ceil(questions.length / group), this.params.isSports);
  }

  /** Shows the results of the questions so far, if the current one leaves room for them. */
  private showSteps(isShown: boolean): void {
    const { questions = [], qIndex, group } = this;
    const steps = Array.from({ length: Math.ceil(questions.length / group) }, (_, i): Step => {
      // Questions that are asked together only count as right if all of them are.
      const together = questions.slice(i * group, (i + 1) * group);
      if (together.some(({ r }) => !r)) return i === qIndex / group ? 'now' : 'open';
      return together.every(({ r }) => r === 'T') ? 'right' : 'wrong';
    });
    this.setSteps(isShown ? steps : undefined, !this.isTest);
  }

  // ---- the end

  private recordOf(isSuccess: boolean): ResultParams {
    return this.record(isSuccess, this.questions ?? [], this.round.result);
  }

  private record(isSuccess: boolean, questions: readonly RoundQuestion[], result: RoundEnd['result'], stars?: number) {
    const { params, options, request } = this;
    const { profile } = options;
    const isWon = profile?.isWon?.(result, params) ?? (!this.isTest || isPassed(result));
    return roundRecord(
      {
        questions,
        qparams: request,
        isSuccess: isSuccess && isWon,
        levelId: this.isTest ? params.levelId : undefined,
        stars,
        result,
        pending: this.pending,
        totalUsetime: Math.round(clock.always() - this.starttime),
        name: profile?.name ?? '计算练习',
      },
      params,
    );
  }

  /** Returns the record that the server stores. */
  private keptRecord(isSuccess: boolean): RoundRecord {
    const { keep, isPart } = this.options.profile ?? {};
    const record = this.newRecord(isSuccess);
    const kept = keep?.(record) ?? record;
    return isPart ? partOf(kept) : kept;
  }

  /**
   * Returns the record without the tables that were answered before the app was closed, because the server gets them as
   * a separate result. The stars are those of the whole round.
   */
  private newRecord(isSuccess: boolean): ResultParams {
    const { done, round, questions = [] } = this;
    if (!done.length) return this.recordOf(isSuccess);
    const { result, rules } = round;
    const marks = round.marks.slice(rules.marks!.length);
    const qright = marks.filter(Boolean).length;
    const usetime = result.usetime - this.options.begun!.doneTime!;
    const counts = { qright, qwrong: marks.length - qright, score: qright, usetime };
    return this.record(isSuccess, questions.slice(done.length), counts, isSuccess ? starsWon(result) : undefined);
  }

  private keepBegun(): void {
    const { isDecided, isWon } = this.round;
    SApi.keep_begun_result(this.keptRecord(isWon), isDecided);
  }

  /** Sends the result. If that fails, it waits on the phone. */
  private keep(isSuccess: boolean): void {
    SApi.add_game_result(this.keptRecord(isSuccess)).catch((error: unknown) =>
      console.warn('[GameMainView keep]', error),
    );
  }

  private gameOver(isSuccess: boolean): void {
    if (!this.isDoing) return;
    const { params, options, questions = [] } = this;
    const record = this.recordOf(isSuccess);
    // After a reload the settings screen no longer knows how these tables were requested, so the request is passed on.
    const again = { ...options, request: options.begun?.request ?? options.request, begun: undefined };
    const { profile } = options;
    rounds.end(this.round);
    this.dropTable();
    this.endRound();
    this.keep(isSuccess);
    const finished: FinishedRound = {
      record,
      questions,
      params,
      group: this.group,
      summary: options.profile?.summary,
      replay: () => void startRound({ ...again, profile: profile?.next ?? profile, redo: undefined }),
      redo: (wrong) =>
        void startRound({ ...again, profile: this.isTest ? { ...practice, next: profile } : profile, redo: wrong }),
      leave: () => goHome(options),
    };
    (options.profile?.showResult ?? showResult)(finished);
  }

  /** Ends the round, however the screen is removed. */
  override destroy(): void {
    this.isDoing = false;
    super.destroy();
  }

  override onBack(): void {
    if (!this.isDoing) return;
    void leaveRound(this).then((isLeft) => isLeft && this.dropTable());
  }

  private dropTable(): void {
    if (this.options.keepsTables) dropTables();
  }

  /** True from the first question on, because a pupil who has watched numbers has already done something. */
  get isUnderWay(): boolean {
    return this.hasBegun && !this.round.isDecided;
  }

  get leaveWords(): LeaveWords | undefined {
    return answersStay(this.round.marks.length);
  }

  leaveNow(): void {
    if (!this.isDoing) return;
    SApi.leave_begun_round();
    this.endRound();
    SoundManager.stopAllSound();
    goHome(this.options);
  }

  /** Stops everything that the round was doing, except the sounds for right and wrong. */
  private endRound(): void {
    this.isDoing = false;
    timers.clear(this);
    this.round.leave();
    Backwards.stop();
    this.mode.stop?.();
    this.device.stop?.();
    GApi.styleBack({ color: '#000000' });
    this.destroy();
  }
}

function goHome({ home }: RoundOptions): void {
  if (home) stage.views.add(home);
  else GApi.leave();
}

/** Starts a round in place of the home screen. */
export function startRound(options: RoundOptions): GameMainView {
  const player = new GameMainView(options);
  options.home?.remove();
  stage.views.add(player);
  player.play();
  return player;
}
