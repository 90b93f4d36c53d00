import { Box, NumberLabel, type Node } from '../../engine';
import { BigNumber } from './big-number';
import { $_color } from '../kit/contest';
import { sortOf } from '../../protocol/sorts';
import { isProduct, writeQuestion } from '../../protocol/writing';
import type { Area, Room } from './layout';
import { QuestionSprite } from './question-sprite';

const LINE_SIZE = 180;
/** Largest scale of a column. Its digits are only 100 high, so short columns are enlarged. */
const LARGEST = 1.6;
const WHOLE = { width: Infinity, height: Infinity };

/** Writes a calculation: a sum as a column above a line, anything else on one line. */
export class WrittenQuestion extends Box {
  /** Whether it is read from left to right. */
  isHorizontal = false;
  private content?: Node;
  /** A calculation on one line. If it stands still, it may take several lines. */
  private readonly line = new BigNumber();
  private text = '';
  /** Arranges a long sum in columns that suit an area. */
  private suit?: (area: Area) => void;
  private largest = 1;

  constructor(private readonly color: string = $_color.digitColor) {
    super();
    this.line.color = color;
  }

  override destroy(): void {
    // The line is only a child while it is needed, so it has to be destroyed separately.
    this.line.destroy();
    super.destroy();
  }

  write({ t, qa, a }: { t: string; qa: readonly string[]; a: string }): void {
    this.clear();
    const q = qa.join(',');
    const sprite = new QuestionSprite(this.color);
    this.isHorizontal = false;
    this.largest = 1;
    const { root } = sortOf(t) ?? {};
    if (root) sprite.root(q, root, WHOLE);
    else if (qa.length > 1 && !isProduct(q)) {
      this.suit = (area) => sprite.column(q, area, true);
      this.suit(WHOLE);
      this.largest = LARGEST;
    } else {
      sprite.destroy();
      this.text = writeQuestion({ t, q, a });
      this.isHorizontal = true;
      this.content = new NumberLabel().set({ text: this.text, fontSize: LINE_SIZE, color: this.color });
      this.add(this.content);
      return;
    }
    this.content = sprite;
    this.add(sprite);
  }

  /** Centres the calculation in a room, as large as possible. One that moves may be longer than the room. */
  place(room: Room, moves = false): void {
    const { content, line } = this;
    if (!content) return;
    line.visible = this.isHorizontal && !moves;
    content.visible = !line.visible;
    if (line.visible) {
      if (!line.parent) this.add(line);
      line.showLong(this.text, { ...room, x: 0, y: 0 }, LINE_SIZE);
      this.set(room);
      return;
    }
    this.suit?.(moves ? WHOLE : { width: room.width + 50, height: room.height + 140 });
    const { width, height } = content;
    const across = this.isHorizontal ? room.height / height : room.width / width;
    const scale = Math.min(this.largest, across, moves ? Infinity : Math.min(room.width / width, room.height / height));
    content.set({ scale, x: 0, y: 0 });
    this.set({
      width: width * scale,
      height: height * scale,
      x: room.x + (room.width - width * scale) / 2,
      y: room.y + (room.height - height * scale) / 2,
    });
  }

  clear(): void {
    this.line.visible = false;
    this.suit = undefined;
    this.content?.destroy();
    this.content = undefined;
  }
}
