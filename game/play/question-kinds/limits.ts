import { clock } from '../../../engine/clock';
import { timers } from '../../../engine/timers';
import type { TemplateView } from './template';

/** A slot's own limits: after the time for reading the question goes, after that for writing the answer counts as it is. */
export class SlotLimits {
  private until = 0;
  /** What follows the time for reading. */
  private writeTimes?: number;

  /** `now` is the time that counts for the paper, in milliseconds. */
  constructor(
    private readonly template: () => TemplateView | undefined,
    private readonly now: () => number = clock.now,
  ) {}

  /** Milliseconds; -1 = none. */
  start(readTimes: number, writeTimes: number): void {
    this.end();
    const isReading = readTimes > 0;
    const time = isReading ? readTimes : writeTimes;
    if (time <= 0) return;
    this.writeTimes = isReading ? writeTimes : undefined;
    this.until = this.now() + time;
    timers.once(time, this, this.check);
  }

  end(): void {
    this.until = 0;
    timers.clear(this);
  }

  /** Milliseconds until the limit that runs now, if any. */
  get left(): number {
    return this.until && Math.max(0, this.until - this.now());
  }

  /** Also when the paper's time has made a leap. */
  check(): void {
    if (!this.until) return;
    const left = this.until - this.now();
    const { writeTimes } = this;
    // The paper's time stood still for a while.
    if (left >= 1) timers.once(left, this, this.check);
    else if (writeTimes === undefined) this.template()?.confirm();
    else {
      this.template()?.renderingComplete();
      this.start(-1, writeTimes);
    }
  }
}
