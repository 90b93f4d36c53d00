import { clock } from '../../engine/clock';
import { Emitter } from '../../engine/events';
import { rounds } from '../kit/rest';
import { getStar } from '../kit/results';
import type { Step } from './progress';
import { RoundClock } from './round-clock';

/** Least milliseconds that a pupil has left when continuing a round, to find back into it. */
const FRESH = 20_000;

export interface RoundRules {
  /** Number of mistakes that are allowed. Without hearts, mistakes cost nothing. */
  hearts?: number;
  /** Whether the round goes on when all hearts are lost. */
  goesOn?: boolean;
  /** Time limit in milliseconds. Without one the clock counts up. */
  limit?: number;
  /** Whether this is a test. Its time goes on during dialogs and while the app is in the background. */
  isTest?: boolean;
  /** Whether a pupil who is still playing when the time is up has won. */
  survives?: boolean;
  /** Milliseconds by which the stars are measured, if the time doesn't end the round. */
  starTime?: number;
  /** Milliseconds played before, if the round is continued. */
  used?: number;
  /** For each question answered before, whether the answer was right. */
  marks?: readonly boolean[];
  /** Number of questions (or finds, or pairs) that win the round. */
  questions?: number;
}

/** Events of a round. It also emits 'change' when the screen has something new to show. */
interface RoundEvents {
  answer: [isRight: boolean];
  /** Emitted before the round ends because the time is up, so that a typed answer can still count. */
  timeUp: [];
  /** Emitted once. */
  over: [isWon: boolean];
}

/** The state of a round: clock, hearts, score and answers. It doesn't use any nodes. */
export class Round extends Emitter<RoundEvents> {
  readonly clock: RoundClock;
  hearts: number;
  score: number;
  /** For each answered question, whether the answer was right. */
  readonly marks: boolean[];
  private won?: boolean;
  isOver = false;

  constructor(readonly rules: RoundRules = {}) {
    super();
    this.clock = new RoundClock(() => this.second(), rules.isTest ? clock.always : clock.now);
    this.clock.length = rules.limit ?? 0;
    this.hearts = rules.hearts ?? 0;
    this.marks = [...(rules.marks ?? [])];
    this.score = this.right;
  }

  start(): void {
    const { limit, used = 0, isTest } = this.rules;
    rounds.begin(this, isTest);
    this.clock.start(limit, limit ? Math.min(used, Math.max(0, limit - FRESH)) : used);
    this.emit('change', this);
  }

  /**
   * Returns whether this answer to the current question would win or lose the round, or `undefined` if the round would
   * go on. The last question wins it, unless a round with hearts has no right answer at all.
   */
  outcomeOf(isRight: boolean): boolean | undefined {
    const { hearts, questions } = this.rules;
    if (!isRight && this.isLastHeart) return false;
    if (!questions || this.marks.length + 1 < questions) return undefined;
    return !hearts || isRight || this.right > 0;
  }

  answer(isRight: boolean, points = isRight ? 1 : 0): void {
    if (this.isOver) return;
    const outcome = this.outcomeOf(isRight);
    this.marks.push(isRight);
    this.score += points;
    if (!isRight && this.hearts) this.hearts--;
    this.emit('change', this);
    this.emit('answer', isRight);
    if (outcome !== undefined) this.end(outcome);
  }

  /** Takes a heart for a mistake that answers no question. */
  loseHeart(): void {
    if (this.isOver || !this.hearts) return;
    this.hearts--;
    this.emit('change', this);
    if (!this.hearts && !this.isDecided) this.end(false);
  }

  /**
   * Fixes the result, because the deciding step has been made. Neither the clock nor mistakes change it any more. `end`
   * follows when the step has been shown.
   */
  decide(isWon: boolean): void {
    if (this.isDecided) return;
    this.won = isWon;
    this.clock.stop();
  }

  /** Ends the round with the result that was decided. Later calls change nothing. */
  end(isWon: boolean): void {
    if (this.isOver) return;
    this.decide(isWon);
    this.isOver = true;
    this.clock.stop();
    rounds.end(this);
    this.emit('over', this.isWon);
  }

  /** Whether the next mistake loses the round. */
  get isLastHeart(): boolean {
    return !this.rules.goesOn && this.hearts === 1;
  }

  get isDecided(): boolean {
    return this.won !== undefined;
  }

  get isWon(): boolean {
    return this.won === true;
  }

  pause(by?: string): void {
    this.clock.pause(by);
  }
  resume(by?: string): void {
    this.clock.resume(by);
  }

  /** Leaves the round without a result. */
  leave(): void {
    this.won ??= false;
    this.isOver = true;
    this.clock.stop();
    rounds.end(this, 0);
    this.offAll();
  }

  get right(): number {
    return this.marks.filter(Boolean).length;
  }

  /** State of each question, for the beads on the rod. */
  get steps(): Step[] {
    const { questions = this.marks.length } = this.rules;
    return Array.from({ length: questions }, (_, i) => {
      const mark = this.marks[i];
      if (mark !== undefined) return mark ? 'right' : 'wrong';
      return i === this.marks.length ? 'now' : 'open';
    });
  }

  /** Stars that the round would bring now: the hearts that are left or, without hearts, what the time allows. */
  get stars(): number {
    const { hearts, limit, starTime = limit } = this.rules;
    if (hearts) return Math.min(3, this.hearts);
    return starTime ? getStar(this.clock.used, starTime) : 3;
  }

  /** Values that `finishLevel` stores. */
  get result() {
    const { right, marks, score } = this;
    return {
      isSuccess: this.isWon,
      usetime: Math.round(this.clock.used),
      score,
      qtotal: this.rules.questions ?? marks.length,
      qright: right,
      qwrong: marks.length - right,
    };
  }

  private second(): void {
    this.emit('change', this);
    if (this.clock.left > 0) return;
    this.emit('timeUp');
    // The last answer may have decided the round.
    if (!this.isDecided) this.end(!!this.rules.survives);
  }
}
