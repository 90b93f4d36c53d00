import { differences, type Difference } from '../../../art/games/dfinder';
import { pick, shuffle } from '../../../engine/random';

export const LEVELS = 5;

/** Number of large, changed and small differences in each level. Later levels have more small ones. */
const mixes: readonly (readonly [large: number, changed: number, small: number])[] = [
  [2, 0, 0],
  [2, 1, 0],
  [1, 2, 1],
  [1, 2, 2],
  [1, 2, 3],
];

/** Returns the time limit in milliseconds. */
export const limitOf = (level: number): number => (20 + 10 * level) * 1000;

/** Width of a finger, in pixels of the stage. A tap next to a smaller difference also finds it. */
export const FINGER = 120;
/** How far beside a large difference a tap may be, in pixels. */
const BESIDE = 30;

/** Chooses the differences of a round, with at most one for each place. */
export function deal(set: number, level: number): Difference[] {
  const all = shuffle(differences[set - 1] ?? pick(differences));
  const mix = mixes[level - 1] ?? mixes[0]!;
  const dealt: Difference[] = [];
  for (const [i, size] of (['large', 'changed', 'small'] as const).entries())
    for (let count = mix[i]!; count > 0; count--)
      dealt.push(all.find((one) => one.size === size && !dealt.some(({ patch }) => patch === one.patch))!);
  return dealt;
}

/** The differences of a round, and those that were found. */
export class Search {
  readonly found = new Set<Difference>();
  qwrong = 0;

  constructor(readonly hidden: readonly Difference[]) {}

  get isDone(): boolean {
    return this.found.size === this.hidden.length;
  }

  /** Returns the difference at this place of either picture, or 'known' if it was already found. */
  tap(x: number, y: number, finger = FINGER): Difference | 'known' | undefined {
    const off = (one: Difference) =>
      [Math.abs(x - one.x - one.width / 2), one.width, Math.abs(y - one.y - one.height / 2), one.height] as const;
    const away = (one: Difference) => {
      const [across, width, down, height] = off(one);
      return Math.max(0, across - width / 2) + Math.max(0, down - height / 2);
    };
    const near = this.hidden
      .filter((one) => {
        const [across, width, down, height] = off(one);
        return across <= Math.max(width + BESIDE, finger) / 2 && down <= Math.max(height + BESIDE, finger) / 2;
      })
      .sort((a, b) => away(a) - away(b))[0];
    if (!near) {
      this.qwrong++;
      return undefined;
    }
    if (this.found.has(near)) return 'known';
    this.found.add(near);
    return near;
  }
}
