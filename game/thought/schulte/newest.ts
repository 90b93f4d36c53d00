import { $_cache } from '../../kit/records';
import { bestResult, levelKey, toLocalStorage, type GameResult } from '../../kit/results';
import type { Drill } from './rules';

/**
 * Stores the latest result of each table, and the last round of each type. The best results are stored separately, as
 * in every game.
 */
export function keepNewest(result: GameResult & { mode: string; levelId: number }, type: Drill['type']): void {
  for (const key of [`result_${levelKey(result)}`, `recently_${type}`]) {
    $_cache[key] = { ...result };
    toLocalStorage(key);
  }
}

/** Returns the milliseconds that the pupil needed last time. Results from another phone only include the best one. */
export function newestTime(mode: string, levelId: number): number | undefined {
  const key = levelKey({ mode, levelId });
  return (bestResult(`result_${key}`) ?? bestResult(key))?.usetime;
}

export const lastRound = (type: Drill['type']): GameResult | undefined => bestResult(`recently_${type}`);
