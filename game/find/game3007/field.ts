import { pick, random, randomInt } from '../../../engine';

export const HOLES = 9;
/** So many holes are looked at for a new mole. */
const DRAWS = 6;

const without = (list: string[], text: string) => {
  const place = list.indexOf(text);
  if (place >= 0) list.splice(place, 1);
};

/** Which numbers the moles hold: those that were let out and aren't collected yet. */
export class MoleField {
  private readonly queue: string[] = [];
  /** Held up now. */
  private readonly shown: string[] = [];
  collected = 0;

  constructor(readonly terms: readonly string[] = []) {}

  get isDone(): boolean {
    return this.terms.length > 0 && this.collected === this.terms.length;
  }

  /** From now on a mole may hold it. */
  release(term: string): void {
    this.queue.push(term);
  }

  /**
   * What the next one to come up holds; '' for a hedgehog. No number is seen twice at a time, and at most half of them are
   * out at once.
   */
  draw(): string {
    const { queue, shown } = this;
    if (shown.length >= queue.length / 2) return '';
    const term = pick(queue);
    if (shown.includes(term)) return '';
    shown.push(term);
    return term;
  }

  /** Its mole was hit. */
  collect(term: string): void {
    without(this.queue, term);
    without(this.shown, term);
    this.collected++;
  }

  /** Its mole went down again: it will come back. */
  missed(term: string): void {
    without(this.shown, term);
  }
}

/** A free hole, if one is found in time. */
export function freeHole(isFree: (hole: number) => boolean): number | undefined {
  for (let i = 0; i < DRAWS; i++) {
    const hole = randomInt(0, HOLES - 1);
    if (isFree(hole)) return hole;
  }
  return undefined;
}

export const either = <T>(one: T, other: T): T => (random() > 0.5 ? one : other);
