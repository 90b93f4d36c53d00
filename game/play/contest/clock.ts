import { clock } from '../../../engine/clock';
import { $_RANK } from './records';

const SAMPLES = 32;
const PINGS = 8;

/** The server's clock, worked out from its messages. The phone's own clock may be wrong. */
export class TimeCalibration {
  /** Server time minus page time, for the latest messages. The time that a message travels only makes this smaller. */
  private samples: number[] = [];
  private latencies: number[] = [];
  private isOld = false;

  /** Uses the time stamp of a message that has just arrived. */
  calibrateServerTime(times: number): void {
    if (this.isOld) this.samples = [];
    this.isOld = false;
    this.samples = [...this.samples, times - clock.now()].slice(-SAMPLES);
    $_RANK.lastServerTime = this.getDateTimeCurrent();
  }

  /** Notes how many milliseconds a heartbeat and its answer took. */
  noteLatency(ms: number): void {
    this.latencies = [...this.latencies, ms].slice(-PINGS);
  }

  /**
   * Called when the page has slept or the connection was lost. Old samples then count only until the next message from
   * the server.
   */
  restart(): void {
    this.isOld = true;
  }

  /** Returns the server's time in milliseconds, or the phone's own before the first message. */
  getDateTimeCurrent(): number {
    if (!this.samples.length) return clock.wall();
    const way = this.latencies.length ? Math.min(...this.latencies) / 2 : 0;
    return Math.round(clock.now() + Math.max(...this.samples) + way);
  }
}

export const serverClock = new TimeCalibration();
