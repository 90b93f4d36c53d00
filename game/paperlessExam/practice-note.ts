import { Box, Image } from '../../engine';
import { tokens } from '../../art/tokens';
import { Text } from '../ui';

const SIZE = 28;
const SIDE = 20;

/** Says that a round is for practice. The note has a paper background, because there may be sky behind it. */
export class PracticeNote extends Box {
  private readonly ground = new Image().set({ skin: 'common/pill-paper' });
  private readonly caption = new Text();

  constructor() {
    super();
    this.caption.set({ words: '当前为练习模式，不计入比赛成绩', font: 'title', size: SIZE, valign: 'middle' });
    this.caption.set({ color: tokens.color.ink, x: SIDE, height: 2.6 * SIZE });
    this.add(this.ground, this.caption);
    this.set({ name: 'testTip', visible: false, mouseEnabled: false });
  }

  /** Places the note. It has two lines if one would be wider than `most`. `y`: its middle. */
  place({ x, y, most }: { x: number; y: number; most: number }): void {
    const { ground, caption } = this;
    caption.width = most - 2 * SIDE;
    const height = caption.textHeight + 18;
    caption.y = (height - 6 - caption.height) / 2;
    ground.set({ width: caption.textWidth + 2 * SIDE, height });
    this.set({ x, y: y - height / 2, height });
  }
}
