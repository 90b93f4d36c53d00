import { Box, Drawing, NumberLabel } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { QuestionSprite } from '../../question';
import { Text } from '../../ui';
import type { Worked } from './controls';
import { termsOf } from './terms';

const { color, night } = tokens;
/**
 * Least and usual greatest height of the window, which gets the room that the settings leave. In a lower window a sum
 * would be hard to read.
 */
export const WINDOW = { least: 130, most: 420 };
const FRAME = 16;
const EDGE = 10;
const SIDE = 50;
const SIZE = { most: 230, least: 92 };
/** No window can show more terms than this. */
const MOST_TERMS = 12;
const COUNT = { width: 220, gap: 30 };
/** Position of each star as a share of the window's width and height, and its radius. */
const stars = [
  [0.06, 0.2, 7],
  [0.145, 0.47, 6],
  [0.255, 0.16, 6],
  [0.76, 0.26, 6],
  [0.875, 0.14, 7],
  [0.925, 0.48, 6],
] as const;

/**
 * Shows an example question in large digits, on the night background of the rounds. Only the beginning of a long one is
 * shown.
 */
export class SampleWindow {
  readonly node = new Box();
  private readonly ground = new Drawing();
  private readonly sum = new NumberLabel();
  private readonly count = new Text();
  private readonly root = new QuestionSprite(night.text);

  constructor(
    private readonly question: () => string,
    private readonly worked: () => Worked | undefined,
  ) {
    this.node.set({ name: 'sampleWindow', mouseEnabled: false });
    this.sum.set({ name: 'sample', color: night.text });
    this.count.set({ name: 'sampleCount', size: 44, color: night.textSoft, valign: 'middle' });
    this.node.add(this.ground, this.sum, this.count, this.root);
  }

  layout(width: number, height: number): void {
    const { node } = this;
    node.visible = height > 0;
    if (!node.visible) return;
    if (node.width !== width || node.height !== height) {
      node.set({ width, height });
      this.draw(width, height);
    }
    const worked = this.worked();
    this.root.visible = worked?.root !== undefined;
    if (worked) this.explain(worked, width - 2 * SIDE, height - EDGE);
    else this.write(width - 2 * SIDE, height - EDGE);
  }

  private explain({ root, text }: Worked, room: number, height: number): void {
    const { sum, count, root: sign } = this;
    count.visible = false;
    sum.set({ text, fontSize: 100 });
    if (root) sign.root(root.number, root.index, { width: Infinity, height: Infinity });
    // The sign is drawn for digits of this size.
    const part = root ? (sign.width * 100) / QuestionSprite.size : 0;
    // The root sign is higher than its digits.
    const high = height * (root ? 0.54 : 0.72);
    sum.fontSize = Math.min(SIZE.most, high, (100 * room) / (sum.textWidth + part));
    const wide = (part * sum.fontSize) / 100;
    const x = SIDE + (room - sum.textWidth - wide) / 2;
    sum.set({ x: x + wide, y: 0, height });
    if (!root) return;
    const scale = sum.fontSize / QuestionSprite.size;
    sign.set({ scale, x, y: (height - sign.height * scale) / 2 });
  }

  private write(room: number, height: number): void {
    const { sum, count } = this;
    const terms = termsOf(this.question());
    let shown = Math.min(MOST_TERMS, terms.length);
    let free = room;
    for (; ; shown--) {
      const text = terms
        .slice(0, shown)
        .join(' ')
        .replace(/ ([-+×÷])/g, ' $1 ');
      sum.set({ text: text.replace(/^\+/, '') || '?', fontSize: 100 });
      free = shown < terms.length ? room - COUNT.width - COUNT.gap : room;
      sum.fontSize = Math.min(SIZE.most, height * 0.72, (100 * free) / sum.textWidth);
      if (sum.fontSize >= SIZE.least || shown <= 2) break;
    }
    count.visible = shown < terms.length;
    const x = SIDE + (free - sum.textWidth) / 2;
    sum.set({ x, y: 0, height });
    if (!count.visible) return;
    count.set({ x: x + sum.textWidth + COUNT.gap, width: COUNT.width, y: 0, height });
    count.words = { text: '… 共【-x1-】笔', values: [terms.length] };
  }

  private draw(width: number, height: number): void {
    const [wide, high] = [width - 2 * FRAME, height - EDGE - 2 * FRAME];
    const hill = Array.from({ length: 25 }, (_, i) => [
      FRAME + (wide * i) / 24,
      FRAME + high * (0.82 + 0.03 * Math.sin(i / 2.4)),
    ]).flat();
    const ground = this.ground.clear();
    ground.rect(0, EDGE, width, height - EDGE, { fill: color.woodEdge, radius: 46 });
    ground.rect(FRAME, FRAME, wide, high, { fill: night.ground });
    for (const [x, y, radius] of stars) ground.circle(FRAME + wide * x, FRAME + high * y, radius, { fill: night.line });
    ground.poly([...hill, FRAME + wide, FRAME + high, FRAME, FRAME + high], { fill: night.hill });
    // The frame is drawn last, because it covers the corners.
    ground.rect(FRAME / 2, FRAME / 2, width - FRAME, height - EDGE - FRAME, {
      line: color.wood,
      lineWidth: FRAME,
      radius: 38,
    });
  }
}
