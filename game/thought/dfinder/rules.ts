import { differences, type Difference } from '../../../art/differences';
import { pick, shuffle } from '../../../engine/random';

export const LEVELS = 5;

/** How many large, changed and small differences a level has. */
const mixes: readonly (readonly [large: number, changed: number, small: number])[] = [
  [2, 0, 0],
  [2, 1, 0],
  [2, 1, 1],
  [2, 2, 1],
  [2, 2, 2],
];

/** Milliseconds. */
export const limitOf = (level: number): number => (20 + 10 * level) * 1000;

/** A finger is this thick: smaller differences can be met beside them, too. */
const TOUCH = 120;

export function deal(set: number, level: number): Difference[] {
  const all = differences[set - 1] ?? pick(differences);
  const [large, changed, small] = mixes[level - 1] ?? mixes[0]!;
  const groups = [all.slice(0, 4), all.slice(4, 7), all.slice(7)];
  return [large, changed, small].flatMap((count, i) => shuffle(groups[i]!).slice(0, count));
}

/** What differs, and what was found of it. */
export class Search {
  readonly found = new Set<Difference>();
  qwrong = 0;

  constructor(readonly hidden: readonly Difference[]) {}

  get isDone(): boolean {
    return this.found.size === this.hidden.length;
  }

  /** A tap at a place of either picture: the difference there, unless it is known already. */
  tap(x: number, y: number): Difference | 'known' | undefined {
    const near = this.hidden
      .map((one) => {
        const far = (at: number, start: number, size: number) =>
          Math.max(0, Math.abs(at - start - size / 2) - Math.max(size, TOUCH) / 2);
        return { one, away: far(x, one.x, one.width) + far(y, one.y, one.height) };
      })
      .find(({ away }) => !away)?.one;
    if (!near) {
      this.qwrong++;
      return undefined;
    }
    if (this.found.has(near)) return 'known';
    this.found.add(near);
    return near;
  }
}
