import { timers, tween, type Box } from '../../engine';
import { tokens } from '../../art/tokens';
import { popIn, Text, type Words } from '../ui';

const { color } = tokens;
/** Milliseconds for which the words are shown. */
export const CALL_OUT = 1300;
const SIZE = { width: 1100, height: 120 };

/** Shows large words over a game's map for a moment. */
export function callOut(map: Box, what: Words, { x, y }: { x: number; y: number }): void {
  const words = new Text();
  words.set({ name: 'callOut', words: what, font: 'title', size: 84, color: color.white, ...SIZE });
  words.set({ align: 'center', valign: 'middle', strokeColor: color.ink, stroke: 12, mouseEnabled: false });
  map.add(words.set({ anchorX: 0.5, anchorY: 0.5, x, y }));
  popIn(words);
  timers.once(CALL_OUT, words, () => tween(words, { alpha: 0 }, 250, 'linear', () => words.destroy()));
}
