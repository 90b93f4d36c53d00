import { clock, onDraw } from './clock';
import { LOOK } from '../protocol/browser/sight';

let frame = 0;
/** Start times of the last frames. */
let begun: { frame: number; at: number }[] = [];

onDraw(() => {
  const now = clock.always();
  begun.push({ frame: ++frame, at: now });
  if (begun.length < 200) return;
  // Drops older frames. The first one that is kept is already older than `LOOK`.
  const first = begun.findLastIndex(({ at }) => now - at >= LOOK);
  if (first > 0) begun = begun.slice(first);
});

/** Number of the current frame. Anything added in it is visible from the next one on. */
export const thisFrame = (): number => frame;

/**
 * Whether something that appeared in this frame is so new that the pupil can't have looked at it yet. The time counts
 * from when it was drawn, because a slow phone may be busy for a second before.
 */
export function isNew(since: number): boolean {
  const seen = begun.find((one) => one.frame >= since + 2);
  return !seen || clock.always() - seen.at < LOOK;
}
