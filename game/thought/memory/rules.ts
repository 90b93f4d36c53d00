import { pick, shuffle } from '../../../engine/random';
import { gridOf, LEVELS, type Grid, type Kind } from './levels';

/** How many animals there are: no one hides twice. */
export const ANIMALS = 24;

export interface Question {
  grid: Grid;
  /** Who hides behind each door. */
  animals: readonly number[];
  target: number;
}

export type Tapped = 'found' | 'wrong' | 'shown';

/** The questions of a round; practice goes up and down by itself. */
export class Hiding {
  question!: Question;
  /** Wrong doors of this question: after the second one the right door opens. */
  private misses = 0;
  private last = '';

  constructor(
    private readonly kind: Kind,
    private level: number,
    /** Who may be asked for: not every animal can be heard. */
    private readonly asks: (animal: number) => boolean = () => true,
  ) {
    this.next();
  }

  /** The next question; practice looks at how the last one went. */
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

  /** Only the first tap counts as right or wrong. */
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
