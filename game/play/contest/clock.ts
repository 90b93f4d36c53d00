import { clock } from '../../../engine/clock';
import { $_RANK } from './records';

const SAMPLES = 32;
const PINGS = 8;

/** The server's clock as this phone knows it, however wrong the phone's own is. */
export class TimeCalibration {
  /** Server time less page time, as each message showed it: the way here only ever makes it smaller. */
  private samples: number[] = [];
  private latencies: number[] = [];
  private isOld = false;

  /** Takes the time stamp of a message that has just come. */
  calibrateServerTime(times: number): void {
    if (this.isOld) this.samples = [];
    this.isOld = false;
    this.samples = [...this.samples, times - clock.now()].slice(-SAMPLES);
    $_RANK.lastServerTime = this.getDateTimeCurrent();
  }

  /** How long a question to the server and its answer took. */
  noteLatency(ms: number): void {
    this.latencies = [...this.latencies, ms].slice(-PINGS);
  }

  /** The page slept or the line was cut: what was known counts only until the server is heard again. */
  restart(): void {
    this.isOld = true;
  }

  /** Milliseconds on the server's clock; the phone's own until the server has been heard. */
  getDateTimeCurrent(): number {
    if (!this.samples.length) return clock.wall();
    const way = this.latencies.length ? Math.min(...this.latencies) / 2 : 0;
    return Math.round(clock.now() + Math.max(...this.samples) + way);
  }
}

export const serverClock = new TimeCalibration();
