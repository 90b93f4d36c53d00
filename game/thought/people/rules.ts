import { randomInt } from '../../../engine';
import type { Level } from './levels';

/** The house has room for no more. */
export const ROOM = 9;
/** Draws until another answer is tried: some can't be reached in a level. */
const TRIES = 300;

export interface Move {
  come: number;
  leave: number;
}

export interface Evening {
  home: number;
  moves: readonly Move[];
  /** How many are inside at the end. */
  answer: number;
}

function draw({ home: [from, to], moves: count, group, leave, chimney }: Level): Evening | undefined {
  const home = randomInt(from, to);
  const moves: Move[] = [];
  let inside = home;
  for (let i = 1; i <= count; i++) {
    const isBoth = chimney !== undefined && i % chimney === 0;
    const comes = isBoth || !leave || randomInt(0, 1) === 1;
    const move = { come: comes ? randomInt(1, group) : 0, leave: isBoth || !comes ? randomInt(1, group) : 0 };
    // Who leaves was there before the others came.
    if (move.leave > inside) return undefined;
    inside += move.come - move.leave;
    if (inside > ROOM) return undefined;
    moves.push(move);
  }
  const isMixed = !leave || (moves.some(({ come }) => come) && moves.some((move) => move.leave));
  return isMixed && inside !== home ? { home, moves, answer: inside } : undefined;
}

/** Who comes and goes in a level. All answers are equally likely, but never the `last` one again. */
export function deal(level: Level, last?: number): Evening {
  for (;;) {
    const answer = randomInt(0, ROOM);
    for (let tries = 0; tries < TRIES && answer !== last; tries++) {
      const evening = draw(level);
      if (evening?.answer === answer) return evening;
    }
  }
}
