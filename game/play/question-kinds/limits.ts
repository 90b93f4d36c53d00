import { clock } from '../../../engine/clock';
import { timers } from '../../../engine/timers';
import type { TemplateView } from './template';

/**
 * The running time limit of a slot. After the time for reading, the question disappears. After the time for writing, the
 * answer counts as it is.
 */
export class SlotLimits {
  private until = 0;
  private isReading = false;

  /** `now` returns the time that counts for the paper, in milliseconds. */
  constructor(
    private readonly template: () => TemplateView | undefined,
    private readonly now: () => number = clock.now,
  ) {}

  /** Starts the time for reading, or without one the time for writing, in milliseconds. -1 means no limit. */
  start(readTimes: number, writeTimes: number): void {
    this.end();
    this.isReading = readTimes > 0;
    const time = this.isReading ? readTimes : writeTimes;
    if (time <= 0) return;
    this.until = this.now() + time;
    timers.once(time, this, this.check);
  }

  end(): void {
    this.until = 0;
    timers.clear(this);
  }

  /** Milliseconds until the current limit, or 0 if there is none. */
  get left(): number {
    return this.until && Math.max(0, this.until - this.now());
  }

  /** Ends the current limit if its time is over. Also called when the paper's time has jumped. */
  check(): void {
    if (!this.until) return;
    const left = this.until - this.now();
    // The paper's time has stood still for a while, so the timer was too early.
    if (left >= 1) return timers.once(left, this, this.check);
    this.end();
    if (this.isReading) this.template()?.renderingComplete();
    else this.template()?.endWriting();
  }
}
