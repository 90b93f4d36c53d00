import { timers } from '../../engine/timers';
import { GApi } from './GApi';

/** Milliseconds for which a child can look at the end of a round before a break may cover it. */
const LOOK = 8000;

/** Knows whether a round is running, and tells the shell, so that it never starts a break during a round. */
class Rounds {
  private running?: object;
  private isEnding = false;

  get isRunning(): boolean {
    return this.running !== undefined;
  }

  /** `now` means that the round can't wait for a break, because its time is running or others are playing too. */
  begin(round: object, now = false): void {
    // Allows a break between two rounds, even if the pupil starts the next one immediately.
    if (this.isEnding && !now) this.tellEnd();
    timers.clear(this);
    this.isEnding = false;
    this.running = round;
    void GApi.post('antiAddictionStop');
  }

  /** Only the latest round counts, because an earlier one may be removed after the next has begun. */
  end(round: object, look = LOOK): void {
    if (this.running !== round) return;
    this.running = undefined;
    this.isEnding = true;
    if (look) timers.once(look, this, this.tellEnd);
    else this.tellEnd();
  }

  /** Reports the end of the last round immediately, because the page is about to close. */
  close(): void {
    if (!this.isEnding) return;
    timers.clear(this);
    this.tellEnd();
  }

  private tellEnd(): void {
    this.isEnding = false;
    void GApi.post('antiAddictionStart');
  }
}

export const rounds = new Rounds();
