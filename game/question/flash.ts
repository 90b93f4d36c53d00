import { timers } from '../../engine';
import type { Question } from '../../protocol/records';
import { isProduct, writeCalculation, writeTerms, type Settings } from '../../protocol/writing';

/** Milliseconds. Nothing shorter can be read. */
const SHORTEST = 100;
/** Share of its time, and at most so many milliseconds, in which a flashed number is already gone. */
const DARK = { share: 1 / 6, most: 80 };

/** There is one step at a time, whoever flashes. */
function go(this: object, step: () => void): void {
  step();
}

interface Turn {
  /** Milliseconds for each number, and between two of them. */
  ms: number;
  pause?: number;
  /** Which of how many it is. */
  index: number;
  count: number;
}

/**
 * Times a number that has just been shown: it goes shortly before the next one comes, so that two equal ones are seen as
 * two. The darkness is part of the `ms`, which keeps the rhythm; a `pause` makes it longer. However the page hitches, each
 * number is seen, and each darkness. One that is alone needs none.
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

/** What shows now stays. */
export const endFlash = (owner: object): void => timers.clear(owner, go);

/** What of a calculation flashes at once: each term of a sum, anything else as a whole. */
export function flashedParts({ t, q, qa, a }: Omit<Question, 'id'>, settings?: Settings): string[] {
  const asked = { t, q: qa?.join() ?? q, a };
  return isProduct(asked.q) ? [writeCalculation(asked, settings)] : writeTerms(asked, settings);
}

interface Flashing<O> extends Pick<Turn, 'ms' | 'pause'> {
  show: (this: O, part: string, index: number) => void;
  hide: (this: O) => void;
  /** All of them were seen. */
  done: (this: O) => void;
}

/** Flashes the parts of a calculation one after the other. */
export function flashAll<O extends object>(owner: O, parts: readonly string[], how: Flashing<O>, index = 0): void {
  const part = parts[index];
  if (part === undefined) return how.done.call(owner);
  how.show.call(owner, part, index);
  flash(owner, { ...how, index, count: parts.length }, how.hide, () => flashAll(owner, parts, how, index + 1));
}
