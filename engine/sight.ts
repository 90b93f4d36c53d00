import { clock, onDraw } from './clock';
import { LOOK } from '../protocol/sight';

let frame = 0;
/** When the last frames began. */
let begun: { frame: number; at: number }[] = [];

onDraw(() => {
  const now = clock.always();
  begun.push({ frame: ++frame, at: now });
  if (begun.length < 200) return;
  // The first one that stays is old enough for all that came before it.
  const first = begun.findLastIndex(({ at }) => now - at >= LOOK);
  if (first > 0) begun = begun.slice(first);
});

/** The frame that is being made: what comes in it is seen from the next one on. */
export const thisFrame = (): number => frame;

/**
 * Whether the pupil can't have looked yet at what came in this frame. It counts from the moment when it was drawn: a slow
 * phone may be busy for a second before.
 */
export function isNew(since: number): boolean {
  const seen = begun.find((one) => one.frame >= since + 2);
  return !seen || clock.always() - seen.at < LOOK;
}
