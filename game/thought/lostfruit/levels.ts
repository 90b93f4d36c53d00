export type Mode = 'simple' | 'medium' | 'difficult';

/** Number of fruits that the elephant takes in each level, and seconds to look at them before that. */
const modes: Record<Mode, { taken: readonly number[]; look: number }> = {
  simple: { taken: [2, 3, 4, 5, 6], look: 30 },
  medium: { taken: [4, 5, 6, 7, 8], look: 25 },
  difficult: { taken: [6, 8, 9, 10, 12], look: 20 },
};

export const LEVELS = 5;

export function rulesOf(mode: Mode, level: number) {
  const { taken, look } = modes[mode];
  const count = taken[level - 1]!;
  return { taken: count, rememberLimit: look, usetimeLimit: 20 + 8 * count };
}
