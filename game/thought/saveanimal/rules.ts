import { pick, shuffle } from '../../../engine';
import type { Level } from './levels';

export const CAGES = 5;
export const animals = [
  'rabbit',
  'pig',
  'ewe',
  'hedgehog',
  'chipmunk',
  'duck',
  'penguin',
  'turtle',
  'kangaroo',
  'zebra',
  'elephant',
  'camel',
] as const;
export type Animal = (typeof animals)[number];

/** Number and colour of a key or a lock. */
export interface Tag {
  number: number;
  color: 'red' | 'blue';
}

/** Five animals in cages, and five keys. A key opens a lock if the colours match and the numbers make the target. */
export class Yard {
  readonly animals = shuffle([...animals]).slice(0, CAGES);
  readonly locks: readonly Tag[];
  /** The keys, in the order in which they hang. */
  readonly keys: readonly Tag[];
  /** Indexes of the cages that are open. */
  readonly freed = new Set<number>();
  qwrong = 0;

  constructor(
    readonly target: number,
    { numbers, twins }: Pick<Level, 'numbers' | 'twins'>,
  ) {
    const drawn = shuffle([...numbers]).slice(0, CAGES - twins);
    const keys = drawn.flatMap((number, i): Tag[] =>
      i < twins
        ? [
            { number, color: 'red' },
            { number, color: 'blue' },
          ]
        : [{ number, color: pick(['red', 'blue']) }],
    );
    this.locks = shuffle([...keys]).map(({ number, color }) => ({ number: target - number, color }));
    this.keys = shuffle(keys);
  }

  /** Returns 'right' if the key opens the cage, otherwise the reason why not. */
  judge(key: number, cage: number): 'right' | 'sum' | 'color' {
    const [one, other] = [this.keys[key]!, this.locks[cage]!];
    if (one.number + other.number !== this.target) return 'sum';
    return one.color === other.color ? 'right' : 'color';
  }

  try(key: number, cage: number): 'right' | 'sum' | 'color' {
    const answer = this.judge(key, cage);
    if (answer === 'right') this.freed.add(cage);
    else this.qwrong++;
    return answer;
  }

  /** Returns the cage that a key opens. */
  cageOf(key: number): number {
    return this.locks.findIndex((_, cage) => this.judge(key, cage) === 'right');
  }
}
