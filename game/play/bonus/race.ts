import { asksFor } from '../../../protocol/sorts';
import type { GameParams } from '../calculation-round';

/** Seconds that it usually takes to read a number aloud. */
const SPOKEN = 1.2;
/** Number of terms that a moving sum shows at the same time. */
const IN_SIGHT = 6;

/** Returns about how many seconds a question is shown, during which nobody can answer it. */
function showingTime({ type, mode, ncount, interval, pause, scroll, stay }: GameParams): number {
  if (mode === 'listen') return ncount * (SPOKEN + interval);
  const isWhole = asksFor(type, 'multiply', 'divide', 'sqrt');
  if (mode === 'mental') return isWhole ? stay : scroll * (1 + ncount / IN_SIGHT);
  return isWhole ? interval : ncount * (interval + pause);
}

/**
 * Returns the settings of a round. Races last longer by the whole minutes in which the pupil can only watch, because
 * races with long sums couldn't be won otherwise. They always have hearts, because tapping blindly would be quickest
 * without them. `watched`: further seconds for each question.
 */
export function withTimeToWatch(params: GameParams, watched = 0): GameParams {
  if (!params.isSports) return params;
  const minutes = Math.ceil((params.qcount_sp * (showingTime(params) + watched)) / 60);
  return { ...params, study: 'pass', time_sp: params.time_sp + minutes };
}
