import { Box } from '../../engine';
import { tokens } from '../../art/tokens';
import { RoundCache } from '../play/contest/round-cache';
import { Text, Tile } from '../ui';

const LEAST = 0.1;
const MOST = 1.5;
/** At least 40 CSS px high on a phone. */
const BUTTON = { width: 120, height: 112 };
const VALUE = 200;
const GAP = 8;

const steps = [
  ['btn_left_big', -1],
  ['btn_left', -0.1],
  ['btn_right', 0.1],
  ['btn_right_big', 1],
] as const;

const kept = new RoundCache<{ Seconds: number }>('flashSpeed', ['Seconds']);

/** Lets the child choose for how many seconds each flashed number is shown. Emits 'change' (seconds). */
export class FlashSpeed extends Box {
  private readonly speedText = new Text();
  private seconds = 1;

  constructor() {
    super();
    this.speedText.set({ name: 'speedText', font: 'title', size: 50, color: tokens.night.text, ...BUTTON });
    this.speedText.set({ x: 2 * (BUTTON.width + GAP), width: VALUE, height: 102, align: 'center', valign: 'middle' });
    steps.forEach(([name, by], i) => {
      const x = i * (BUTTON.width + GAP) + (i > 1 ? VALUE + GAP : 0);
      const words = `${by > 0 ? '+' : '-'}${Math.abs(by)}`;
      this.add(new Tile({ name, words, look: 'night', size: 36, x, ...BUTTON }).on('click', this, this.clickSpeed, by));
    });
    this.add(this.speedText);
    this.set({ name: 'speedBox', width: 4 * (BUTTON.width + GAP) + VALUE, height: BUTTON.height });
    this.clickSpeed(0);
  }

  /** Restores the choice made in this round, after a reload. */
  recall(): void {
    const { Seconds: seconds } = kept.kept() ?? {};
    if (seconds) this.clickSpeed(seconds - this.seconds);
  }

  private clickSpeed(by: number): void {
    this.seconds = Math.round(10 * Math.max(LEAST, Math.min(MOST, this.seconds + by))) / 10;
    if (by) kept.keep({ Seconds: this.seconds });
    this.speedText.words = { text: '【-x1-】秒', values: [this.seconds.toFixed(1)] };
    this.emit('change', this.seconds);
  }
}
