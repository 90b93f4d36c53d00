export type Mode = '10' | '24' | '100';

export interface Level {
  /** The numbers that keys may have. */
  numbers: readonly number[];
  /** How many keys exist in both red and blue. */
  twins: number;
  /** Which numbers are shown as beads instead of digits. */
  beads: 'none' | 'keys' | 'all';
  /** Time limit in milliseconds. */
  limit: number;
}

export const LEVELS = 10;

const range = (from: number, to: number, step = 1) =>
  Array.from({ length: Math.floor((to - from) / step) + 1 }, (_, i) => from + i * step);

/**
 * Seconds for each sum, and the numbers of its levels. The first two levels have easier numbers, and all later ones use
 * the third list.
 */
const modes: Record<Mode, { seconds: number; numbers: readonly (readonly number[])[] }> = {
  '10': { seconds: 90, numbers: [range(1, 6), range(4, 9), range(1, 9)] },
  '24': { seconds: 135, numbers: [range(1, 6), range(1, 12), range(1, 23)] },
  '100': { seconds: 180, numbers: [range(10, 90, 10), range(5, 95, 5), range(1, 99)] },
};

const twins = [0, 0, 0, 1, 2, 0, 1, 2, 2, 2];

export function levelOf(mode: Mode, level: number): Level {
  const { seconds, numbers } = modes[mode];
  const more = level < 6 ? 1 : level < LEVELS ? 4 / 3 : 3 / 2;
  return {
    numbers: numbers[Math.min(level, numbers.length) - 1]!,
    twins: twins[level - 1]!,
    beads: level < 6 ? 'none' : level < 9 ? 'keys' : 'all',
    limit: seconds * more * 1000,
  };
}
