import { shuffle } from '../../../engine/random';
import { QUESTIONS, type Level } from './levels';
import { parts, type Animal, type Facts, type QuestionId } from './questions';

export interface Question {
  id: QuestionId;
  animals: readonly Animal[];
  right: ReadonlySet<Animal>;
}

function ask(id: QuestionId, facts: Facts, { cards, right }: Level): Question {
  if ('row' in facts) {
    const animals = shuffle(facts.row).slice(0, cards);
    const first = facts.row.find((one) => animals.includes(one))!;
    return { id, animals, right: new Set([first]) };
  }
  const fit = shuffle(facts.right).slice(0, right);
  const others = shuffle(facts.wrong).slice(0, cards - fit.length);
  return { id, animals: shuffle([...fit, ...others]), right: new Set(fit) };
}

/** Returns the questions of a round, all different. */
export function deal(level: Level): Question[] {
  const all = level.from.flatMap((part) => Object.entries(parts[part]) as [QuestionId, Facts][]);
  return shuffle(all)
    .slice(0, QUESTIONS)
    .map(([id, facts]) => ask(id, facts, level));
}

/**
 * The cards that the pupil has chosen. A card can be taken back until the last one needed is chosen, which completes
 * the answer.
 */
export class Answer {
  readonly chosen = new Set<Animal>();

  constructor(readonly question: Question) {}

  get isFull(): boolean {
    return this.chosen.size === this.question.right.size;
  }

  get isRight(): boolean {
    return this.isFull && [...this.chosen].every((animal) => this.question.right.has(animal));
  }

  /** Chooses a card or takes it back. Returns false if the answer is already complete. */
  tap(animal: Animal): boolean {
    if (this.isFull) return false;
    if (!this.chosen.delete(animal)) this.chosen.add(animal);
    return true;
  }
}
