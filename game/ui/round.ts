import { clock } from '../../engine/clock';
import { Emitter } from '../../engine/events';
import { rounds } from '../kit/rest';
import { getStar } from '../kit/results';
import type { Step } from './progress';
import { RoundClock } from './round-clock';

/** Whoever comes back to a round has at least so long to find into it again. */
const FRESH = 20_000;

export interface RoundRules {
  /** Mistakes that are allowed. Without hearts a mistake costs nothing. */
  hearts?: number;
  /** The round goes on when all hearts are gone. */
  goesOn?: boolean;
  /** Milliseconds until the time is up. Without it the clock counts up. */
  limit?: number;
  /** A test: its time goes on while the page stands still, behind a question or in the background. */
  isTest?: boolean;
  /** Who is still there when the time is up has won. */
  survives?: boolean;
  /** Milliseconds that the stars are measured by, where the time doesn't end the round. */
  starTime?: number;
  /** Milliseconds played before, for a round that goes on where it was left. */
  used?: number;
  /** How many questions (or finds, or pairs) win the round. */
  questions?: number;
}

/** What a round emits, besides 'change' when the screen has something new to show. */
interface RoundEvents {
  answer: [isRight: boolean];
  /** Once. */
  over: [isWon: boolean];
}

/** How a round stands: clock, hearts, score, answers. It knows no nodes. */
export class Round extends Emitter<RoundEvents> {
  readonly clock: RoundClock;
  hearts: number;
  score = 0;
  /** Each question that was answered. */
  readonly marks: boolean[] = [];
  private won?: boolean;
  isOver = false;

  constructor(readonly rules: RoundRules = {}) {
    super();
    this.clock = new RoundClock(() => this.second(), rules.isTest ? clock.always : clock.now);
    this.clock.length = rules.limit ?? 0;
    this.hearts = rules.hearts ?? 0;
  }

  start(): void {
    const { limit, used = 0, isTest } = this.rules;
    rounds.begin(this, isTest);
    this.clock.start(limit, limit ? Math.min(used, Math.max(0, limit - FRESH)) : used);
    this.emit('change', this);
  }

  /** Counts an answer. The last heart loses the round; the last question wins it, however it was answered. */
  answer(isRight: boolean, points = isRight ? 1 : 0): void {
    if (this.isOver) return;
    const { hearts, questions, goesOn } = this.rules;
    this.marks.push(isRight);
    this.score += points;
    if (!isRight && this.hearts) this.hearts--;
    this.emit('change', this);
    this.emit('answer', isRight);
    if (hearts && !goesOn && this.hearts <= 0) this.end(false);
    else if (questions && this.marks.length >= questions) this.end(true);
  }

  /** For mistakes that answer no question. */
  loseHeart(): void {
    if (this.isOver || !this.hearts) return;
    this.hearts--;
    this.emit('change', this);
    if (!this.hearts && !this.isDecided) this.end(false);
  }

  /**
   * The step that decides the round was done: from now on neither clock nor mistakes change how it ends. `end` follows as
   * soon as the step has been shown.
   */
  decide(isWon: boolean): void {
    if (this.isDecided) return;
    this.won = isWon;
    this.clock.stop();
  }

  /** Ends the round, as it was decided; whatever comes later changes nothing. */
  end(isWon: boolean): void {
    if (this.isOver) return;
    this.decide(isWon);
    this.isOver = true;
    this.clock.stop();
    rounds.end(this);
    this.emit('over', this.isWon);
  }

  /** The next mistake loses the round. */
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

  /** Leaves the round without an end. */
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

  /** For the beads on the rod. */
  get steps(): Step[] {
    const { questions = this.marks.length } = this.rules;
    return Array.from({ length: questions }, (_, i) => {
      const mark = this.marks[i];
      if (mark !== undefined) return mark ? 'right' : 'wrong';
      return i === this.marks.length ? 'now' : 'open';
    });
  }

  /** What the round brings as it stands: the hearts that are left, or without hearts what the time allows. */
  get stars(): number {
    const { hearts, limit, starTime = limit } = this.rules;
    if (hearts) return Math.min(3, this.hearts);
    return starTime ? getStar(this.clock.used, starTime) : 3;
  }

  /** What `finishLevel` stores. */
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
    if (this.clock.left <= 0) this.end(!!this.rules.survives);
  }
}
