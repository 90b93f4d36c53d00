import { shuffle } from '../../../engine';

export const FRUITS = 12;

/** Twelve fruits on a cloth. Some are taken away and must be put back in their places. */
export class Picnic {
  /** The fruit at each place. */
  readonly fruits = shuffle(Array.from({ length: FRUITS }, (_, i) => i + 1));
  /** Places whose fruits were taken. */
  readonly taken: readonly number[];
  /** Places that are still empty. */
  readonly empty: Set<number>;
  qwrong = 0;

  constructor(count: number) {
    this.taken = shuffle([...this.fruits.keys()]).slice(0, count);
    this.empty = new Set(this.taken);
  }

  /** Puts the fruit from the place `home` on another place. Returns whether the two are the same. */
  put(home: number, place: number): boolean {
    if (home === place) this.empty.delete(place);
    else this.qwrong++;
    return home === place;
  }

  get qright(): number {
    return this.taken.length - this.empty.size;
  }
}
