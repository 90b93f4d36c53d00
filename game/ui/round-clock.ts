import { clock, timers } from '../../engine';

const HURRY = 10;

/** Starts a stopwatch in milliseconds that goes on while the phone sleeps. The date does, but it can be set back. */
export function stopwatch(): () => number {
  const [date, time] = [clock.wall(), clock.always()];
  return () => Math.max(clock.wall() - date, clock.always() - time);
}

/** The clock of a round: it counts up, or down from a length. Pauses cost nothing. */
export class RoundClock {
  /** In milliseconds, of a round that ends with its time; shown before it starts, too. */
  length = 0;
  private startedAt?: number;
  private pausedAt?: number;
  private readonly pausedBy = new Set<string>();
  private stoppedAt?: number;
  private sinceStop?: () => number;

  /** `onSecond` runs after each second; the last one of a countdown finds no time `left`. `now` is the time that counts. */
  constructor(
    private readonly onSecond: () => void,
    private readonly now: () => number = clock.now,
  ) {}

  /** `length` in milliseconds, for a round that ends with its time; `used` is what has passed of it already. */
  start(length = 0, used = 0): void {
    this.length = length;
    this.startedAt = this.now() - used;
    this.pausedAt = this.stoppedAt = undefined;
    this.pausedBy.clear();
    this.arm();
  }

  /** The time stays as it is now. */
  stop(): void {
    if (this.stoppedAt === undefined) this.sinceStop = stopwatch();
    this.stoppedAt ??= this.pausedAt ?? this.now();
    timers.clear(this);
  }

  /** The time goes on when everybody who paused it has resumed it: a dialog may be open when the app comes back. */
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

  /** The page stood still, but this time counts: it may be up. */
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

  /** Milliseconds since it was stopped, with those that the phone was away. */
  get idle(): number {
    return this.stoppedAt === undefined ? 0 : this.sinceStop!();
  }

  /** Milliseconds until the time is up. */
  get left(): number {
    return this.length ? this.length - this.used : Infinity;
  }

  /** What a clock shows: seconds played, or left where the time runs out. */
  get seconds(): number {
    return this.length ? Math.ceil(Math.round(this.left) / 1000) : Math.floor(Math.round(this.used) / 1000);
  }

  /** The time is about to run out. */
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
