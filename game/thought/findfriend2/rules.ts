import { random, shuffle } from '../../../engine';

/** Sums that two friends can make. */
export const targets = [5, 10, 24, 100] as const;
export type Target = (typeof targets)[number];

/** Number of pairs that beat the monster. */
export const HITS = 12;
const DRAWS = 5;

/** Milliseconds in which a fast child finds a pair, and milliseconds after which it was slow. */
const QUICK = 4000;
const SLOW = 9000;
const MOST_HASTE = 3;

/** Chooses the balls' numbers. Both numbers of a pair always come in the same batch. */
export class NumberBag {
  private numbers: number[] = [];
  /**
   * The current difficulty. Each step halves the range of the numbers in a batch, so that more pairs almost make the
   * target.
   */
  private haste = 0;

  constructor(private readonly target: number) {}

  next(): number {
    while (!this.numbers.length) {
      const halves = this.draw().map(Math.floor).filter(Boolean);
      this.numbers = shuffle(halves.flatMap((half) => [half, this.target - half]));
    }
    return this.numbers.pop()!;
  }

  /** Adjusts the difficulty after a pair was found. `after`: milliseconds since its second ball had appeared. */
  found(after: number): void {
    if (after < QUICK) this.haste = Math.min(MOST_HASTE, this.haste + 1);
    else if (after > SLOW) this.missed();
  }

  missed(): void {
    this.haste = Math.max(0, this.haste - 1);
  }

  /**
   * Draws one half of the pairs. Every number is equally likely, whether they are drawn separately or as neighbours.
   */
  private draw(): number[] {
    const half = this.target / 2;
    if (!this.haste) return Array.from({ length: DRAWS }, () => random() * half);
    const range = Math.max(DRAWS, Math.round(half / 2 ** this.haste));
    const first = random() * half;
    return shuffle(Array.from({ length: range }, (_, i) => (first + i) % half)).slice(0, DRAWS);
  }
}

/** Sizes for each target. Large targets have larger balls, so that the box fills sooner. */
const SHARES: Record<Target, number> = { 5: 26, 10: 30, 24: 36, 100: 44 };
const WIDEST = 224;

/** Returns a ball's width. `room` is the height of the box below the fail line. */
export const ballSize = (target: Target, room: number): number =>
  Math.round(Math.min(WIDEST, Math.sqrt(room * SHARES[target])));
