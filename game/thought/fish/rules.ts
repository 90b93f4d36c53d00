import { fishColors, fishShapes, type FishColor, type FishShape } from '../../../art/games/fish';
import { pick } from '../../../engine/random';
import type { Level } from './levels';

export interface Fish {
  color: FishColor;
  shape?: FishShape;
}

/** The colour or the shape that is asked for. */
export interface Question {
  id: FishColor | FishShape;
  color?: boolean;
}

export const fits = ({ id, color }: Question, fish: Fish): boolean => (color ? fish.color : fish.shape) === id;

/** Returns the word that is shown and read aloud. */
export const wordOf = ({ id, color }: Question): string =>
  color ? fishColors[id as FishColor].word : fishShapes[id as FishShape].word;

/** Returns the fish's own colour or shape, whichever the question asks for. */
export const nameOf = (fish: Fish, { color }: Question): Question =>
  color ? { id: fish.color, color } : { id: fish.shape! };

/** The fish in the pond and the current question, which exactly one fish fits. */
export class Pond {
  readonly fish: Fish[] = [];
  question: Question;
  caught = 0;

  constructor(private readonly level: Level) {
    while (this.fish.length < level.fish) this.fish.push(this.spawn());
    this.question = this.ask();
  }

  /** Replaces the caught fish by a new one, and asks the next question. Returns `undefined` for a wrong fish. */
  take(fish: Fish): Fish | undefined {
    if (!fits(this.question, fish)) return undefined;
    this.caught++;
    const at = this.fish.indexOf(fish);
    this.fish.splice(at, 1);
    const next = this.spawn();
    this.fish.push(next);
    this.question = this.ask();
    return next;
  }

  /** Makes a fish that differs from the others as much as possible. */
  private spawn(): Fish {
    const rare = <Id extends string>(all: readonly Id[], of: (fish: Fish) => string | undefined): Id => {
      const free = all.filter((id) => !this.fish.some((fish) => of(fish) === id));
      return pick(free.length ? free : all);
    };
    const { colors, shapes } = this.level;
    return {
      color: rare((Object.keys(fishColors) as FishColor[]).slice(0, colors), ({ color }) => color),
      ...(shapes && { shape: rare((Object.keys(fishShapes) as FishShape[]).slice(0, shapes), ({ shape }) => shape) }),
    };
  }

  private ask(): Question {
    const { asks } = this.level;
    const all = this.fish.flatMap((fish): Question[] => [
      ...(asks === 'shape' ? [] : [{ id: fish.color, color: true }]),
      ...(asks === 'color' ? [] : [{ id: fish.shape! }]),
    ]);
    const clear = all.filter((one) => this.fish.filter((fish) => fits(one, fish)).length === 1);
    const others = clear.filter(({ id }) => id !== this.question?.id);
    return pick(others.length ? others : clear);
  }
}
