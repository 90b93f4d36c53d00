import { Box, Image, NumberLabel } from '../../engine';
import { tokens } from '../../art/tokens';
import { Hearts } from '../ui';

const HEIGHT = 64;
const WIDTH = 228;
const ICON = 40;
/** Width in px of the box with hearts. */
const WITH_HEARTS = 400;

/** Shows the child's right and wrong answers on screens without a ranking, and the lives if there are any. */
export class AnswerStatus extends Box {
  private readonly rightCount = new NumberLabel();
  private readonly wrongCount = new NumberLabel();

  private readonly hearts?: Hearts;

  constructor(private readonly lives = 0) {
    super();
    const ground = new Image();
    const width = lives ? WITH_HEARTS : WIDTH;
    ground.set({ skin: 'common/pill-paper', width, height: HEIGHT });
    this.add(ground);
    if (lives) {
      this.hearts = new Hearts(lives);
      const scale = Math.min(0.5, (width - WIDTH - 8) / this.hearts.width);
      this.add(
        this.hearts.set({ name: 'hearts', scale, x: WIDTH - 12, y: (HEIGHT - 4 - this.hearts.height * scale) / 2 }),
      );
    }
    for (const [i, kind] of (['right', 'wrong'] as const).entries()) {
      const icon = new Image();
      const x = 20 + i * 98;
      icon.set({ skin: `common/mark-${kind}`, x, y: 9, width: ICON, height: ICON });
      const count = this[`${kind}Count`];
      count.set({ name: `${kind}Count`, text: '0', fontSize: 38, color: tokens.color.ink });
      count.set({ x: x + ICON + 2, y: 0, width: 52, height: 58, align: 'center', valign: 'middle' });
      this.add(icon, count);
    }
    this.set({ name: 'answerStatusBox', width, height: HEIGHT, mouseEnabled: false });
  }

  show(right: number, wrong: number): void {
    this.rightCount.text = String(right);
    this.wrongCount.text = String(wrong);
    if (this.hearts) this.hearts.value = Math.max(0, this.lives - wrong);
  }
}
