import { $_configs } from '../../kit/records';
import type { Choice } from '../../play/thinking/records';
import { squareOf, type Mode } from './levels';
import { sideOf } from '../../play/thinking/sudoku';
import type { Kept } from './rules';

const keyOf = ({ mode, level }: Choice) => `${$_configs.userId ?? ''}_${$_configs.name}_board:${mode}_${level}`;

/** Keeps a level's board on the phone as it stands, so that the pupil goes on with it another day. */
export function keepBoard(choice: Choice, board: Kept | undefined): void {
  try {
    if (board) localStorage.setItem(keyOf(choice), JSON.stringify(board));
    else localStorage.removeItem(keyOf(choice));
  } catch (error) {
    console.warn('[sudoku keepBoard]', error);
  }
}

export function keptBoard(choice: Choice): Kept | undefined {
  try {
    const board = JSON.parse(localStorage.getItem(keyOf(choice)) ?? 'null') as Kept | null;
    const size = sideOf(squareOf(choice.mode as Mode)) ** 2;
    const isWhole = board?.cells.length === size && board.solution.length === size && board.used >= 0;
    return isWhole ? board : undefined;
  } catch {
    // Unreadable: as if there were none.
    return undefined;
  }
}
