import { signs, type Sign } from '../../../art/games/security';
import { shuffle } from '../../../engine/random';

export const LEVELS = signs.length;

/** What a sign asks, with its answers in the order in which they are shown. */
export class Question {
  readonly sign: Sign;
  /** By their numbers at the sign: the first one there is right. */
  readonly answers: readonly number[];
  isSolved = false;

  constructor(level: number) {
    this.sign = signs[level - 1]!;
    this.answers = shuffle([...this.sign.answers.keys()]);
  }

  /** A wrong answer costs nothing. */
  answer(answer: number): boolean {
    return (this.isSolved = answer === 0);
  }
}
