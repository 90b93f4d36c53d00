import { stage, timers, View, type Picture } from '../../../engine';
import type { Flag } from '../../../protocol/records';
import { corrections } from '../../abacus/corrections';
import { Backwards } from '../../kit/Backwards';
import { GApi } from '../../kit/GApi';
import type { Params } from '../../kit/records';
import { finishLevel, keepBegunLevel } from '../../kit/results';
import { SApi } from '../../kit/SApi';
import { SoundManager } from '../../kit/SoundManager';
import { waitForArt } from '../../kit/waiting';
import { answersStay, Ground, leaveRound, playMark, Round, TopBar, type LeaveWords } from '../../ui';
import { mistakeRows } from '../report/book';
import { factsOf, starsWon, verdict } from '../report/facts';
import type { Mistake } from '../report/row';
import { showOutcome } from '../report/view';

const HEARTS = 3;

/** A question that the page has created itself. */
export interface Asked {
  q: string;
  /** The pupil's answer, and whether it was right. */
  u?: string;
  r?: Flag;
}

/**
 * A round on a night background, with countdown, questions, three hearts and result sheet. Afterwards the settings
 * screen comes back unchanged.
 */
export abstract class DrillRound<Q extends Asked> extends View {
  protected readonly round: Round;
  protected readonly bar: TopBar;
  private hasBegun = false;

  constructor(
    protected readonly questions: readonly Q[],
    /** Screen that started the round. */
    private readonly home: View,
    ground: Picture,
  ) {
    super();
    this.name = 'round';
    this.round = new Round({ hearts: HEARTS, questions: questions.length });
    this.bar = new TopBar({ round: this.round, clock: true, button: 'sound', isNight: true });
    this.add(new Ground(ground), this.bar);
  }

  /** Shows the current question. */
  protected abstract ask(question: Q): void;
  /** Creates the same round with new questions. */
  protected abstract again(): DrillRound<Q>;
  /**
   * Returns the settings that are stored with the result. `mode` and `levelId` identify it. Without settings, nothing
   * is sent to the server.
   */
  protected params(): Params | undefined {
    return undefined;
  }
  protected abstract mistakeOf(question: Q): Mistake;
  /** Stops the sounds of the question. */
  protected hush(): void {}

  /** Index of the current question. */
  protected get qIndex(): number {
    return this.round.marks.length;
  }

  protected get question(): Q {
    return this.questions[this.qIndex]!;
  }

  /** Starts the round in place of the home screen. */
  play(): void {
    this.home.remove();
    stage.views.add(this);
    GApi.styleBack({ color: '#ffffff' });
    this.countDown();
    waitForArt(() => this.leaveNow());
  }

  protected countDown(): void {
    Backwards.play(() => this.begin());
  }

  private begin(): void {
    this.hasBegun = true;
    this.round.start();
    this.next();
  }

  private next(): void {
    this.bar.moveOn();
    this.ask(this.question);
  }

  /** Marks the current question. After `ms` milliseconds the next question follows, or the round ends. */
  protected mark(u: string, isRight: boolean, ms: number): void {
    this.question.u = u;
    this.question.r = isRight ? 'T' : 'F';
    corrections.answered(isRight);
    playMark(isRight);
    this.round.answer(isRight);
    this.keep();
    timers.once(ms, this, this.goOn);
  }

  private goOn(): void {
    if (this.round.isOver) this.finish();
    else this.next();
  }

  /**
   * Saves the answers. The last answer completes the round, so a pupil who leaves before the result sheet loses
   * nothing.
   */
  private keep(): void {
    const { round, questions } = this;
    const { result, hearts } = round;
    const params = this.params();
    if (!params) return;
    const stars = result.isSuccess ? starsWon(result) : 0;
    const level = { ...result, score: hearts, stars, questions };
    if (round.isOver) finishLevel(level, { params });
    else keepBegunLevel(level, params);
  }

  private finish(): void {
    const { round, questions } = this;
    const { result } = round;
    const wrong = questions.filter(({ r }) => r === 'F');
    this.close();
    showOutcome({
      isWon: result.isSuccess,
      summary: {
        ...verdict(result, result.isSuccess),
        facts: factsOf(result),
        replay: '再做一次',
        mistakes: '查看错题',
        book: '查看错题',
      },
      mistakes: wrong.length ? mistakeRows(wrong.map((one) => this.mistakeOf(one))) : undefined,
      replay: () => this.again().play(),
      leave: () => this.goHome(),
    });
  }

  override onBack(): void {
    void leaveRound(this);
  }

  get isUnderWay(): boolean {
    return this.hasBegun && !this.round.isOver;
  }

  get leaveWords(): LeaveWords | undefined {
    return this.params() && answersStay(this.round.marks.length);
  }

  leaveNow(): void {
    SApi.leave_begun_round();
    this.round.leave();
    SoundManager.stopAllSound();
    this.close();
    GApi.styleBack({ color: '#000000' });
    this.goHome();
  }

  /** Removes the screen, and stops everything that it was waiting for. */
  private close(): void {
    Backwards.stop();
    this.hush();
    this.destroy();
  }

  private goHome(): void {
    stage.views.add(this.home);
  }
}
