import { Box, Drawing, stage, type Point } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { shortKindName } from '../../../protocol/kinds';
import { Text, Walker, type Foot, type Guide, type Mood } from '../../ui';
import { $_RANK } from './records';
import type { Slots } from './slots';

const { night, type } = tokens;
const HEIGHT = 60;
const GAP = 12;
const LEAST = 240;
/** Smallest width of the current block, with room for the mascot and a count. */
const PRESENT = 320;
const WORDS = 42;
/** Sizes of the mascot: when it speaks, and beside a question that stays on the screen. */
const TALL = 1.24;
const SMALL = 0.6;
/** Space that the mascot needs in the bar, to each side of its middle. */
const ARM = 90;
/** Space below the mascot's feet. */
const FLOOR = 16;

/**
 * Shows the pupil's progress: a block for each kind of question, filled as far as it is answered. The mascot is at the
 * end of the filled part.
 */
export class HwProgress extends Box implements Guide {
  private readonly bg = new Drawing();
  private labels: Text[] = [];
  private readonly walker = new Walker();
  /** The end of the filled part, and the mascot's size. */
  private at = 0;
  private isTall = false;

  constructor(private readonly exam: Slots) {
    super();
    this.set({ name: 'progress', height: HEIGHT, mouseEnabled: false });
    this.add(this.bg, this.walker);
    this.on('resize', this, this.initUI);
  }

  /** Groups slots by kind within each level, because kinds may take turns. */
  private get blocks(): { name: string; slots: number[] }[] {
    const blocks: { name: string; slots: number[]; level?: number }[] = [];
    this.exam.templateSettings.forEach(({ group, levelIndex: level }, slot) => {
      if (!this.exam.round.isOne(slot)) return;
      const name = shortKindName(group);
      const block = blocks.find((one) => one.name === name && one.level === level);
      if (block) block.slots.push(slot);
      else blocks.push({ name, slots: [slot], level });
    });
    const count = (field: 'name' | 'level') => new Set(blocks.map((block) => block[field])).size;
    const isBlockPerLevel = count('level') === blocks.length;
    const isKindRepeated = count('name') < blocks.length;
    if (!isBlockPerLevel || !isKindRepeated) return blocks;
    // Several levels have the same kind, so only the levels' own names tell them apart.
    const levels = $_RANK.gameSettings.levelSettings?.set;
    return blocks.map(({ name, slots, level }) => ({ name: levels?.[level! - 1]?.levelName || name, slots }));
  }

  initUI(): void {
    const { bg, exam, width } = this;
    const { blocks } = this;
    bg.clear();
    while (this.labels.length > blocks.length) this.labels.pop()!.destroy();
    const free = width - GAP * (blocks.length - 1);
    const even = free / blocks.length;
    // With little room, only the current block has a text, and just a count. The name of its kind is shown above the
    // question.
    const isTight = even < LEAST;
    const rest = (free - PRESENT) / (blocks.length - 1);
    const small = isTight ? Math.max(16, Math.min(even, rest, 56)) : even;
    const current = Math.max(0, exam.current);
    let x = 0;
    blocks.forEach(({ name, slots }, i) => {
      const done = slots.filter((slot) => exam.marks.has(slot)).length;
      const isNow = slots.includes(current);
      const wide = isNow ? free - small * (blocks.length - 1) : small;
      const line = isNow && blocks.length > 1 ? { line: night.line, lineWidth: 4 } : {};
      bg.rect(x, 0, wide, HEIGHT, { fill: night.panel, radius: 24, ...line });
      const part = (wide * done) / slots.length;
      if (part > 0) bg.rect(x, 0, Math.max(48, part), HEIGHT, { fill: isNow ? '#1B7A57' : night.key, radius: 24 });
      let label = this.labels[i];
      if (!label) {
        label = new Text();
        this.labels.push(label);
        this.insert(label, 1);
      }
      label.set({ font: 'title', size: WORDS, color: isNow ? night.text : night.textSoft, align: 'center' });
      label.set({ valign: 'middle', x: x + 10, width: wide - 20, height: HEIGHT });
      if (isNow) {
        this.at = x + Math.max(ARM, Math.min(wide - ARM, part));
        // Puts the text on the longer side of the mascot.
        const [before, after] = [this.at - ARM - x, x + wide - this.at - ARM];
        label.set(before > after ? { width: before - 10 } : { x: this.at + ARM, width: after - 10 });
      }
      label.visible = isNow || !isTight;
      const count = `${done}/${slots.length}`;
      const values = [name, done, slots.length];
      label.words = isTight ? count : { text: '【-x1-】(【-x2-】/【-x3-】)', values };
      if (label.fontSize < type.minimum) label.words = count;
      x += wide + GAP;
    });
  }

  private get foot(): Foot {
    const { at: x, isTall, y } = this;
    return isTall ? { x, y: 2, size: TALL } : { x, y: stage.height - y - FLOOR, size: SMALL };
  }

  head(balloonX: number): Point {
    return Walker.headOn(this.foot, balloonX);
  }

  stand(mood: Mood, isTall: boolean): void {
    this.isTall = isTall;
    this.initUI();
    this.walker.stand(mood, this.foot, isTall);
  }

  leave(): void {
    this.isTall = false;
    this.walker.leave();
  }

  /**
   * Lets the mascot react to an answer. There are no paper snippets, because the next question comes too soon for them.
   */
  answered(isRight: boolean): void {
    const from = this.foot;
    this.initUI();
    if (isRight) this.walker.hop(from, this.foot, true);
    else this.walker.comfort(from);
  }
}
