import { timers } from '../../engine';
import type { Question } from '../../protocol/records';
import { isProduct, writeCalculation, writeTerms, type Settings } from '../../protocol/writing';

/** Shortest time for a number in milliseconds. Nothing shorter can be read. */
const SHORTEST = 100;
/** Dark moment at the end of each number: a share of its time, and at most this many milliseconds. */
const DARK = { share: 1 / 6, most: 80 };

/** Runs one step. All steps use this one timer method, so that `endFlash` can cancel the next one. */
function go(this: object, step: () => void): void {
  step();
}

interface Turn {
  /** Milliseconds for each number, and for an additional pause between two of them. */
  ms: number;
  pause?: number;
  /** Index of the number, and how many there are. */
  index: number;
  count: number;
}

/**
 * Times a number that has just been shown. It disappears shortly before the next one, so that two equal numbers are
 * seen as two. This dark moment is part of `ms`, which keeps the rhythm. `pause` makes it longer.
 *
 * Each number and each dark moment is visible, even if frames are late. A single number needs no dark moment.
 */
export function flash<O extends object>(owner: O, turn: Turn, hide: (this: O) => void, next: (this: O) => void): void {
  const { pause = 0, index, count } = turn;
  const ms = Math.max(SHORTEST, turn.ms);
  const dark = count > 1 ? Math.min(DARK.most, ms * DARK.share) : 0;
  timers.seen(ms - dark, owner, go, () => {
    hide.call(owner);
    if (dark) timers.seen(dark + (index < count - 1 ? pause : 0), owner, go, () => next.call(owner));
    else next.call(owner);
  });
}

/** Stops the flashing. A number that is visible now stays. */
export const endFlash = (owner: object): void => timers.clear(owner, go);

/** Returns the parts of a calculation that flash one after another: each term of a sum, or anything else as a whole. */
export function flashedParts({ t, q, qa, a }: Omit<Question, 'id'>, settings?: Settings): string[] {
  const asked = { t, q: qa?.join() ?? q, a };
  return isProduct(asked.q) ? [writeCalculation(asked, settings)] : writeTerms(asked, settings);
}

interface Flashing<O> extends Pick<Turn, 'ms' | 'pause'> {
  show: (this: O, part: string, index: number) => void;
  hide: (this: O) => void;
  /** Called when all parts have been shown. */
  done: (this: O) => void;
}

/** Flashes the parts of a calculation one after another. */
export function flashAll<O extends object>(owner: O, parts: readonly string[], how: Flashing<O>, index = 0): void {
  const part = parts[index];
  if (part === undefined) return how.done.call(owner);
  how.show.call(owner, part, index);
  flash(owner, { ...how, index, count: parts.length }, how.hide, () => flashAll(owner, parts, how, index + 1));
}
