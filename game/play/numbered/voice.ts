import { Box } from '../../../engine';
import { $_configs } from '../../kit/records';
import { sayAbove, Text, Tile, type Words } from '../../ui';
import type { Stepper } from '../settings-screen/controls';
import { cycle } from '../settings-screen/steps';

/** How questions are read aloud. */
export interface Voice {
  speed: number;
  /** Order of spoken beads: from the highest place (0), from the units (1), or random (2). */
  order: number;
  /** Numbers are spoken as a whole (1) or digit by digit (2). */
  readMode: 1 | 2;
}

const speeds: readonly Words[] = ['慢', '中', '快', '很快'];
const orders = [
  [0, '顺序'],
  [1, '倒序'],
  [2, '随机'],
] as const;

/** `first` is the value of the lowest speed. */
export const speedStepper = (voice: Voice, first: number): Stepper => ({
  name: 'speed',
  tip: '速度:',
  isWide: true,
  ...cycle(
    voice,
    'speed',
    speeds.map((words, i) => [first + i, words] as const),
    { wraps: false },
  ),
});

export const orderStepper = (voice: Voice): Stepper => ({
  name: 'order',
  tip: '读题顺序:',
  isWide: true,
  ...cycle<Voice, 'order'>(voice, 'order', orders, { wraps: false }),
});

const READ = { caption: 40, height: 88, width: 200 };

/** The choice between numbers that are read as a whole and digit by digit. */
export class ReadModes extends Box {
  constructor(voice: Voice) {
    super();
    const { caption, height, width } = READ;
    this.set({ name: 'readMode', width: 2 * width + 12, height: caption + height });
    const tip = new Text();
    tip.set({
      words: sayAbove('读题方式:'),
      font: 'title',
      size: 34,
      align: 'center',
      width: this.width,
      height: caption,
    });
    const tiles = (['连读', '单读'] as const).map((label, i) => {
      const tile = new Tile({ name: i ? 'btn_single' : 'btn_liaison', words: label, size: 40, width, height });
      return tile.set({ x: i * (width + 12), y: caption }).on('click', this, () => {
        voice.readMode = i ? 2 : 1;
        show();
      });
    });
    const show = () => tiles.forEach((tile, i) => (tile.look = voice.readMode === i + 1 ? 'chosen' : 'paper'));
    show();
    this.add(tip, ...tiles);
  }

  /** Whether there is a difference. In the pupil's settings, all numbers can be read digit by digit. */
  static get hasChoice(): boolean {
    return $_configs.userset.notUnit !== 'T';
  }
}
