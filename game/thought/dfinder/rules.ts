import { differences, type Difference } from '../../../art/games/dfinder';
import { pick, shuffle } from '../../../engine/random';

export const LEVELS = 5;

/** How many large, changed and small differences a level has: the later, the finer. */
const mixes: readonly (readonly [large: number, changed: number, small: number])[] = [
  [2, 0, 0],
  [2, 1, 0],
  [1, 2, 1],
  [1, 2, 2],
  [1, 2, 3],
];

/** Milliseconds. */
export const limitOf = (level: number): number => (20 + 10 * level) * 1000;

/** A finger is this thick on the stage: smaller differences can be met beside them, too. */
export const FINGER = 120;
/** And large ones are met this much around them. */
const BESIDE = 30;

/** Each place differs in one way at most. */
export function deal(set: number, level: number): Difference[] {
  const all = shuffle(differences[set - 1] ?? pick(differences));
  const mix = mixes[level - 1] ?? mixes[0]!;
  const dealt: Difference[] = [];
  for (const [i, size] of (['large', 'changed', 'small'] as const).entries())
    for (let count = mix[i]!; count > 0; count--)
      dealt.push(all.find((one) => one.size === size && !dealt.some(({ patch }) => patch === one.patch))!);
  return dealt;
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
