import { pick, random, randomInt } from '../../../engine';

export const HOLES = 9;
/** Number of attempts to find a free hole for a new mole. */
const DRAWS = 6;

const without = (list: string[], text: string) => {
  const place = list.indexOf(text);
  if (place >= 0) list.splice(place, 1);
};

/** The numbers that the moles hold: those that were released and aren't collected yet. */
export class MoleField {
  private readonly queue: string[] = [];
  /** Numbers that are currently visible. */
  private readonly shown: string[] = [];
  collected = 0;

  constructor(readonly terms: readonly string[] = []) {}

  get isDone(): boolean {
    return this.terms.length > 0 && this.collected === this.terms.length;
  }

  /** Releases a number, so that a mole may hold it. */
  release(term: string): void {
    this.queue.push(term);
  }

  /**
   * Returns the number of the next mole, or '' for a hedgehog. No number is visible twice, and at most half of the
   * released ones are visible at the same time.
   */
  draw(): string {
    const { queue, shown } = this;
    if (shown.length >= queue.length / 2) return '';
    const term = pick(queue);
    if (shown.includes(term)) return '';
    shown.push(term);
    return term;
  }

  /** Called when the mole with this number was hit. */
  collect(term: string): void {
    without(this.queue, term);
    without(this.shown, term);
    this.collected++;
  }

  /** Called when the mole went down without being hit. Its number will appear again. */
  missed(term: string): void {
    without(this.shown, term);
  }
}

/** Returns a random free hole, or `undefined` if several attempts have failed. */
export function freeHole(isFree: (hole: number) => boolean): number | undefined {
  for (let i = 0; i < DRAWS; i++) {
    const hole = randomInt(0, HOLES - 1);
    if (isFree(hole)) return hole;
  }
  return undefined;
}

export const either = <T>(one: T, other: T): T => (random() > 0.5 ? one : other);
