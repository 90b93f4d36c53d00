import { randomInt } from '../../../engine';
import type { Level } from './levels';

/** Largest number of sprites that fit into the house. */
export const ROOM = 9;
/**
 * Number of attempts to reach an answer before another one is tried, because some answers are impossible in a level.
 */
const TRIES = 300;

export interface Move {
  come: number;
  leave: number;
}

export interface Evening {
  home: number;
  moves: readonly Move[];
  /** Number of sprites in the house at the end. */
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
    // Only sprites that were inside before this move can leave.
    if (move.leave > inside) return undefined;
    inside += move.come - move.leave;
    if (inside > ROOM) return undefined;
    moves.push(move);
  }
  const isMixed = !leave || (moves.some(({ come }) => come) && moves.some((move) => move.leave));
  return isMixed && inside !== home ? { home, moves, answer: inside } : undefined;
}

/** Makes the moves of a level. All possible answers are equally likely, except the `last` one, which isn't repeated. */
export function deal(level: Level, last?: number): Evening {
  for (;;) {
    const answer = randomInt(0, ROOM);
    for (let tries = 0; tries < TRIES && answer !== last; tries++) {
      const evening = draw(level);
      if (evening?.answer === answer) return evening;
    }
  }
}
