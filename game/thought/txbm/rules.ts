import { shuffle } from '../../../engine';
import type { Level } from './levels';

/** Pairs of pictures that are easily confused. */
const twins = [
  ['pig-face', 'pig'],
  ['rabbit-face', 'rabbit'],
  ['cat-face', 'cat'],
  ['dog-face', 'dog'],
  ['mouse-face', 'mouse'],
  ['monkey-face', 'monkey'],
  ['cow-face', 'cow'],
  ['tiger-face', 'tiger'],
  ['horse-face', 'horse'],
] as const;
const singles = ['fox', 'panda', 'koala', 'bear', 'penguin', 'lion', 'duck', 'hatching-chick'] as const;

export type Animal = (typeof twins)[number][number] | (typeof singles)[number];

/** The rowers and their seats, and the animals on the bank. */
export class Crew {
  /** The rowers, from the first seat to the last. */
  readonly rowers: readonly Animal[];
  /** The animals in the order in which they stand on the bank. */
  readonly cards: readonly Animal[];
  /** Number of rowers that are back on their seats. */
  seated = 0;
  qwrong = 0;

  constructor({ rowers, cards, isAlike }: Level) {
    const pairs = shuffle(twins.map((pair) => shuffle([...pair])));
    const kinds: Animal[] = isAlike ? pairs.map(([one]) => one!) : shuffle([...pairs.map(([one]) => one!), ...singles]);
    this.rowers = kinds.slice(0, rowers);
    const others = isAlike ? shuffle(pairs.slice(0, rowers)).map(([, other]) => other!) : kinds.slice(rowers);
    this.cards = shuffle([...this.rowers, ...others.slice(0, cards - rowers)]);
  }

  /** The rower that must be called next. */
  get next(): Animal | undefined {
    return this.rowers[this.seated];
  }

  get left(): number {
    return this.rowers.length - this.seated;
  }

  /** Calls an animal to the first free seat. Returns whether it was right. */
  call(animal: Animal): boolean {
    const isRight = animal === this.next;
    if (isRight) this.seated++;
    else this.qwrong++;
    return isRight;
  }
}

/** Makes a crew that differs from the last one. */
export function deal(level: Level, last?: Crew): Crew {
  for (;;) {
    const crew = new Crew(level);
    if (crew.rowers.join() !== last?.rowers.join()) return crew;
  }
}
