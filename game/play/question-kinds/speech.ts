import { measureText, type Box, type Image, type Label } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { Room } from '../../question';
import { nearTo, Text, type Balloon, type Guide, type Mood } from '../../ui';

const SIZE = 125;
const BALLOON = { width: 700, height: 264, least: 150, pad: 60, tail: 54 };

/** The mood of the page's mascot, whether it is large, and whether nothing else is on the screen. */
export type Stance = [mood: Mood, isTall: boolean, isAlone?: boolean];

/** The nodes with which a question kind lets the mascot speak. */
export interface Speech {
  box: Box;
  balloon: Balloon;
  words: Label;
  /** Mascot that speaks on pages without one on their progress. */
  mascot: Image;
}

/**
 * Places a speech above the head of the page's mascot. `above` pixels stay free at the top of the room. Returns the
 * upper edge of the speech.
 */
export function speakFrom(guide: Guide, { x, y, width, height }: Room, speech: Speech, above: number): number {
  const { box, balloon, words, mascot } = speech;
  const middle = x + width / 2;
  const { pad, tail, least } = BALLOON;
  const tip = guide.head(middle);
  const head = guide.toStage(tip.x, tip.y);
  const bottom = Math.min(head.y, y + height) - tail;
  const tall = Math.max(least, Math.min(BALLOON.height, bottom - y - above));
  const { width: drawn } = measureText(String(words.text), { font: words.font, fontSize: SIZE });
  const size = Math.floor(Math.min(SIZE, tall * 0.6, (SIZE * (width - 2 * pad)) / drawn));
  const wide = Math.min(width, Math.max(BALLOON.width, (drawn * size) / SIZE + 2 * pad));
  const left = nearTo(middle, wide, head.x) - wide / 2;
  const corner = box.fromStage(Math.max(x, Math.min(x + width - wide, left)), bottom - tall);
  const area = { ...corner, width: wide, height: tall };
  balloon.draw(area, box.fromStage(head.x, head.y));
  words.set({ ...area, left: undefined, right: undefined, valign: 'middle', color: tokens.color.ink });
  if (words instanceof Text) words.size = size;
  else words.fontSize = size;
  mascot.visible = false;
  return bottom - tall;
}
