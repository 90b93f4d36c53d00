import { random, shuffle } from '../../../engine';

/** What two friends make together. */
export const targets = [5, 10, 24, 100] as const;
export type Target = (typeof targets)[number];

/** So many hits and the monster gives in. */
export const HITS = 12;
const DRAWS = 5;

/** Milliseconds in which a quick child brings two friends together, and after which one takes its time. */
const QUICK = 4000;
const SLOW = 9000;
const MOST_HASTE = 3;

/** Deals the balls' numbers: everyone's friend comes from the same handful. */
export class NumberBag {
  private numbers: number[] = [];
  /** Each step halves the range of a handful: close numbers nearly fit, and have to be looked at twice. */
  private haste = 0;

  constructor(private readonly target: number) {}

  next(): number {
    while (!this.numbers.length) {
      const halves = this.draw().map(Math.floor).filter(Boolean);
      this.numbers = shuffle(halves.flatMap((half) => [half, this.target - half]));
    }
    return this.numbers.pop()!;
  }

  /** Two friends were brought together, so long after the second of them had come. */
  found(after: number): void {
    if (after < QUICK) this.haste = Math.min(MOST_HASTE, this.haste + 1);
    else if (after > SLOW) this.missed();
  }

  missed(): void {
    this.haste = Math.max(0, this.haste - 1);
  }

  /** Every number is as likely as the others, whether they are drawn one by one or as neighbours. */
  private draw(): number[] {
    const half = this.target / 2;
    if (!this.haste) return Array.from({ length: DRAWS }, () => random() * half);
    const range = Math.max(DRAWS, Math.round(half / 2 ** this.haste));
    const first = random() * half;
    return shuffle(Array.from({ length: range }, (_, i) => (first + i) % half)).slice(0, DRAWS);
  }
}

/** Larger targets have larger balls, so that the box fills sooner. */
const SHARES: Record<Target, number> = { 5: 26, 10: 30, 24: 36, 100: 44 };
const WIDEST = 224;

/** How wide a ball is in a box that is so high below the fail line. */
export const ballSize = (target: Target, room: number): number =>
  Math.round(Math.min(WIDEST, Math.sqrt(room * SHARES[target])));
