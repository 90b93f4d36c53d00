import { randomInt, shuffle, timers } from '../../../engine';
import { scaled } from '../../../protocol/rounding';
import { decimalText } from '../../../protocol/sums';
import { thousandSeparator } from '../../kit/format';
import { Option, playMark, type Words } from '../../ui';
import { DIALOG_TOP, SlideUp } from './slide-up';

const WRONG = 1000;
const RIGHT = 900;

/** Returns the answer and three wrong ones that come from typical slips: one bead, one rod, or a five. */
export function choicesOf(answer: string): string[] {
  const [right, places] = scaled(answer);
  const steps = [1n, -1n, 10n, -10n, 5n, -5n, 2n, 11n, 9n];
  const wrong = steps.map((step) => right + step).filter((value) => value >= 0n);
  const choices = shuffle(wrong).slice(0, 3);
  choices.splice(randomInt(0, 3), 0, right);
  return choices.map((choice) => decimalText(choice, places));
}

/** Asks for the total. A wrong choice is marked for a moment, then the pupil can choose again. */
export class AnswerDialog extends SlideUp {
  /** True while a choice is being marked. */
  private locked = false;
  private first?: string;

  /** `judged` is called with the pupil's first choice, once the right one has been found. */
  constructor(
    question: Words,
    private readonly answer: string,
    private readonly judged: (first: string) => void,
  ) {
    super('answerDialog', question, 1120, 660);
    const width = (this.inner - 28) / 2;
    choicesOf(answer).forEach((choice, i) => {
      const place = { x: 56 + (i % 2) * (width + 28), y: DIALOG_TOP + 20 + Math.floor(i / 2) * 210 };
      const option = new Option({ name: `choice${i}`, words: thousandSeparator(choice), ...place, width, height: 180 });
      option.on('click', this, this.onClickAnswer, option, choice);
      this.card.add(option);
    });
  }

  private onClickAnswer(option: Option, choice: string): void {
    if (this.locked) return;
    this.locked = true;
    this.first ??= choice;
    const isRight = choice === this.answer;
    option.state = isRight ? 'right' : 'wrong';
    playMark(isRight);
    timers.once(isRight ? RIGHT : WRONG, this, () => {
      if (isRight) {
        this.destroy();
        this.judged(this.first!);
        return;
      }
      option.state = 'open';
      this.locked = false;
    });
  }
}
