import { Box, Image, NumberLabel } from '../../engine';
import { tokens } from '../../art/tokens';

const HEIGHT = 64;
const WIDTH = 228;
const ICON = 40;

/** Shows the child's right and wrong answers on screens without a ranking. */
export class AnswerStatus extends Box {
  private readonly rightCount = new NumberLabel();
  private readonly wrongCount = new NumberLabel();

  constructor() {
    super();
    const ground = new Image();
    ground.set({ skin: 'common/pill-paper', width: WIDTH, height: HEIGHT });
    this.add(ground);
    for (const [i, kind] of (['right', 'wrong'] as const).entries()) {
      const icon = new Image();
      const x = 20 + i * 98;
      icon.set({ skin: `common/mark-${kind}`, x, y: 9, width: ICON, height: ICON });
      const count = this[`${kind}Count`];
      count.set({ name: `${kind}Count`, text: '0', fontSize: 38, color: tokens.color.ink });
      count.set({ x: x + ICON + 2, y: 0, width: 52, height: 58, align: 'center', valign: 'middle' });
      this.add(icon, count);
    }
    this.set({ name: 'answerStatusBox', width: WIDTH, height: HEIGHT, mouseEnabled: false });
  }

  show(right: number, wrong: number): void {
    this.rightCount.text = String(right);
    this.wrongCount.text = String(wrong);
  }
}
