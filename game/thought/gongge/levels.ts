import type { Square } from '../../play/thinking/sudoku';

export type Mode = 'grid4' | 'grid6';

const modes: Record<Mode, { square: Square; empty(level: number): number; seconds: number }> = {
  grid4: { square: { wide: 2, high: 2 }, empty: (level) => 2 + level, seconds: 12 },
  grid6: { square: { wide: 3, high: 2 }, empty: (level) => 6 + 2 * level, seconds: 18 },
};

export const squareOf = (mode: Mode): Square => modes[mode].square;
export const emptyOf = (mode: Mode, level: number): number => modes[mode].empty(level);

/** Returns the time limit in milliseconds: half a minute, plus some seconds for each empty cell. */
export const limitOf = (mode: Mode, level: number): number => (30 + modes[mode].seconds * emptyOf(mode, level)) * 1000;
