import { Box, nth } from '../../../engine';
import type { RoundPlan } from '../../../protocol/contest/events';
import { $_color } from '../../kit/contest';
import { Text, Tile } from '../../ui';
import { RoundCache } from './round-cache';

/** Names of the speeds, from fastest to slowest. */
const steps = ['特快', '快', '中', '慢', '特慢'] as const;
/** Factors for a question's time. */
const factors = [0.5, 0.75, 1, 1.5, 2] as const;
/** At least 40 CSS px high on a phone. */
const BUTTON = { width: 106, height: 112 };
const GAP = 6;
const WIDTH = steps.length * (BUTTON.width + GAP) - GAP;

/** Returns whether the players of this round may choose how long its questions are shown. */
export const hasSpeeds = ({ gameSettings, mode, templates }: RoundPlan): boolean =>
  (!!gameSettings.studentCanControlSpeed || mode === 'test') && templates.some(({ time = -1 }) => time > 0);

const kept = new RoundCache<{ Step: number }>('speed', ['Step']);

/** Lets the pupil choose how long questions are shown, from rocket to snail. Emits 'change' (factor). */
export class SpeedBox extends Box {
  private readonly gearBoxTitle = new Text();
  private readonly buttons: readonly Tile[];

  constructor(
    private readonly speedArr: readonly number[] = factors,
    color = $_color.baseLabelColor,
  ) {
    super();
    const { gearBoxTitle } = this;
    gearBoxTitle.set({
      name: 'gearBoxTitle',
      font: 'title',
      size: 32,
      color,
      y: BUTTON.height,
    });
    gearBoxTitle.set({ width: WIDTH, height: 38, align: 'center', valign: 'middle' });
    this.buttons = steps.map((_, i) => {
      const icon = nth('contest/speed', i + 1);
      const button = new Tile({ name: `btn_${i + 1}`, icon, size: 60, x: i * (BUTTON.width + GAP), ...BUTTON });
      button.on('click', this, this.press, i);
      return button;
    });
    this.add(...this.buttons, gearBoxTitle);
    this.set({ name: 'speedBox', width: WIDTH, height: BUTTON.height + 38 });
    this.choose(2);
  }

  /** Restores the speed chosen in this round, after a reload. */
  recall(): void {
    const { Step: step } = kept.kept() ?? {};
    if (step !== undefined) this.choose(step);
  }

  private press(step: number): void {
    kept.keep({ Step: step });
    this.choose(step);
  }

  private choose(step: number): void {
    this.buttons.forEach((button, i) => (button.look = i === step ? 'paper' : 'night'));
    this.gearBoxTitle.words = { text: '【-x1-】 【-x2-】', values: ['速度：', steps[step]!] };
    this.emit('change', this.speedArr[step]);
  }
}
