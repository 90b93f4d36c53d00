import { stage, timers, tween, type Node } from '../../../engine';
import { isCalm } from '../../ui';

/** Place of the front row, and how much higher the rows behind it stand. */
const FRONT = 830;
const BEHIND = 0.8;
/** Largest size of a figure, and the width that a row may take. */
const SIZE = 270;
const WIDTH = 1500;
/** Milliseconds for the way to the photo, and how high the figures hop there. */
const WAY = 500;
const HOP = { ms: 170, high: 0.3 };

/**
 * Lets figures gather for the photo of a won round, where they hop for joy. The anchor of each figure is in the middle
 * of its lower edge.
 */
export function pose(figures: readonly Node[]): void {
  const { length } = figures;
  const rows = length > 12 ? 3 : length > 4 ? 2 : 1;
  const most = Math.ceil(length / rows);
  const pitch = Math.min(SIZE, WIDTH / most);
  figures.forEach((figure, i) => {
    // The last ones stand in front, because they are drawn above the others.
    const row = Math.floor((length - 1 - i) / most);
    const inRow = Math.min(most, length - row * most);
    const x = stage.width / 2 + (((length - 1 - i) % most) - (inRow - 1) / 2) * pitch;
    const y = FRONT - row * BEHIND * pitch;
    const scale = pitch / Math.max(figure.width, figure.height);
    const high = HOP.high * pitch;
    const hop = (up: boolean): unknown =>
      tween(figure, { y: up ? y - high : y, rotation: up ? 6 : -6 }, HOP.ms, up ? 'quadOut' : 'cubicIn', () =>
        hop(!up),
      );
    if (isCalm()) return void figure.set({ x, y, scale });
    tween(figure, { x, y, scaleX: scale, scaleY: scale }, WAY, 'sineInOut', () =>
      timers.once((i % 3) * 60, figure, hop, true),
    );
  });
}
