import { Box, Drawing, NumberLabel } from '../../engine';
import { tokens } from '../../art/tokens';
import { thousandSeparator } from '../kit/format';
import { formateQ } from '../question';
import { drawFrame } from '../ui';

const { color } = tokens;
const LARGEST = 104;

/** A wooden sign with the sum, and after the answer with its result. */
export class SumSign extends Box {
  private readonly frame = new Drawing();
  private readonly sum = new NumberLabel();
  private q = '';

  constructor(width = 780, height = 140) {
    super();
    this.sum.set({ name: 'sum', align: 'center', fontSize: LARGEST, x: 34 });
    this.add(this.frame, this.sum);
    this.set({ name: 'sumSign', mouseEnabled: false, width, height });
    this.on('resize', this, this.lay);
    this.lay();
  }

  private lay(): void {
    const { width, height, frame, sum } = this;
    frame.clear();
    drawFrame(frame, { width, height: height - 16, frame: 16, radius: 40, fill: '#FFF6E4' });
    sum.set({ width: width - 68, height: height - 16 });
    this.fit();
  }

  private fit(): void {
    const { sum } = this;
    sum.fontSize = LARGEST;
    sum.fontSize = Math.min(LARGEST, (LARGEST * (this.width - 68)) / Math.max(1, sum.textWidth));
  }

  ask(q: string): void {
    this.q = formateQ(q);
    this.sum.set({ text: this.q, color: color.ink });
    this.fit();
  }

  solve(a: string): void {
    this.sum.set({ text: `${this.q} ${thousandSeparator(a)}`, color: color.rightText });
    this.fit();
  }
}
