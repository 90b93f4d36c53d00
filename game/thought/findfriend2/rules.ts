import { random, shuffle } from '../../../engine';

/** What two friends make together. */
export const targets = [5, 10, 24, 100] as const;
export type Target = (typeof targets)[number];

/** So many hits and the monster gives in. */
export const HITS = 12;
const DRAWS = 5;

/** Deals the balls' numbers: everyone's friend comes from the same handful. */
export class NumberBag {
  private numbers: number[] = [];

  constructor(private readonly target: number) {}

  next(): number {
    while (!this.numbers.length) {
      const halves = Array.from({ length: DRAWS }, () => Math.floor((random() * this.target) / 2)).filter(Boolean);
      this.numbers = shuffle(halves.flatMap((half) => [half, this.target - half]));
    }
    return this.numbers.pop()!;
  }
}

/** Larger targets have larger balls, so that the box fills sooner. */
const SHARES: Record<Target, number> = { 5: 26, 10: 30, 24: 36, 100: 44 };
const WIDEST = 224;

/** How wide a ball is in a box that is so high below the fail line. */
export const ballSize = (target: Target, room: number): number =>
  Math.round(Math.min(WIDEST, Math.sqrt(room * SHARES[target])));
