/*
 * Shows text in a speech bubble that takes its size from the words. Each assignment to `words`
 * measures the text, picks a width, lets the caption wrap, and then sizes ground and box and
 * redraws the tail from the result.
 */
import { Box, Drawing, Image, measureText } from '../../engine';
import { tokens } from '../../art/tokens';
import { Text } from './text';
import { say, type Words } from './words';

const { color } = tokens;
const SIDE = 48;
const TOP = 30;
const TAIL = 60;

/** Side on which the speaker is. */
export type Speaker = 'left' | 'right' | 'below';

/** A speech bubble as large as its text, up to `most` pixels wide. */
export class Bubble extends Box {
  private readonly ground = new Image();
  private readonly tail = new Drawing();
  private readonly caption = new Text();

  constructor(
    words: Words = '',
    private readonly speaker: Speaker = 'below',
    private readonly most = 760,
  ) {
    super();
    this.ground.skin = 'common/bubble';
    this.caption.set({ name: 'speech', font: 'title', size: 46, flows: true, align: 'center', valign: 'middle' });
    this.add(this.ground, this.tail, this.caption);
    this.set({ name: 'bubble', mouseEnabled: false });
    // Must come last, because the setter measures with the caption's font size and draws into the
    // children.
    this.words = words;
  }

  get words(): Words {
    return this.caption.words;
  }
  set words(words: Words) {
    const { caption, ground, most } = this;
    const room = most - 2 * SIDE;
    const { width } = measureText(say(words), { font: 'title', fontSize: caption.size });
    // Makes all lines about equally long.
    const lines = Math.ceil(width / room);
    // With the default `most`, `room` is 664. Text 1000 pixels wide needs two lines and gets 500 +
    // 92 = 592, the 92 being slack for lines that break unevenly.
    const wide = Math.max(120, Math.min(room, lines === 1 ? width + 4 : width / lines + 2 * caption.size));
    // The height stays unset until the text has wrapped at its new width and can be measured.
    caption.set({ words, x: SIDE, y: TOP, width: wide, height: undefined });
    const high = Math.max(64, caption.textHeight);
    caption.height = high;
    const [w, h] = [wide + 2 * SIDE, high + 2 * TOP + 8];
    ground.set({ width: w, height: h });
    this.set({ width: w, height: h });
    this.drawTail(w, h - 8);
  }

  /** Draws the tail, whose tip is outside the box. */
  private drawTail(width: number, height: number): void {
    const { tail, speaker } = this;
    const middle = height / 2;
    const points = {
      left: [2, middle - 26, -TAIL, middle + 24, 2, middle + 18],
      right: [width - 2, middle - 26, width + TAIL, middle + 24, width - 2, middle + 18],
      below: [width * 0.5 - 34, height - 2, width * 0.5 + 10, height + TAIL, width * 0.5 + 24, height - 2],
    }[speaker];
    // Odd indexes hold y values, so this is the same shape 8 pixels lower. Painted first, it shows
    // only as an edge beneath the white tail.
    const lower = points.map((value, i) => value + (i % 2 ? 8 : 0));
    tail.clear().poly(lower, { fill: color.paperEdge });
    // Covers the bubble's lower edge where the tail begins.
    if (speaker === 'below') tail.rect(width * 0.5 - 40, height - 10, 76, 9, { fill: color.white });
    tail.poly(points, { fill: color.white });
  }
}
