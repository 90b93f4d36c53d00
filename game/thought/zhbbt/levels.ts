import type { Shuffling } from '../../play/boxes/field';

export type Mode = 'diff1' | 'diff2' | 'diff3';

/** Number of columns, rows, pairs that swap at the same time, and steps. */
type Block = readonly [columns: number, rows: number, lines: number, steps: number];

/** Each block has one level for each speed. So the levels first get faster, and then there is more to follow. */
const modes: Record<Mode, { blocks: readonly Block[]; mills: readonly number[] }> = {
  diff1: {
    blocks: [
      [4, 1, 1, 4],
      [4, 1, 1, 7],
      [5, 1, 1, 8],
      [3, 2, 1, 10],
      [4, 2, 1, 12],
      [3, 3, 1, 14],
    ],
    mills: [1400, 1200, 1000, 850],
  },
  diff2: {
    blocks: [
      [3, 2, 2, 8],
      [4, 2, 2, 10],
      [3, 3, 2, 12],
      [4, 3, 2, 14],
      [4, 3, 3, 14],
      [4, 4, 3, 16],
    ],
    mills: [1100, 950, 800, 700],
  },
  diff3: {
    blocks: [
      [3, 3, 2, 14],
      [4, 3, 3, 14],
      [4, 3, 3, 18],
      [4, 4, 3, 20],
      [4, 4, 4, 22],
      [5, 4, 4, 26],
    ],
    mills: [850, 750, 600, 520],
  },
};

export const LEVELS = 24;

export function levelOf(mode: Mode, level: number): Shuffling {
  const { blocks, mills } = modes[mode];
  const [columns, rows, lines, steps] = blocks[Math.floor((level - 1) / mills.length)]!;
  return { columns, rows, lines, steps, mills: mills[(level - 1) % mills.length]!, isNear: true };
}
