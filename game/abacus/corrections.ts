import { clock, stage } from '../../engine';
import { isRight } from '../../protocol/marking';

/** Longest time in milliseconds between two keys of the same number. */
const PAUSE = 700;
/**
 * Longest time in milliseconds for which a correction goes on when the next question has come. A child who types the
 * next answer again and again, because no digit appears, isn't ignored for longer.
 */
const LONGEST = 2500;
/**
 * Milliseconds after a mistake in which a child may still begin to correct it, although the next question is there. Some
 * scenes show the solution for over two seconds.
 */
const LATE = 3500;

/**
 * Recognises keys that correct the last answer. Children who see that an answer was wrong often type the right one,
 * although it no longer counts. They go on typing when the next question comes, but must not answer that by mistake.
 * After a right answer all keys are meant for the next question.
 */
class Corrections {
  /** True from a mistake until the child begins the next answer. */
  private isWrong = false;
  private wrongAt = -Infinity;
  /** The right answer to the last question, if the child didn't know it. */
  private solution = '';
  /** When the last key of a correction was pressed. */
  ignoredAt = -Infinity;
  /** Whether that key was OK, so that the next digit begins another number. */
  private isDone = false;
  /** Digits of the correction that were ignored. */
  private begun = '';
  /** When a key was last ignored because the keypad was locked. */
  private lockedAt = -Infinity;

  /** Called when an answer has been marked. `solution` is the right answer, if it is a number that can be typed. */
  answered(isRight: boolean, solution = ''): void {
    this.isWrong = !isRight;
    this.solution = isRight ? '' : solution;
    this.wrongAt = clock.now();
    this.ignoredAt = -Infinity;
    this.begun = '';
  }

  /**
   * Called for each key of a keypad. Returns true if the key belongs to a correction, so that the keypad has to ignore
   * it. `isLocked`: the last answer is still shown, and the next question hasn't come yet.
   */
  takes(key: string, isLocked: boolean): boolean {
    if (!this.isWrong) return false;
    const now = clock.now();
    const isOk = key === 'ok';
    if (isLocked) this.lockedAt = now;
    const isRecent = now - this.ignoredAt <= PAUSE && now - this.lockedAt <= LONGEST;
    const goesOn = isRecent && (isOk || !this.isDone);
    if (isLocked || goesOn) {
      this.ignoredAt = now;
      this.isDone = isOk;
      this.begun = /^\d$/.test(key) ? this.begun + key : '';
      return true;
    }
    if (isOk) return false;
    this.isWrong = false;
    if (now - Math.max(this.wrongAt, this.ignoredAt) > LATE) this.solution = '';
    return false;
  }

  /**
   * Returns whether an answer is wrong, but would be right for the last question, alone or after the digits that were
   * ignored. Then the child was too slow with correcting that one, and the answer mustn't count. If the child gives the
   * same answer again, it counts.
   */
  isLate(answer: string, solution: string): boolean {
    const { begun, solution: last } = this;
    // Some children type the units first.
    const typed = [answer, begun + answer, answer + [...begun].reverse().join('')];
    if (!last || !typed.some((one) => isRight(last, one)) || isRight(solution, answer)) return false;
    this.solution = '';
    return true;
  }
}

export const corrections = new Corrections();

/**
 * Notes taps that a screen with choices ignores, until the screen is destroyed. Children tap the shown solution, and may
 * go on when the next question comes. Before it takes a choice, the screen has to ask `corrections.takes`.
 */
export function noteIgnoredTaps(screen: object, isLocked: () => boolean): void {
  stage.on('press', screen, () => isLocked() && corrections.takes('', true));
  stage.on('lost', screen, () => corrections.takes('', true));
}
