import { clock, onDraw } from './clock';
import { GO_ON, LOOK } from '../protocol/browser/sight';

let frame = 0;
/** Start times of the last frames. */
let begun: { frame: number; at: number }[] = [];

onDraw(() => {
  const now = clock.always();
  begun.push({ frame: ++frame, at: now });
  if (begun.length < 600) return;
  // Drops older frames. The first one that is kept is already older than any time that `isNew` is asked for.
  const first = begun.findLastIndex(({ at }) => now - at >= GO_ON.most);
  if (first > 0) begun = begun.slice(first);
});

/** Number of the current frame. Anything added in it is visible from the next one on. */
export const thisFrame = (): number => frame;

/**
 * Whether something that appeared in this frame has been visible for less than `ms` milliseconds. By default the pupil
 * then can't have looked at it yet. The time counts from when it was drawn, because a slow phone may be busy for a
 * second before. `delay` is for taps that are handled late: how many milliseconds ago the finger went down.
 */
export function isNew(since: number, ms = LOOK, delay = 0): boolean {
  const seen = begun.find((one) => one.frame >= since + 2);
  return !seen || clock.always() - delay - seen.at < ms;
}
