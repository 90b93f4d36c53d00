import { timers } from '../../../engine/timers';
import type { TemplateView } from './template';

/** A slot's own limits: after the time for reading the question goes, after that for writing the answer counts as it is. */
export class SlotLimits {
  constructor(private readonly template: () => TemplateView | undefined) {}

  /** Milliseconds; -1 = none. */
  start(readTimes: number, writeTimes: number): void {
    this.end();
    if (readTimes > 0) timers.once(readTimes, this, this.readingIsOver, writeTimes);
    else if (writeTimes > 0) timers.once(writeTimes, this, this.writingIsOver);
  }

  end(): void {
    timers.clear(this);
  }

  private readingIsOver(writeTimes: number): void {
    this.template()?.renderingComplete();
    this.start(-1, writeTimes);
  }

  private writingIsOver(): void {
    this.template()?.confirm();
  }
}
