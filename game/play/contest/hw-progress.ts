import { Box, Drawing } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { shortKindName } from '../../../protocol/kinds';
import { Text } from '../../ui';
import type { Slots } from './slots';

const { night } = tokens;
const HEIGHT = 60;
const GAP = 12;
const LEAST = 240;

/** How far the pupil is: a block for each kind of question, filled as far as it is answered. */
export class HwProgress extends Box {
  private readonly bg = new Drawing();
  private labels: Text[] = [];

  constructor(private readonly exam: Slots) {
    super();
    this.set({ name: 'progress', height: HEIGHT, mouseEnabled: false });
    this.add(this.bg);
    this.on('resize', this, this.initUI);
  }

  /** The slots of each kind, within each level: kinds may take turns. */
  private get blocks(): { kind: string; slots: number[] }[] {
    const blocks: { kind: string; slots: number[]; level?: number }[] = [];
    this.exam.templateSettings.forEach(({ group, levelIndex: level }, slot) => {
      const kind = shortKindName(group);
      const block = blocks.find((one) => one.kind === kind && one.level === level);
      if (block) block.slots.push(slot);
      else blocks.push({ kind, slots: [slot], level });
    });
    return blocks;
  }

  initUI(): void {
    const { bg, exam, width } = this;
    const { blocks } = this;
    bg.clear();
    while (this.labels.length > blocks.length) this.labels.pop()!.destroy();
    const free = width - GAP * (blocks.length - 1);
    const even = free / blocks.length;
    // Where there is little room, only the present block says how far it is; its name stands above.
    const isTight = even < LEAST;
    const small = isTight ? Math.min(even, 56) : even;
    const current = Math.max(0, exam.current);
    let x = 0;
    blocks.forEach(({ kind, slots }, i) => {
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
        this.add(label);
      }
      label.set({ font: 'title', size: 35, color: isNow ? night.text : night.textSoft, align: 'center' });
      label.set({ valign: 'middle', x: x + 10, width: wide - 20, height: HEIGHT });
      label.visible = isNow || !isTight;
      const values = [kind, done, slots.length];
      label.words = isTight ? `${done}/${slots.length}` : { text: '【-x1-】(【-x2-】/【-x3-】)', values };
      x += wide + GAP;
    });
  }
}
