import { Image, timers, View } from '../../engine';
import { tokens } from '../../art/tokens';
import { questionKindOf, type SlotKind } from '../../protocol/kinds';
import { Ground, Text } from '../ui';
import { ground } from './screen';

const { color, night } = tokens;
/** Milliseconds for which the notice is visible, unless the pupil taps it. */
const TIME = 1500;

/** Covers the page before a question of another kind that flashes or is read aloud, so that the pupil is ready. */
export class Notice extends View {
  private readonly kind = new Text();
  private readonly note = new Text();
  private done?: () => void;

  constructor() {
    super();
    const line = { font: 'title', left: 60, right: 60, align: 'center', valign: 'middle' } as const;
    this.kind.set({ ...line, name: 'noticeKind', size: 110, color: color.gold, y: 230, height: 150 });
    this.note.set({ ...line, name: 'noticeText', size: 76, color: night.text, y: 390, height: 110 });
    const mascot = new Image().set({ skin: 'common/mascot-happy', anchorX: 0.5, centerX: 0, y: 560, scale: 1.1 });
    this.add(new Ground(ground), this.kind, this.note, mascot);
    this.set({ name: 'notice', left: 0, right: 0, top: 0, bottom: 0, visible: false, zOrder: 400 });
    this.mouseEnabled = true;
    this.on('press', this, this.close);
  }

  /** Ignores taps that still belong to the last question. */
  override get leadsOn(): boolean {
    return true;
  }

  /** Shows a kind's name and instruction, then calls `done`. */
  show(group: SlotKind, done: () => void): void {
    const { name = '', note = '' } = questionKindOf(group) ?? {};
    this.kind.words = name;
    this.note.words = note;
    this.done = done;
    this.visible = true;
    timers.once(TIME, this, this.close);
  }

  private close(): void {
    timers.clear(this);
    this.visible = false;
    const { done } = this;
    this.done = undefined;
    done?.();
  }
}
