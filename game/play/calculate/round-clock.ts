import { clock, timers } from '../../../engine';

const HURRY = 10;

/** The clock of a round: it counts up, or down from a race's length. Pauses cost nothing. */
export class RoundClock {
  /** Seconds played; in a race seconds left. */
  seconds = 0;
  private length = 0;
  private startedAt?: number;
  private pausedAt?: number;
  private ticking = false;

  /** `onTimerLoop` runs after each second. */
  constructor(private readonly onTimerLoop: () => void) {}

  /** A race has its length in seconds. */
  start(length = 0): void {
    this.seconds = this.length = length;
    this.startedAt = clock.now();
    this.ticking = true;
    this.go();
  }

  stop(): void {
    this.ticking = false;
    timers.clear(this);
  }

  pause(): void {
    this.pausedAt ??= clock.now();
    timers.clear(this);
  }

  resume(): void {
    const { pausedAt, startedAt } = this;
    if (pausedAt === undefined) return;
    this.pausedAt = undefined;
    if (startedAt !== undefined) this.startedAt = startedAt + clock.now() - Math.max(pausedAt, startedAt);
    this.go();
  }

  /** Milliseconds that the pupil has used; in a race whole seconds. */
  get used(): number {
    if (this.length) return (this.length - this.seconds) * 1000;
    return this.startedAt === undefined ? 0 : clock.now() - this.startedAt;
  }

  /** A race is about to end. */
  get isHurrying(): boolean {
    return this.length > 0 && this.seconds <= HURRY;
  }

  private go(): void {
    if (this.ticking && this.pausedAt === undefined) timers.loop(1000, this, this.tick);
  }

  private tick(): void {
    this.seconds += this.length ? -1 : 1;
    this.onTimerLoop();
  }
}
