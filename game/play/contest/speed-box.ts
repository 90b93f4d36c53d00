import { Box } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { Text, Tile } from '../../ui';

/** From fastest to slowest, with what a question's time is multiplied by. */
const steps = [
  ['特快', 0.5],
  ['快', 0.75],
  ['中', 1],
  ['慢', 1.5],
  ['特慢', 2],
] as const;
const WIDTH = 695;
const PITCH = 112;

/** Lets the pupil choose how long questions show. Emits 'change' (factor). */
export class SpeedBox extends Box {
  private readonly buttons: readonly Tile[];

  constructor() {
    super();
    const title = new Text();
    title.set({ name: 'gearBoxTitle', words: '速度：', font: 'title', size: 40, color: tokens.night.text });
    title.set({ width: 126, height: 86, valign: 'middle' });
    this.buttons = steps.map(([words, factor], i) => {
      const button = new Tile({ name: `btn_${i + 1}`, words, size: 36, x: 134 + i * PITCH, width: 106, height: 94 });
      button.on('click', this, this.choose, factor);
      return button;
    });
    this.add(title, ...this.buttons);
    this.set({ name: 'speedBox', width: WIDTH, height: 94 });
    this.choose(1);
  }

  private choose(factor: number): void {
    steps.forEach(([, own], i) => (this.buttons[i]!.look = own === factor ? 'chosen' : 'night'));
    this.emit('change', factor);
  }
}
