/** Milliseconds from the tap on an answer to each of these steps. */
export interface Steps {
  /** The story moves on, or has its mishap. */
  story: number;
  seal: number;
  next: number;
  /** After the last answer: the end of the story, then the result card. */
  end: number;
  card: number;
}
export interface Timing {
  right: Steps;
  /** With the step at which the solution is shown. */
  wrong: Steps & { solution: number };
}

/** Milliseconds from the tap to the story's move, from there to the mark, and from there to the next question. */
export type Delays = Record<'right' | 'wrong', readonly [number, number, number]>;

/** Milliseconds from the mark of a wrong answer to the solution. */
export const SOLUTION_AFTER = 380;
/** Milliseconds for reading the solution. Games that go on sooner after the mark show it before the mark. */
const READING = 1500;

const atOnce: Steps = { story: 0, seal: 0, next: 0, end: 0, card: 0 };
/** For stories that return how long each answer takes. */
export const byStory: Timing = { right: atOnce, wrong: { ...atOnce, solution: SOLUTION_AFTER } };

/** A mistake on a keypad takes longer, because no option shows the result. */
const usual = (hasKeypad = false): Delays => ({ right: [10, 900, 500], wrong: [10, 900, hasKeypad ? 1690 : 1500] });
/** Milliseconds for which the end of the story is visible before the result card comes. */
const LAST_LOOK = 1400;

export function timingOf({ hasKeypad, delays = usual(hasKeypad) }: { hasKeypad?: boolean; delays?: Delays }): Timing {
  const steps = ([story, mark, rest]: Delays['right'], least = 0): Steps => {
    const seal = story + mark;
    const next = Math.max(seal + rest, least);
    return { story, seal, next, end: next, card: next + LAST_LOOK };
  };
  const [story, mark, rest] = delays.wrong;
  const solution = rest < READING ? story : story + mark + SOLUTION_AFTER;
  return { right: steps(delays.right), wrong: { ...steps(delays.wrong, story + READING), solution } };
}
