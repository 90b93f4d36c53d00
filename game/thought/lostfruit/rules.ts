import { shuffle } from '../../../engine';

export const FRUITS = 12;

/** Twelve fruits on a cloth, some of which are taken away and belong back where they lay. */
export class Picnic {
  /** The fruit of each place. */
  readonly fruits = shuffle(Array.from({ length: FRUITS }, (_, i) => i + 1));
  /** Places whose fruits were taken. */
  readonly taken: readonly number[];
  /** Those that are still empty. */
  readonly empty: Set<number>;
  qwrong = 0;

  constructor(count: number) {
    this.taken = shuffle([...this.fruits.keys()]).slice(0, count);
    this.empty = new Set(this.taken);
  }

  /** The fruit that lay at one place is put onto another: whether it belongs there. */
  put(home: number, place: number): boolean {
    if (home === place) this.empty.delete(place);
    else this.qwrong++;
    return home === place;
  }

  get qright(): number {
    return this.taken.length - this.empty.size;
  }
}
