import { pick, shuffle } from '../../../engine/random';
import { gridOf, LEVELS, type Grid, type Kind } from './levels';

/** Number of animals. Each one hides only once. */
export const ANIMALS = 24;

export interface Question {
  grid: Grid;
  /** The animal behind each door. */
  animals: readonly number[];
  target: number;
}

export type Tapped = 'found' | 'wrong' | 'shown';

/** The questions of a round. In practice, the difficulty follows the pupil. */
export class Hiding {
  question!: Question;
  /** Number of wrong doors in this question. After the second, the right door opens. */
  private misses = 0;
  private last = '';

  constructor(
    private readonly kind: Kind,
    private level: number,
    /** Whether the question may be about this animal, because not every animal has a sound. */
    private readonly asks: (animal: number) => boolean = () => true,
  ) {
    this.next();
  }

  /** Makes the next question. In practice, its difficulty depends on the last answer. */
  next(wasRight?: boolean): Question {
    if (this.kind === 'practice' && wasRight !== undefined)
      this.level = Math.min(LEVELS, Math.max(1, this.level + (wasRight ? 1 : -1)));
    const grid = gridOf(this.level);
    let animals: number[];
    do animals = shuffle(Array.from({ length: ANIMALS }, (_, i) => i + 1)).slice(0, grid.rows * grid.columns);
    while (animals.join() === this.last || !animals.some(this.asks));
    this.last = animals.join();
    this.misses = 0;
    return (this.question = { grid, animals, target: pick(animals.filter(this.asks)) });
  }

  /** Whether this is the first attempt. Only that one counts. */
  get isFirst(): boolean {
    return !this.misses;
  }

  get door(): number {
    return this.question.animals.indexOf(this.question.target);
  }

  tap(door: number): Tapped {
    if (door === this.door) return 'found';
    return ++this.misses < 2 ? 'wrong' : 'shown';
  }
}
