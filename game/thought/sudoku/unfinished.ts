/*
 * Restores an unfinished sudoku if its stored data fits the chosen mode.
 */
import type { Choice } from '../../play/thinking/records';
import { sideOf } from '../../play/thinking/sudoku';
import { keptRound } from '../../play/thinking/unfinished';
import { squareOf, type Mode } from './levels';
import type { Kept } from './rules';

export const keptBoard = (choice: Choice<Mode>): Kept | undefined =>
  keptRound<Kept>(choice, ({ cells, solution, used }) => {
    // A board has side × side cells, for example 16 for a side of 4.
    const size = sideOf(squareOf(choice.mode)) ** 2;
    return cells.length === size && solution.length === size && used >= 0;
  });
