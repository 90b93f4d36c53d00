/** Milliseconds after a tap on an answer. */
export interface Steps {
  /** The story moves on, or has its mishap. */
  story: number;
  seal: number;
  next: number;
  /** The last answer leads to the story's end, and that to the card. */
  end: number;
  card: number;
}
export type Timing = Record<'right' | 'wrong', Steps>;

/** From the tap to the story's move, on to the seal, and on to the next question. */
export type Delays = Record<'right' | 'wrong', readonly [number, number, number]>;

const atOnce: Steps = { story: 0, seal: 0, next: 0, end: 0, card: 0 };
/** For stories that say themselves how long each answer takes. */
export const byStory: Timing = { right: atOnce, wrong: atOnce };

/** Whoever mistypes has no tile that shows the result. */
const usual = (hasKeypad = false): Delays => ({ right: [10, 900, 500], wrong: [10, 900, hasKeypad ? 1690 : 1500] });
/** The story's end can be looked at before the card comes. */
const LAST_LOOK = 1400;

export function timingOf({ hasKeypad, delays = usual(hasKeypad) }: { hasKeypad?: boolean; delays?: Delays }): Timing {
  const steps = ([story, mark, rest]: Delays['right']): Steps => {
    const seal = story + mark;
    const next = seal + rest;
    return { story, seal, next, end: next, card: next + LAST_LOOK };
  };
  return { right: steps(delays.right), wrong: steps(delays.wrong) };
}
