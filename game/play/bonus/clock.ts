import { Box, Drawing, timers } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { RoundClock } from '../../ui';

const { night, color } = tokens;
const HEIGHT = 16;

/** Time limit of a bonus question in a race, shown as a shrinking bar across the screen. */
export class BonusClock extends Box {
  private readonly bar = new Drawing();
  private readonly clock = new RoundClock(() => this.second());
  private seconds = 0;
  private lose?: () => void;

  constructor() {
    super();
    this.set({ name: 'bonusClock', left: 0, right: 0, top: 132, height: HEIGHT, visible: false, mouseEnabled: false });
    this.add(this.bar);
  }

  /** Starts the clock. It runs one second longer than the bar, which is empty in the last second. */
  start(seconds: number, lose: () => void): void {
    this.seconds = seconds;
    this.lose = lose;
    this.visible = true;
    this.clock.start((seconds + 1) * 1000);
    timers.frame(this, this.show);
  }

  stop(): void {
    this.clock.stop();
    this.lose = undefined;
    this.visible = false;
    timers.clear(this);
  }

  pause(isPaused: boolean): void {
    if (isPaused) this.clock.pause();
    else this.clock.resume();
  }

  private second(): void {
    if (this.clock.left > 0) return;
    const { lose } = this;
    this.stop();
    lose?.();
  }

  private show(): void {
    const left = Math.max(0, 1 - this.clock.used / (this.seconds * 1000));
    this.bar.clear().rect(0, 0, this.width, HEIGHT, { fill: night.panel });
    this.bar.rect(0, 0, this.width * left, HEIGHT, { fill: left < 1 / 3 ? color.coralBright : color.gold });
  }
}
