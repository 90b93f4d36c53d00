import { Box, Image } from '../../engine';
import { tokens } from '../../art/tokens';
import { Text } from '../ui';

const { color } = tokens;
const SIZE = { width: 760, height: 260 };

/** Tells players that they have no hearts left. */
export class CenterTip extends Box {
  private readonly text = new Text();
  /** Looks over the card's edge and watches the others play on. */
  private readonly mascot = new Image();

  constructor() {
    super();
    const ground = new Image();
    const heart = new Image();
    const title = new Text();
    const line = { align: 'center', valign: 'middle' } as const;
    ground.set({ skin: 'common/card', ...SIZE });
    heart.set({ skin: 'common/heart-off-paper', x: 120, y: 38, width: 84, height: 80 });
    title.set({ ...line, words: '生命值耗尽', font: 'title', size: 60, x: 210, y: 30, width: 430, height: 96 });
    this.text.set({ ...line, name: 'heartsTip', size: 36, flows: true, color: color.inkSoft });
    this.text.set({ x: 40, y: 128, width: SIZE.width - 80, height: 100 });
    this.mascot.set({ skin: 'common/mascot-happy', anchorX: 0.5, anchorY: 1, x: SIZE.width / 2, y: 26 });
    this.seconds = undefined;
    this.add(this.mascot, ground, heart, title, this.text);
    this.set({ name: 'centerTipBox', ...SIZE, anchorX: 0.5, anchorY: 0.5, visible: false, mouseEnabled: false });
  }

  /** Seconds until a new heart comes, or `undefined` if none will come. */
  set seconds(seconds: number | undefined) {
    this.mascot.visible = !seconds;
    this.text.words = seconds
      ? { text: '别着急，【-x1-】秒后有新爱心！', values: [seconds] }
      : '您已无法继续答题，请等待其他用户作答结束';
  }
}
