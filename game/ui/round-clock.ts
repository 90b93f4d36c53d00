import { clock, timers } from '../../engine';

const HURRY = 10;

/** Starts a stopwatch, which also counts while the phone sleeps. Returns a function for the milliseconds. */
export function stopwatch(): () => number {
  const start = clock.withSleep();
  return () => clock.withSleep() - start;
}

/** The clock of a round. It counts up, or down from a time limit. Pauses don't count. */
export class RoundClock {
  /** Time limit in milliseconds, for a round that ends with its time. Also shown before the clock starts. */
  length = 0;
  private startedAt?: number;
  private pausedAt?: number;
  private readonly pausedBy = new Set<string>();
  private stoppedAt?: number;
  private sinceStop?: () => number;

  /**
   * `onSecond` runs after each second. At the last second of a countdown, `left` is 0. `now` returns the time that
   * counts.
   */
  constructor(
    private readonly onSecond: () => void,
    private readonly now: () => number = clock.now,
  ) {}

  /**
   * Starts the clock. `length` is the time limit in milliseconds, and `used` are the milliseconds that have already
   * passed.
   */
  start(length = 0, used = 0): void {
    this.length = length;
    this.startedAt = this.now() - used;
    this.pausedAt = this.stoppedAt = undefined;
    this.pausedBy.clear();
    this.arm();
  }

  /** Stops the clock. It doesn't go on after that. */
  stop(): void {
    if (this.stoppedAt === undefined) this.sinceStop = stopwatch();
    this.stoppedAt ??= this.pausedAt ?? this.now();
    timers.clear(this);
  }

  /**
   * Pauses the clock until everybody who has paused it resumes it. A dialog may still be open when the app comes back,
   * for example.
   */
  pause(by = ''): void {
    this.pausedBy.add(by);
    this.pausedAt ??= this.now();
    timers.clear(this);
  }

  resume(by = ''): void {
    this.pausedBy.delete(by);
    if (this.pausedBy.size) return;
    const { pausedAt, startedAt } = this;
    this.pausedAt = undefined;
    if (pausedAt === undefined || startedAt === undefined || this.stoppedAt !== undefined) return;
    this.startedAt = startedAt + this.now() - Math.max(pausedAt, startedAt);
    this.arm();
  }

  /** Adds time in which the page stood still, if that time counts. The time may then be up. */
  pass(ms: number): void {
    if (this.startedAt === undefined) return;
    this.startedAt -= Math.max(0, ms);
    if (this.left <= 0 && !this.isPaused && this.stoppedAt === undefined) this.tick();
  }

  get isPaused(): boolean {
    return this.pausedAt !== undefined;
  }

  /** Milliseconds played. */
  get used(): number {
    if (this.startedAt === undefined) return 0;
    const used = (this.stoppedAt ?? this.pausedAt ?? this.now()) - this.startedAt;
    return Math.max(0, this.length ? Math.min(this.length, used) : used);
  }

  /** Milliseconds since the clock was stopped, including those in which the phone was away. */
  get idle(): number {
    return this.stoppedAt === undefined ? 0 : this.sinceStop!();
  }

  /** Milliseconds until the time is up. */
  get left(): number {
    return this.length ? this.length - this.used : Infinity;
  }

  /** Seconds to show: those that were played or, with a time limit, those that are left. */
  get seconds(): number {
    return this.length ? Math.ceil(Math.round(this.left) / 1000) : Math.floor(Math.round(this.used) / 1000);
  }

  /** Whether the time is about to run out. */
  get isHurrying(): boolean {
    return this.length > 0 && this.seconds <= HURRY;
  }

  private arm(): void {
    timers.once(1000 - (Math.round(this.used) % 1000), this, this.tick);
  }

  private tick(): void {
    if (this.left > 0) this.arm();
    else timers.clear(this);
    this.onSecond();
  }
}
