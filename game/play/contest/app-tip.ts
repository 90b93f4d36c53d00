import { Box, Image, stage, timers, tween } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { Text, type Words } from '../../ui';

const { color, motion } = tokens;
const HEIGHT = 110;
/** Width of icon and margins beside the text, in px. */
const ROOM = 180;
let shown: AppTip | undefined;

/** A paper strip at the upper edge that says what happened and disappears by itself. */
export class AppTip extends Box {
  private constructor(words: Words, kind: 'right' | 'wrong' | 'info', most?: number) {
    super();
    const tipLabel = new Text();
    const icon = new Image();
    const ground = new Image();
    icon.set({ skin: kind === 'info' ? 'common/info' : `common/mark-${kind}`, x: 44, y: 18, width: 64, height: 64 });
    tipLabel.set({ name: 'tipLabel', words, font: 'title', size: 42, color: color.ink, x: 128, height: 100 });
    tipLabel.valign = 'middle';
    tipLabel.width = Math.min(most ? most - ROOM : 1000, tipLabel.textWidth + 4);
    // With little room the text has two lines.
    if (most) tipLabel.set({ size: 36, flows: true });
    const width = tipLabel.width + ROOM;
    ground.set({ skin: `common/toast-${kind}`, width, height: HEIGHT });
    this.add(ground, icon, tipLabel);
    this.set({ name: 'tip', width, height: HEIGHT, centerX: 0, y: -HEIGHT, mouseEnabled: false });
  }

  /**
   * Shows a tip in place of the last one. `place` is the tip's upper middle and greatest width, for screens where it
   * would otherwise cover what it is about.
   */
  static show(
    words: Words,
    kind: 'right' | 'wrong' | 'info' = 'info',
    place: { x: number; y: number; width?: number } = { x: stage.width / 2, y: 28 },
  ): void {
    shown?.destroy();
    const tip = new AppTip(words, kind, place.width);
    shown = tip;
    stage.effects.add(tip.set({ centerX: place.x - stage.width / 2 }));
    tween(tip, { y: place.y }, motion.toastIn, 'cubicOut');
    timers.once(motion.toastStay, tip, tip.leave);
  }

  private leave(): void {
    tween<Box>(this, { y: -HEIGHT }, motion.toastIn, 'cubicIn', () => this.destroy());
  }
}
