import { timers } from '../../engine/timers';
import { GApi } from './GApi';

/** So long a child may look at a round's last picture and its card before the rest that is due covers them. */
const LOOK = 8000;

/** Tells the app when rounds run: it sends nobody to rest in the middle of one. */
class Rounds {
  private running?: object;
  private isEnding = false;

  /** `now`: the round can't wait for a rest, as its time runs on, or others play along. */
  begin(round: object, now = false): void {
    // Who goes on at once has a moment between two rounds all the same.
    if (this.isEnding && !now) this.tellEnd();
    timers.clear(this);
    this.isEnding = false;
    this.running = round;
    void GApi.post('antiAddictionStop');
  }

  /** Only the latest round counts: an earlier one may be put away after the next has begun. */
  end(round: object, look = LOOK): void {
    if (this.running !== round) return;
    this.running = undefined;
    this.isEnding = true;
    if (look) timers.once(look, this, this.tellEnd);
    else this.tellEnd();
  }

  private tellEnd(): void {
    this.isEnding = false;
    void GApi.post('antiAddictionStart');
  }
}

export const rounds = new Rounds();
