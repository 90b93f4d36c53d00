import { signs, type Sign } from '../../../art/games/security';
import { shuffle } from '../../../engine/random';

export const LEVELS = signs.length;

/** The question about a sign, with its answers in random order. */
export class Question {
  readonly sign: Sign;
  /** The answers by their numbers in `sign.answers`, where the first one is right. */
  readonly answers: readonly number[];
  isSolved = false;

  constructor(level: number) {
    this.sign = signs[level - 1]!;
    this.answers = shuffle([...this.sign.answers.keys()]);
  }

  /** Returns whether the answer is right. A wrong one has no consequences. */
  answer(answer: number): boolean {
    return (this.isSolved = answer === 0);
  }
}
